using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>Something to do at a place, for as long as it has not been done. Level 0 is wherever she is.</summary>
internal sealed record Errand(string Name, int Level, float X, float Floor, string Verb, Func<bool> IsDone, Action<HeadlessSession>? Do = null)
{
    /// <summary>For a place that depends on where she is.</summary>
    public Func<float>? NearHer { get; init; }

    /// <summary>The place of the answer that she gives, where she is asked.</summary>
    public int Answer { get; init; }

    /// <summary>Whether her list of things to do names what the prompt there says. She meets the rest on her way.</summary>
    public bool IsTold { get; init; } = true;
}

/// <summary>
/// A chapter as the errands that lead from its card to its end. They go by what the game shows, like somebody who comes back to it after a
/// week, and so they lead on from any save.
/// </summary>
internal abstract class Road(int chapter)
{
    public int Chapter => chapter;

    /// <param name="place">The chapter's place in the story, from 1.</param>
    public static Road To(int place) => place switch { 1 => new ChapterOne(), 2 => new ChapterTwo(), 3 => new ChapterThree(), 4 => new ChapterFour(), _ => new ChapterFive() };

    public IReadOnlyList<Errand> Errands => field ??= [.. Plan()];

    /// <summary>What has been said, and which missions she had then.</summary>
    public List<string> Said { get; } = [];

    /// <summary>The next one has begun, which knows nothing of what was done.</summary>
    public virtual bool IsOver => PlayerSys.Instance.Archive!.CurrentChapterID != chapter;

    public Errand? Next => IsOver ? null : Errands.FirstOrDefault(static errand => !errand.IsDone());

    /// <summary>From the list of chapters, or from what has been saved since.</summary>
    public HeadlessSession Open(TempFolder? data = null, Controls controls = Controls.Keys, Action? atTheTitle = null)
    {
        var e = Start(controls, data);
        if (data is not null && File.Exists(data.SaveFile))
            return e.ToLevel();
        e.ToMenu();
        atTheTitle?.Invoke();
        e.Work("LoginButtons/Entries/Chapters", "down", "e").UntilShown("ChapterSelectWin");
        for (var place = DataConfigContainer.Tables.Chapter.FindIndex(row => row.ID == chapter); place > 0; place--)
            e.Work("ChapterSelectWin/Right", "right").RunSeconds(1);
        return e.Work(Shown<Chapter>().First(static card => card.IsFocus).Object, "e").UntilLevelIsSeen().PastTheLanding().Settle(Said);
    }

    /// <summary>To its level, and there to its floor.</summary>
    public void Go(HeadlessSession e, Errand errand)
    {
        if (errand.Level != 0)
            e.TravelTo(errand.Level, Said);
        if (errand.Level != 0 && !errand.IsDone() && !Player.Of(e).Sends)
            e.ToFloor(errand.NearHer?.Invoke() ?? errand.X, errand.Floor);
        else
            e.LetTheLadderDown();
    }

    /// <summary>Up to the first press at its place. Gives whether anything is left to do there.</summary>
    /// <param name="asTold">She has come to it in its turn, and so her list leads there.</param>
    public bool Begin(HeadlessSession e, Errand errand, bool asTold = false)
    {
        Go(e, errand);
        if (errand.IsDone())
            return false;
        var (x, isSent) = (errand.NearHer?.Invoke() ?? errand.X, Player.Of(e).Sends && errand is { Level: not 0, Verb: not "" });
        if (errand.Level != 0 && !isSent)
            e.GoAlong(x);
        if (asTold && errand is { IsTold: true, Verb: not "" })
            Travels.CheckTold(errand.Verb);
        if (isSent)
            e.SendToDo(x, errand.Floor, errand.Verb);
        else if (errand.Verb != "")
            e.Do(errand.Verb);
        return true;
    }

    public void Finish(HeadlessSession e, Errand errand)
    {
        errand.Do?.Invoke(e);
        e.Settle(Said, errand.Answer);
    }

    public void Do(HeadlessSession e, Errand errand, bool asTold = false)
    {
        if (Begin(e, errand, asTold))
            Finish(e, errand);
        else
            e.Settle(Said);
    }

    /// <summary>Something may have been left half done, and a person would look again.</summary>
    public void Insist(HeadlessSession e, Errand errand, Action getFree)
    {
        const int Tries = 3;
        for (var tries = 1; ; tries++)
        {
            try
            {
                Do(e, errand);
                return;
            }
            catch (Exception) when (tries < Tries)
            {
                getFree();
            }
        }
    }

    protected static bool Holds(int evtId) => StateOf(evtId) == EventState.Activity;

    protected abstract IEnumerable<Errand> Plan();

    /// <summary>The puzzle that the first press has opened, or is about to.</summary>
    protected Action<HeadlessSession> Puzzle(int id) => e => e.SolvePuzzle(id, Said);
}
