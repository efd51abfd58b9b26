using Duskwharf.Building;

namespace Duskwharf.Bench;

/// <summary>One event with a payload, and three handlers.</summary>
public class RaisingAnEvent : WorldBenchmark
{
    private int sum;

    [Benchmark]
    public void Raise() => EventDispatcher.TriggerEvent(GameEvent.TriggerEventSystem.OnPushEvent, 1);

    protected override void Prepare()
    {
        for (var i = 0; i < 3; i++)
            EventDispatcher.RegEventListener<int>(GameEvent.TriggerEventSystem.OnPushEvent, id => sum += id);
    }
}

/// <summary>The game logic of one frame in which Ida walks along the quay, with 400 more objects that each have an area.</summary>
public class LevelFrame : WorldBenchmark
{
    private int frame;

    [Benchmark]
    public void WithFourHundredObjects()
    {
        if (++frame % 600 == 0)
            (frame % 1200 == 0 ? (Action<string>)E.Keys.Hold : E.Keys.Release)("right");
        E.Step();
    }

    protected override void Prepare()
    {
        SceneLoader.LoadScene(SceneLoader.Title);
        EnterTheQuay(E.Step);
        E.Log.Entries.Clear();
        for (var i = 0; i < 400; i++)
            E.Make($"""<object pos="{i % 20 - 6} {i / 20}"><use template="prompts/spot"/></object>""", LevelManager.Instance.GetNowLevel());
        E.Keys.Hold("left");
    }

    public static void EnterTheQuay(Action step)
    {
        while (DataConfigContainer.Tables.Chapter is [])
            step();
        Shortcuts.StartIn(1101);
        while (EventModel.Instance.GetEventTriggerCount(10) == 0)
            step();
        HintManager.Instance!.CloseHint();
    }
}

/// <summary>The game's tables, with 20,000 texts in eight languages.</summary>
public class LoadingTables : WorldBenchmark
{
    private const string Western = "Claims are taken on any weekday that is not a holiday, a Tuesday, or raining.";
    private const string Eastern = "理赔每个工作日受理，节假日、星期二和下雨天除外。";

    private byte[] file = [];

    [Benchmark]
    public void Load() => DataConfigContainer.AnalyzeConfig(file);

    protected override void Prepare()
    {
        DataConfigContainer.AnalyzeConfig(ContentFiles.Current.Read(DataConfigContainer.FileName));
        DataConfigContainer.Tables.LocalizationDefine.AddRange(Enumerable.Range(1, 20_000).Select(id => new LocalizationDefineDefine
        {
            ID = id,
            English = Western,
            German = Western,
            French = Western,
            Spanish = Western,
            ChineseSimplified = Eastern,
            ChineseTraditional = Eastern,
            Japanese = Eastern,
            Korean = Eastern,
        }));
        file = TableFile.Write(DataConfigContainer.Tables);
    }
}

/// <summary>
/// What a save late in the game costs the frame in which it is asked for: 60 save points, five quick saves with
/// pictures, some 5,000 records a state. Only a game in a window writes in the background.
/// </summary>
public class LateSave : WindowBenchmark
{
    private const int SavePoints = 60;

    [IterationSetup]
    public void WaitForTheFile()
    {
        while (ArchiveManager.Instance.IsBusy())
            Game.Step();
    }

    [Benchmark]
    public void Save() => PlayerSys.Instance.SaveArchieve(savePosition: true, SavePoints);

    /// <summary>As whenever she is left to herself again after something has happened.</summary>
    [Benchmark]
    public void SaveAtRest()
    {
        PlayerSys.Instance.Archive!.GameEvent!.DataList[^1].State++;
        PlayerSys.Instance.SaveInPassing(isSafe: false);
    }

    /// <summary>The same after nothing has.</summary>
    [Benchmark]
    public void FindNothingToSave() => PlayerSys.Instance.SaveInPassing(isSafe: false);

    protected override void Prepare()
    {
        var state = PlayerSys.Instance.Archive!;
        state.GameEvent!.DataList.AddRange(Enumerable.Range(1, 2000).Select(id => new EventStruct { EventId = id, TriggerCount = 1, State = 1 }));
        state.DialogGame!.DataList.AddRange(Enumerable.Range(1, 3000).Select(id => new DialogStateStruct { DialogId = id, IsRead = true }));
        for (var node = 1; node <= SavePoints; node++)
            PlayerSys.Instance.SaveArchieve(savePosition: true, node);
    }
}
