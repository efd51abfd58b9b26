namespace Duskwharf.GameDef;

/// <summary>Missions that are listed together.</summary>
public sealed class MissionGourpDefine
{
    [Column(0)] public int ID { get; init; }

    /// <summary>Text id of the group title.</summary>
    [Column(1), RefersTo<LocalizationDefineDefine>] public int Name { get; init; }

    /// <summary>Unused.</summary>
    [Column(2)] public string Icon { get; init; } = "";

    /// <summary>Text id of the group description.</summary>
    [Column(3), RefersTo<LocalizationDefineDefine>] public int Description { get; init; }

    /// <summary>The missions of the group, in display order.</summary>
    [Column(4), RefersTo<MissionDefine>] public List<int> MissionList { get; init; } = [];

    /// <summary>Unused.</summary>
    [Column(5)] public int Time { get; init; }

    /// <summary>Unused.</summary>
    [Column(6)] public int TimeWeek { get; init; }

    /// <summary>Unused.</summary>
    [Column(7)] public int Weather { get; init; }
}
