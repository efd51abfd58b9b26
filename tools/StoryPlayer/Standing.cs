using Duskwharf.ArchiveDef;

namespace Duskwharf.StoryPlay;

/// <summary>What the story has come to, and what she has and knows: the same in two games that have come equally far, however they came there.</summary>
internal sealed class Standing
{
    private const char Tab = '\t';

    /// <summary>What a level does as she comes there is done after a load as well. So this is missed, but never too much.</summary>
    private const string HasRun = "done";

    /// <summary>The digital gate deals its keys by chance.</summary>
    private const int FirstDealt = 12002540, LastDealt = 12002555;

    private readonly Dictionary<string, string> facts;

    private Standing(IEnumerable<(string What, string How)> facts) => this.facts = facts.Where(static fact => fact.How != "").DistinctBy(static fact => fact.What).ToDictionary();

    /// <summary>Of the game that is played.</summary>
    public static Standing Now => new(Facts());

    public static Standing Read(string file) => new(File.ReadLines(file).Select(static line => line.Split(Tab)).Select(static fact => (fact[0], fact[1])));

    public void Write(string file) => File.WriteAllLines(file, facts.Select(static fact => fact.Key + Tab + fact.Value));

    /// <summary>In what it is not as it should be.</summary>
    public IEnumerable<string> DifferenceTo(Standing due) => facts.Keys.Union(due.facts.Keys).Where(what => this[what] != due[what] && this[what] != HasRun);

    public string this[string what] => facts.GetValueOrDefault(what, "nothing");

    private static IEnumerable<(string What, string How)> Facts()
    {
        var (state, known) = (PlayerSys.Instance.Archive!, ArchiveManager.Instance.MainArchive.HistoryGame);
        return
        [
            .. state.GameEvent!.DataList.Where(static one => one.EventId is < FirstDealt or > LastDealt).SelectMany(Describe),
            .. state.GameItem?.DataList.Select(static one => ($"item {one.ItemId}", one.Count > 0 ? "hers" : "")) ?? [],
            .. state.GameMission?.DataList.Select(static one => ($"mission {one.MisId}", $"{one.Completion}, {string.Join(' ', one.Progress)}")) ?? [],
            .. state.CaseReductionData?.GraphList.Select(static board => ($"gear board {board.ID}", $"{(board.IsAlreadyPassed ? "solved" : "open")}, {List(board.AcquiredList.Select(static gear => gear.ID))}")) ?? [],
            .. state.ReasoningData?.GraphList.Select(static board => ($"deduction board {board.ID}", $"{(board.IsAlreadyPassed ? "solved" : "open")}, {List(board.FactorList.Select(static clue => clue.ID))}")) ?? [],
            .. state.InquiryGameData?.InquiryList.Select(static picture => ($"picture {picture.Id}", $"{(picture.IsPassed ? "done" : "open")}, {List(picture.AcquiredList)} {List(picture.AcquireListNew)}")) ?? [],
            .. state.DilalogNotebookList.Select(static talk => ($"talk {talk.GroupID}", List(talk.DialogList))),
            .. known?.NpcHistoryDataList.Select(static person => ($"file {person.NpcId}", List(person.HistoryList))) ?? [],
        ];
    }

    private static IEnumerable<(string What, string How)> Describe(EventStruct one)
    {
        // Some are not to outlast the game.
        if (EventModel.GetNormalEventEx(one.EventId) is not { IsNotSaveState: false } row)
            yield break;
        var (first, state) = (row.InitState == EventState.Unknown ? EventState.InActivity : row.InitState, (EventState)one.State);

        // Used up is no state that anything waits for.
        yield return ($"state of {row.ID} \"{row.Name}\"", state == first || state == EventState.Complate ? "" : $"{state}");
        yield return ($"event {row.ID} \"{row.Name}\"", one.TriggerCount > 0 ? HasRun : "");
    }

    private static string List<T>(IEnumerable<T> all) => string.Join(' ', all.Order());
}
