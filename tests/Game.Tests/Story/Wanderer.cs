/*
 * Drives a headless session through a chapter's errands until the road names no next one, with
 * random detours in between. Both public entries go through the private Play, which opens the
 * session on a temporary folder, reports a failure and disposes the session. GoToTheEnd is the
 * loop inside: it takes a detour or the next errand, then checks the session's errors. GetFree
 * brings her back from open windows, puzzles and talk to where she can walk. The session, the
 * random numbers and the list of deeds are shared by all these steps.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>
/// Plays a chapter to its end like somebody who is easily distracted. She does what a player can do and nothing else: later errands first,
/// whatever a prompt offers, any answer, puzzles left halfway, the window closed at any moment, and earlier saves. Then she goes straight on.
/// </summary>
/// <param name="pictures">The folder for a picture of where she got stuck.</param>
internal sealed class Wanderer(Road road, Controls controls, int seed, string? pictures = null)
{
    /// <summary>
    /// MostDetours is an exclusive bound, so a run takes 0 to 39 detours. Remembered limits only
    /// the failure message, not the list of deeds.
    /// </summary>
    private const int MostDetours = 40, Remembered = 10;
    private const double Patience = 900;

    /// <summary>
    /// Each choice is drawn from this one sequence, so an added or removed draw changes what a
    /// given seed does from there on.
    /// </summary>
    private readonly Random luck = new(seed);
    private readonly List<string> deeds = [];
    /// <summary>
    /// Replaced by StartAgain in the middle of a run, so a copy kept across a detour may be a
    /// disposed session.
    /// </summary>
    private HeadlessSession e = null!;
    private string save = "a new game";
    private Errand? errand;

    /// <summary>Fails with the save that she began from, the errand, and what she did last.</summary>
    public void Play() => Play(data =>
    {
        // The count lives in the closure below and runs down once per round; when it is used up,
        // each further round gets null and does the next errand.
        var detours = luck.Next(MostDetours);
        GoToTheEnd(() => detours-- > 0 ? () => GoAstray(data) : null);
    });

    /// <summary>Straight to the end, and there once more from each save, or every so many, that was made on the way. Gives their number.</summary>
    public int PlayFromItsSaves(int step = 1)
    {
        var count = 0;
        Play(_ =>
        {
            // This is the notary's live list, fetched before the first errand so that it fills
            // along the way.
            var saves = Utility.Kept<Notary>(nameof(Notary)).Saves;
            GoToTheEnd();
            // Copied, because the replays below make saves of their own, and a list that grows
            // while it is enumerated throws. With step 3 and seed 7 it takes places 1, 4, 7 and so
            // on, so different seeds cover different saves.
            var all = saves.Where((_, place) => place % step == seed % step).ToList();
            foreach (var one in all.Where(one => one.CurrentChapterID == road.Chapter))
            {
                count++;
                GoBack(one, $"save {saves.IndexOf(one)} of {saves.Count}");
                GoToTheEnd();
            }
        });
        return count;
    }

    private void GoToTheEnd(Func<Action?>? detour = null)
    {
        // Asked anew each round, since a detour may finish a later errand or go back to a save
        // where earlier ones are still open. The field lets the failure message name the errand.
        while ((errand = road.Next) is not null)
        {
            Player.Of(e).LosesPatienceAt = Clock.Now + Patience;
            if (detour?.Invoke() is { } astray)
                astray();
            else
                GoOn(errand);
            // Checked after detours too, so an error in the log fails the run even where Attempt
            // or PlayHalfway has swallowed the exception.
            var errors = e.Errors();
            Assert.True(errors is [], string.Join('\n', errors));
        }
    }

    private void Play(Action<TempFolder> play)
    {
        using var data = new TempFolder();
        e = road.Open(data, controls);
        try
        {
            play(data);
        }
        catch (Exception fault)
        {
            // The picture needs the living session, so it is drawn here, before the finally block
            // disposes it.
            if (pictures is not null)
                Draw(pictures);
            throw new InvalidOperationException($"Chapter {road.Chapter}, seed {seed}, {controls}, from {save}: \"{errand?.Name}\" cannot be done after {string.Join("; ", deeds.TakeLast(Remembered))}. She stands at {RoleManager.Instance?.GetRole()?.GetPosition()} in {LevelManager.Instance.LevelId}, offered \"{Prompt}\".\n{fault}");
        }
        finally
        {
            e.Dispose();
        }
    }

    private void Draw(string folder)
    {
        e.IsOneOfMany = false;
        e.Run(3);
        using var picture = e.Picture(960, 540);
        // The name holds chapter and seed but not the controls, so a later run with the same two
        // replaces the picture.
        using var file = File.Create(Path.Combine(folder, $"chapter{road.Chapter}-{seed}.png"));
        picture.Encode(file, SkiaSharp.SKEncodedImageFormat.Png, 80);
    }

    private void GoOn(Errand errand)
    {
        // She may have tried the settings, and the errands know the prompts by their English names.
        LocalizationManager.Instance.CurLanguage = GameLanguage.English;
        Note($"did \"{errand.Name}\"");
        road.Insist(e, errand, GetFree);
    }

    private void GoAstray(TempFolder data)
    {
        // Of 20 equal draws, 0 to 4 look around, 5 and 6 try an open errand, 7 and 8 leave one,
        // and 9 to 11 restart or load. The other eight simply do the next errand.
        switch (luck.Next(20))
        {
            case < 5:
                LookAround();
                break;
            case < 7:
                Attempt(luck.GetItems([.. road.Errands.Where(static one => !one.IsDone())], 1)[0]);
                break;
            case < 9:
                Leave(road.Next!);
                break;
            case 9:
                Note("closed the window");
                StartAgain(data);
                break;
            case 10:
                Begin(road.Next!);
                e.Run(luck.Next(400));
                Note("closed the window in the middle of it");
                StartAgain(data);
                break;
            // Without a quick save the guard fails, and 11 falls to the default as well.
            case 11 when ArchiveManager.Instance.GetFastArchiveDataList() is { Count: > 0 } saves:
                var place = luck.Next(saves.Count);
                GoBack(saves[place].Data!, $"quick save {place} of {saves[place].Time}");
                break;
            default:
                GoOn(road.Next!);
                break;
        }
    }

    private void Note(string deed) => deeds.Add(deed);

    private void GoBack(ArchiveData state, string name)
    {
        // Sets the save's name while writing the deed, so a failure during the loading already
        // names the right save.
        Note($"went back to {save = name}");
        Main.Instance!.LoadLastArchive(state);
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen();
        GetFree();
    }

    private void StartAgain(TempFolder data)
    {
        // The old session ends before the new one opens on the same folder, which is how the game
        // finds what was saved there.
        e.Dispose();
        e = road.Open(data, controls);
        save = $"the save after {deeds.Count} deeds";
        GetFree();
    }

    // It may not be open yet.
    private void Attempt(Errand errand)
    {
        // Noted before the try, so the deed is listed even if it comes to nothing. A failure is no
        // fault here, but it may leave something open, hence GetFree.
        Note($"tried \"{errand.Name}\"");
        try
        {
            road.Do(e, errand);
        }
        catch (Exception)
        {
            GetFree();
        }
    }

    private void Begin(Errand errand)
    {
        Note($"began \"{errand.Name}\"");
        road.Begin(e, errand);
    }

    private void Leave(Errand errand)
    {
        Begin(errand);
        PlayHalfway();
        GetFree();
    }

    private void PlayHalfway()
    {
        e.RunSeconds(1);
        // Without a puzzle she fumbles up to five times at whatever has opened, and stops as soon
        // as she is free.
        if (LittleGameViewEx.Instance?.Playing?.ID is not { } puzzle)
        {
            for (var inputs = luck.Next(6); inputs > 0 && !IsFree; inputs--)
                Fumble();
            return;
        }
        Note($"left puzzle {puzzle} halfway");
        try
        {
            // The hand throws on the move after its last: with MovesLeft 3, three moves are made
            // and the fourth ends the solution. LetGo then lifts whatever is still pressed.
            Solution.Of(puzzle).Play(new Hand(e.ReadLines(), Player.Of(e).HasMouse) { MovesLeft = luck.Next(1, 8) });
        }
        catch (Exception)
        {
            Player.Of(e).LetGo();
        }
    }

    /// <summary>Walks some way, and takes what is offered there.</summary>
    private void LookAround()
    {
        for (var walks = luck.Next(1, 4); walks > 0 && IsFree; walks--)
        {
            var (way, frames) = (luck.Next(2) == 0 ? "left" : "right", luck.Next(300));
            // Stops after at most 299 frames, or sooner if something on the way takes the controls
            // from her; the loop then ends and GetFree deals with it.
            e.Hold(way, until: () => frames-- <= 0 || !IsFree);
            if (!IsFree || Prompt is not { } verb)
                continue;
            Note($"took \"{verb}\" at {Ida.GetPosition().XY} in {LevelManager.Instance.LevelId}");
            e.Do(verb);
            PlayHalfway();
        }
        GetFree();
    }

    private void GetFree()
    {
        Player.Of(e).LetGo();
        Player.Of(e).LosesPatienceAt = Clock.Now + Patience;
        // One free moment may lie between two events, so three checks in a row must find her free
        // with no event running, and one miss starts the count again. The body runs before the
        // first check, so even a free player waits three rounds of 0.3 seconds.
        for (var (tries, calm) = (0, 0); calm < 3; tries++, calm = IsFree && !EventTreeManager.Instance.IsAnyRunning ? calm + 1 : 0)
        {
            Assert.True(tries < 400, $"She does not get free: {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}; {RoleManager.Instance?.GetRole()?.GetPosition()} in {LevelManager.Instance.LevelId}");
            if (road.IsOver)
                return;
            // The title has no level to get free in, so she enters one first. If she is free but
            // an event still runs, she only waits.
            if (IsShown("Title/LoginButtons"))
                e.ToLevel();
            else if (!IsFree)
                Fumble();
            e.RunSeconds(0.3);
        }
    }

    private void Fumble()
    {
        // A question is answered with yes where there is one, since random taps might take long to
        // get past it.
        if (Shortcuts.Yes is { } yes)
            Player.Of(e).Pick(yes);
        else
            Player.Of(e).Fumble(luck);
        e.Run(4);
    }

    /// <summary>Keeps every save that is made, of which the game itself only keeps the last ones.</summary>
    private sealed class Notary : Component
    {
        public List<ArchiveData> Saves { get; } = [];

        protected override void OnFrame()
        {
            // The same save is seen frame after frame, so it is added only when it differs from
            // the last one kept.
            if (ArchiveManager.Instance.MainArchive.DefaultArchive is { } last && last != Saves.LastOrDefault())
                Saves.Add(last);
        }
    }
}
