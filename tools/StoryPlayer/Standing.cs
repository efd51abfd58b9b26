using Duskwharf.LevelEdit;

namespace Duskwharf.StoryPlay;

/// <summary>What the story has come to, and what she has and knows: the same in two games that have come equally far, however they came there.</summary>
internal sealed class Standing
{
    private const string Picture = "picture";

    private const char Tab = '\t';

    /// <summary>What a level does and says as she comes there may be told again after a load. So this is missed, but never too much.</summary>
    private const string HasRun = "done";

    /// <summary>Of what comes once if nobody disturbs it, this is one time too many.</summary>
    private const string RunsOften = "done again and again";

    /// <summary>Who goes on from the credits is back on the last morning, and may hear its end once more.</summary>
    private const int LastFilm = 11014034;

    private const int BallastWaits = 11083120;

    private static HashSet<int>? toldOnArrival;

    private readonly Dictionary<string, string> facts;

    private Standing(IEnumerable<(string What, string How)> facts) => this.facts = facts.Where(static fact => fact.How != "").DistinctBy(static fact => fact.What).ToDictionary();

    private static HashSet<int> ToldOnArrival =>
        toldOnArrival ??= [.. EventModel.Ahead(DataConfigContainer.Tables.Level.SelectMany(static level => level.TriggerEvents), asThingsStand: false).Select(static row => row.ID)];

    /// <summary>Of the game that is played.</summary>
    public static Standing Now => new(Facts(isExact: false));

    /// <summary>All that must be the same when she goes on from a save that was made while she rested.</summary>
    public static Standing InFull => new(Facts(isExact: true));

    /// <summary>What she sees. It takes some seconds of the game.</summary>
    public static Standing InSight(HeadlessSession game) => new(Scenery.Look(game));

    public static Standing Read(string file) => new(File.ReadLines(file).Select(static line => line.Split(Tab)).Select(static fact => (fact[0], fact[1])));

    public void Write(string file) => File.WriteAllLines(file, facts.Select(static fact => fact.Key + Tab + fact.Value));

    /// <summary>In what it is not as it should be.</summary>
    public IEnumerable<string> DifferenceTo(Standing due) => Compare(facts.Keys.Union(due.facts.Keys), due);

    /// <summary>What is not there at all, though a game that went on from the same moment has it. In that one time has passed: a machine has worked on, and a lens has found by itself what it rests on.</summary>
    public IEnumerable<string> MissingOf(Standing other) => Compare(other.facts.Keys.Except(facts.Keys).Where(static what => !what.StartsWith(Picture, StringComparison.Ordinal)), other);

    /// <summary>In what both tell something, and not the same.</summary>
    public IEnumerable<string> ContradictionsTo(Standing other) => Compare(facts.Keys.Intersect(other.facts.Keys), other);

    private static IEnumerable<(string What, string How)> Facts(bool isExact)
    {
        const string Hers = "hers";
        var state = PlayerSys.Instance.Archive!;
        BoxManager.Instance.SaveToArchive();
        return
        [
            .. state.GameEvent!.DataList.Where(TellsSomething).SelectMany(one => Describe(one, isExact)),
            .. state.GameItem?.DataList.Select(static one => ($"item {one.ItemId}", one.Count > 0 ? $"{one.Count}" : "")) ?? [],
            .. state.LevelInfos?.BoxInfos.Where(box => isExact || !IsWreck(box)).Select(static box => ($"box {box.ObjectID} of {box.LevelID}", $"{MathF.Round(box.X)}, {MathF.Round(box.Y)}")) ?? [],
            .. Flatten("power", state.ElectricSystemData),
            .. Flatten("platforms", state.RepairPlatformArchiveData),
            .. isExact ? Flatten("puzzles", Puzzles(state)) : [],
            .. state.GameMission?.DataList.Select(static one => ($"mission {one.MisId}", $"{one.Completion}, {string.Join(' ', one.Progress)}")) ?? [],
            .. state.GameMission?.PullMissionSortList.Select(static mission => ($"mission {mission}, on her list", Hers)) ?? [],
            .. state.CaseReductionData?.GraphList.SelectMany(static board => board.AcquiredList).Select(static gear => ($"gear {gear.ID}", Hers)) ?? [],
            .. state.ReasoningData?.GraphList.SelectMany(static board => board.FactorList).Select(static clue => ($"clue {clue.ID}", Hers)) ?? [],
            .. state.InquiryGameData?.InquiryList.SelectMany(static one => one.AcquireListNew, static (one, clue) => ($"{Picture} {one.Id}, clue {clue}", Hers)) ?? [],
            .. ArchiveManager.Instance.MainArchive.HistoryGame?.NpcHistoryDataList.SelectMany(static person => person.HistoryList).Select(static entry => ($"entry {entry}", Hers)) ?? [],
            .. state.DilalogNotebookList.SelectMany(static talk => talk.DialogList).Where(static line => line != BallastWaits).Select(static line => ($"line {line}", HasRun)),
        ];
    }

