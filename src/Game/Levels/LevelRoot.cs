namespace Duskwharf.LevelEdit;

/// <summary>The top of every level. It hands out the ids of its objects, and places the player unless somebody else will.</summary>
public sealed class LevelRoot : GameComponent
{
    private static readonly PerWorld<bool> withDoor = new(), withDoorLoseControl = new();
    private static readonly PerWorld<LevelRoot?> current = new();

    /// <summary>The last object number that has been handed out.</summary>
    public int IDUsed;

    public int SceneLittleGameIDUsed;
    [RefersTo<AudioDefine>] public int BgmID;

    /// <summary>Set by whoever has decided where the player stands in the next level. That level's start-up clears it.</summary>
    public static bool TransformWithDoor
    {
        get => withDoor.Value;
        set => withDoor.Value = value;
    }

    /// <summary>The passage has taken control, and the next level gives it back when it can be seen.</summary>
    public static bool TransformWithDoorLoseControl
    {
        get => withDoorLoseControl.Value;
        set => withDoorLoseControl.Value = value;
    }

    private HashSet<int>? taken;

    public static LevelRoot? CurrentLevelRoot => current.Value;

    [NotData]
    public int LevelID { get; private set; }

    public Vector3 FindStartPoint(SceneObject node) => LevelManager.FindStartPoint(node);

    public void RevertControl()
    {
        InputControl.PlayerLoseCtrl(false);
        EventDispatcher.UnRegEventListener(GameEvent.Level.LevelShowedOver, RevertControl);
    }

    public void SetNewIDAndAddToList(LevelObject levelObject) => levelObject.MyLevelObjectID = new(LevelID, levelObject.OwnNumber != 0 ? levelObject.OwnNumber : NextFree());

    /// <summary>The digits of the level, then those of a counter: 123 is the third game of level 12.</summary>
    public void SetLittleGameNewID(ISceneLittleGame game) => game.GameID = int.Parse($"{LevelID}{++SceneLittleGameIDUsed}");

    public T? GetLevelObjectByID<T>(int id)
        where T : LevelObject
    {
        var found = LevelObjectInstanceManager.Instance.GetFromDic(new LevelObjectID(LevelID, id));
        if (found is not T)
            Debugger.Log(found is null ? "GetLevleObject()  未找到物体！" : "GetLevelObject  类型转换错误!");
        return found as T;
    }

    private int NextFree()
    {
        taken ??= [.. Object.AllBelow<LevelObject>(inactiveToo: true).Select(static one => one.OwnNumber)];
        while (taken.Contains(++IDUsed)) { }
        return IDUsed;
    }

    // Before any of the objects below it wants an id.
    protected override void OnCreate() => LevelID = LevelManager.Instance.LevelId;

    protected override void OnStartup()
    {
        if (!TransformWithDoor)
        {
            RoleManager.Instance?.GetRole(FindStartPoint(Object));
        }
        else if (TransformWithDoorLoseControl)
        {
            TransformWithDoorLoseControl = false;
            EventDispatcher.RegEventListener(GameEvent.Level.LevelShowedOver, RevertControl);
        }
        TransformWithDoor = false;
        current.Value = this;
    }
}
