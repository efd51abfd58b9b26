/*
 * Numbers the kinds of missions, hints, emojis, achievements, history entries and files. A column
 * missing from a row in the table file leaves its property at the default, which for these enums
 * is the member with value 0.
 */
namespace Duskwharf.GameDef;

public enum MissionType
{
    Mission_Item = 0,
    Mission_Obtain = 1,
}

public enum MissionLevel
{
    Main_Mission = 0,
    Side_Mission = 1,
}

/// <summary>
/// A hint row without this column therefore counts as Loop and follows its running index.
/// </summary>
public enum BackDialogType
{
    Loop = 0,
    Random = 1,
    OneTime = 2,
    Lasting = 3,
}

public enum EmojiType
{
    Doubt = 0,
    Surprised = 1,
    Mouse3 = 2,
    MouseA = 3,
    MouseB = 4,
    MouseC = 5,
    MouseD = 6,
    Idea = 7,
    Dead = 8,
    Cat_Angry = 9,
    MachineSwitch = 10,
    HeartA = 11,
    HeartB = 12,
    HeartC = 13,
    MouseNormal = 14,
    HeartD = 15,
    CatSurprised = 16,
}

public enum AchievementType
{
    MainLine = 0,
    Branch = 1,
    Challenge = 2,
    Collect = 3,
}

public enum HistoryType
{
    Open_Icon = 0,
    Open_Name = 1,
    Open_FormerName = 2,
    Open_Gender = 3,
    Open_Job = 4,
    Open_Identity = 5,
    Open_Interest = 6,
    Open_Race = 7,
    Open_Birthday = 8,
}

public enum FileType
{
    History = 0,
    News = 1,
    Tittle_Tattle = 2,
    Case = 3,
    LifeStory = 4,
}
