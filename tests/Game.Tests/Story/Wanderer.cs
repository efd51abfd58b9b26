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
    private const int MostDetours = 40, Remembered = 10, Tries = 3;
    private const double Patience = 900;

    private readonly Random luck = new(seed);
    private readonly List<string> deeds = [];
    private HeadlessSession e = null!;
    private string save = "a new game";

    /// <summary>Fails with the save that she began from, the errand, and what she did last.</summary>
    public void Play()
    {
        using var data = new TempFolder();
        e = road.Open(data, controls);
        var errand = road.Next;
        try
        {
            for (var detours = luck.Next(MostDetours); (errand = road.Next) is not null; detours--)
            {
                Player.Of(e).LosesPatienceAt = Clock.Now + Patience;
                if (detours > 0)
                    GoAstray(data);
                else
                    GoOn(errand);
                var errors = e.Errors();
                Assert.True(errors is [], string.Join('\n', errors));
            }
        }
        catch (Exception fault)
        {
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
        using var file = File.Create(Path.Combine(folder, $"chapter{road.Chapter}-{seed}.png"));
        picture.Encode(file, SkiaSharp.SKEncodedImageFormat.Png, 80);
    }

    // Something may have been left half done, and a person would look again.
    private void GoOn(Errand errand)
    {
        for (var tries = 1; ; tries++)
        {
            Note($"did \"{errand.Name}\"");
            try
            {
                road.Do(e, errand);
                return;
            }
            catch (Exception) when (tries < Tries)
            {
                GetFree();
            }
        }
    }

    private void GoAstray(TempFolder data)
    {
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
            case 11 when ArchiveManager.Instance.GetFastArchiveDataList() is { Count: > 0 } saves:
                var place = luck.Next(saves.Count);
                Note($"went back to {save = $"quick save {place} of {saves[place].Time}"}");
                Main.Instance!.LoadLastArchive(saves[place].Data!);
                e.RunSeconds(0.5);
                e.UntilLevelIsSeen();
                GetFree();
                break;
            default:
                GoOn(road.Next!);
                break;
        }
    }

    private void Note(string deed) => deeds.Add(deed);

    private void StartAgain(TempFolder data)
    {
        e.Dispose();
        e = road.Open(data, controls);
        save = $"the save after {deeds.Count} deeds";
        GetFree();
    }

    // It may not be open yet.
    private void Attempt(Errand errand)
    {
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
        if (LittleGameViewEx.Instance?.Playing?.ID is not { } puzzle)
        {
            for (var inputs = luck.Next(6); inputs > 0 && !IsFree; inputs--)
                Fumble();
            return;
        }
        Note($"left puzzle {puzzle} halfway");
        try
        {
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
        for (var (tries, calm) = (0, 0); calm < 3; tries++, calm = IsFree && !EventTreeManager.Instance.IsAnyRunning ? calm + 1 : 0)
        {
            Assert.True(tries < 400, $"She does not get free: {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}; {Ida.GetPosition()} in {LevelManager.Instance.LevelId}");
            if (road.IsOver)
                return;
            if (!IsFree)
                Fumble();
            e.RunSeconds(0.3);
        }
    }

    private void Fumble()
    {
        if (CommonlyUseExitView.Instance is { IsOpening: true } question)
            Player.Of(e).Pick(question.PositiveButton.Object);
        else if (LittleGameExitView.Instance is { PositiveButton: { } yes })
            Player.Of(e).Pick(yes.Object);
        else
            Player.Of(e).Fumble(luck);
        e.Run(4);
    }
}
