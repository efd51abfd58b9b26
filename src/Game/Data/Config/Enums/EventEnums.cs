/*
 * Numbers the choices for events, quests, control, turning, clothes and saving. RowFormat turns
 * the number in an enum column into its member without checking that one exists, so renumbering
 * would change what stored rows mean.
 */
namespace Duskwharf.GameDef;

public enum EventType
{
    Event_Condition = 0,
    Event_Normal = 1,
    Event_Muster = 2,
}

public enum QuestType
{
    Quest_Normal = 0,
    Quest_Begin = 1,
    Quest_Over = 2,
}

public enum LoseCtrlType
{
    LoseCtrl_Normal = 0,
    LoseCtrl_True = 1,
    LoseCtrl_False = 2,
}

public enum RoleToType
{
    Turn_Normal = 0,
    Turn_Left = 1,
    Turn_Right = 2,
}

public enum RoleClothes
{
    Normal = 0,
    DirtyWithoutHat = 1,
    CleanWithHat = 2,
    CleansWithoutHat = 3,
    Cat = 4,
    MinorWound = 5,
    SevereWound = 6,
    QTE = 7,
    Severe = 8,
    Research = 9,
    Young = 10,
}

public enum SaveType
{
    SaveDefault = 0,
    saveOn = 1,
    saveOff = 2,
}
