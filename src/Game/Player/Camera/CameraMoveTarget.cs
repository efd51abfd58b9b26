namespace Duskwharf;

/// <summary>A place that the story can send the camera to, by its number.</summary>
public sealed class CameraMoveTarget : Component
{
    public int CameraTargetID;

    /// <summary>With 0 the camera stays until it is called back.</summary>
    public float StayTime = 1;

    /// <summary>Pushed when it is there, and when it is back.</summary>
    [RefersTo<EventExDefine>] public int StartEventID, EndEventID;

    /// <summary>With 0, the way back is like the way there.</summary>
    public float GoMoveCoefficient = CameraControl.CamerMove_COEFFICIENT, BackMoveCoefficient;

    /// <summary>The legs take their times, in place of the coefficients.</summary>
    public bool IsNewMove;

    public float GoTime, BackTime;

    /// <summary>Without film bars.</summary>
    public bool IsPureMove;

    public CameraMoveInfo Move => new()
    {
        Position = Object.Position.XY,
        TargetID = CameraTargetID,
        ArrivedEvent = StartEventID,
        StayTime = StayTime,
        EndEvent = EndEventID,
        IsPureMove = IsPureMove,
        GoMoveCoefficient = IfGiven(GoMoveCoefficient),
        BackMoveCoefficient = IfGiven(BackMoveCoefficient),
        IsNewMove = IsNewMove,
        GoTime = GoTime,
        BackTime = IfGiven(BackTime),
    };

    protected override void OnCreate() => CameraMoveTargetManager.Instance.AddMoveTarget(this);

    protected override void OnTeardown() => CameraMoveTargetManager.Instance.RemoveMovetarget(this);

    private static float? IfGiven(float value) => value > 0 ? value : null;
}

public sealed class CameraMoveTargetManager : PlainSingleton<CameraMoveTargetManager>
{
    public const int Back = -1;

    private readonly Dictionary<int, CameraMoveTarget> MoveTargetList = [];

    /// <summary>Of two with the same number, the first stays.</summary>
    public void AddMoveTarget(CameraMoveTarget target)
    {
        if (!MoveTargetList.TryAdd(target.CameraTargetID, target))
            Log.Error($"There is a camera target {target.CameraTargetID} already.", target);
    }

    public void RemoveMovetarget(CameraMoveTarget target)
    {
        if (GetMoveTarget(target.CameraTargetID) == target)
            MoveTargetList.Remove(target.CameraTargetID);
    }

    public CameraMoveTarget? GetMoveTarget(int id) => MoveTargetList.GetValueOrDefault(id);

    /// <param name="id">-1 calls the camera back.</param>
    public void TriggerMoveTarget(int id)
    {
        if (id == Back)
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMoveBack);
        else if (GetMoveTarget(id) is { } target)
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMove, target.Move);
        else
            Debugger.LogError($"未找到CameraMoveTarget,ID: {id}");
    }
}
