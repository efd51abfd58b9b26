/*
 * Names the states of each kind of level object and finds such an enumeration by its kind. Numbers
 * count up from None = -1, so a Door's Open is 0 and its UnLock 3; a member put in between would
 * shift those after it away from the data. ObjectStateAsset cuts the kind out of the type's name,
 * so the prefix must stay.
 */
namespace Duskwharf.LevelEdit;

// The states of each kind of level object. data/ObjectStateDatabase.xml gives them by number.
public enum ObjectState_LevelEventTrigger { None = -1, Active, InActive }

public enum ObjectState_Door { None = -1, Open, Close, Lock, UnLock }

public enum ObjectState_LevelLight { None = -1, TurnOn, TurnOff }

public enum ObjectState_PictureInfo { None = -1, TurnOn, TurnOff }

public enum ObjectState_Item { None = -1, Apear, Disapear }

public enum ObjectState_Mechanicalplatform { None = -1, Up, Down }

public enum ObjectState_OperationTable { None = -1, TurnOn, TurnOff, Work, GoUp, GoDown }

public enum ObjectState_RepairObject { None = -1, Repair }

public enum ObjectState_ShowHideObject { None = -1, Show, Hide }

public enum ObjectState_StoragePot { None = -1, ChangeState }

public enum ObjectState_SuccessableObject { None = -1, Success, Fail }

public enum ObjectState_TableObject { None = -1, Canmove, CannotMove }

public enum ObjectState_QTE { None = -1, First, Success }

public enum ObjectState_MultiStateTrigger { None = -1, State0, State1, State2, State3, State4, State5, State6, State7, State8, State9, State10 }

public enum ObjectState_BGMPlayer { None = -1, State0, State1, State2, State3, State4, State5, State6, State7, State8, State9, State10 }

public enum ObjectState_NPCBase
{
    /// <summary>
    /// Starting from -1 gives each StateN the number N.
    /// </summary>
    None = -1, State0, State1, State2, State3, State4, State5, State6, State7, State8, State9, State10, State11,
    State12, State13, State14, State15, State16, State17, State18, State19, State20,
}

public static class LevelObjectStateTypeEnum
{
    /// <summary>
    /// "Door" becomes Duskwharf.LevelEdit.ObjectState_Door. The match is case-sensitive, and an
    /// unknown kind gives null.
    /// </summary>
    public static Type? GetObjectStateEnum(string objectType) => Type.GetType($"{typeof(LevelObject).Namespace}.ObjectState_{objectType}");
}