    // The digital gate deals its keys by chance. Which box of the crane lies on top is only asked where two share a place. Over the painters'
    // bucket she trips if she comes that way, and Ballast says that he waits if she asks him once more. Iron Legs is on
    // his feet again whenever she comes in. The drawing table shows its help after the first talk that ends there, so perhaps a visit later.
    private static bool TellsSomething(EventStruct one) => one.EventId is not ((>= 12002540 and <= 12002555) or 11065006 or 11154010 or 11154011 or 11083034 or 11083035 or 11168016 or 221435);

    // What is set there, she may set otherwise each time.
    private static object?[] Puzzles(ArchiveData state) =>
        [state.LittleGame, state.RegulatorGame, state.SignalLightData, state.MemoTipsData, state.FingerprintGameData, state.WinebottleGameData, state.WhiteBoardClueGameData, state.GreetedPuzzleList];

    // A sorter lies wherever it was hit.
    private static bool IsWreck(BoxInfo box) => box.ObjectID is 1085 or 1086;

    private static IEnumerable<(string What, string How)> Describe(EventStruct one, bool isExact)
    {
        // Some are not to outlast the game.
        if (EventModel.GetNormalEventEx(one.EventId) is not { IsNotSaveState: false } row)
            yield break;
        var (first, state) = (row.InitState == EventState.Unknown ? EventState.InActivity : row.InitState, (EventState)one.State);

        // Used up is no state that anything waits for.
        yield return ($"state of {row.ID} \"{row.Name}\"", state == first || state == EventState.Complate ? "" : $"{state}");
        yield return ($"event {row.ID} \"{row.Name}\"", one.TriggerCount == 0 ? "" : isExact && IsTold(row) ? $"done {TimesOf(one, row)} times" : one.TriggerCount == 1 || row.ID == LastFilm || !IsNoticed(row) ? HasRun : RunsOften);
    }

    private static IEnumerable<(string What, string How)> Flatten(string path, object? value) => value switch
    {
        null => [],
        string or ValueType => [(path, $"{value}")],
        System.Collections.IEnumerable many => many.Cast<object>().SelectMany((one, place) => Flatten($"{path} {place}", one)),
        _ => value.GetType().GetProperties().SelectMany(field => Flatten($"{path} {field.Name}", field.GetValue(value))),
    };

    // Whatever a machine reports it reports again once it is loaded, and a thought may come again where she comes again. A talk is not begun
    // a second time, though its event may be.
    private static bool IsNoticed(EventExDefine row) =>
        row is { VideoName: not "" } or { ChangeAniScene: not 0 } or { QTEID: not 0 } or { LinkItem: not [] } && !ToldOnArrival.Contains(row.ID);

    // At the last of its times it does nothing any more.
    private static int TimesOf(EventStruct one, EventExDefine row) => row.MaxTriggerCount > 1 ? Math.Min(one.TriggerCount, row.MaxTriggerCount - 1) : one.TriggerCount;

    // She reads or hears it, or has something to do by it.
    private static bool IsTold(EventExDefine row) => !ToldOnArrival.Contains(row.ID)
        && (IsNoticed(row) || row is not { ViewDialog: 0, OpenHintID: [], LinkMission: [], DeleteMission: [] });

    private IEnumerable<string> Compare(IEnumerable<string> whats, Standing due) =>
        from what in whats.Order()
        let now = facts.GetValueOrDefault(what, "nothing")
        let then = due.facts.GetValueOrDefault(what, "nothing")
        where now != then && now != HasRun
        select $"{what}: {now} in place of {then}";
}
