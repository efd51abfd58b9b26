namespace Duskwharf.GameDef;

/// <summary>A cut-scene that plays inside a level.</summary>
public sealed class LevelMovieDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Unused.</summary>
    [Column(1)] public int Name { get; init; }

    /// <summary>Name of the cut-scene's object template in the movie template folder.</summary>
    [Column(2), NamesFile("templates/Movies/{0}.xml")] public string Resource { get; init; } = "";

    /// <summary>Unused.</summary>
    [Column(3)] public int Description { get; init; }

    /// <summary>True: the screen turns black at once when the movie starts; false: it fades to black.</summary>
    [Column(4)] public bool BlackScreen { get; init; }

    /// <summary>Game event pushed StartDelayTime after the movie starts (0: none).</summary>
    [Column(5), RefersTo<EventExDefine>] public int EventID { get; init; }

    /// <summary>
    /// Game event pushed when the movie is over (0: none). When that event's EventEx row has a ChangeLevel, the switcher leaves
    /// the return to that level change instead of fading back itself.
    /// </summary>
    [Column(6), RefersTo<EventExDefine>] public int MovieOverEventID { get; init; }

    /// <summary>Game event that the movie observes; a change of its state marks the movie as ended.</summary>
    [Column(7), RefersTo<EventExDefine>] public int End_EventID { get; init; }

    /// <summary>Milliseconds before EventID is pushed.</summary>
    [Column(8)] public int StartDelayTime { get; init; }

    /// <summary>Milliseconds from the end mark to the return to the level.</summary>
    [Column(9)] public int EndDelayTime { get; init; }
}
