namespace Duskwharf;

/// <summary>The crane's tuning.</summary>
public sealed class DiscDataConfig : Component
{
    /// <summary>Units a second, along the rail and for the disc.</summary>
    public float MoveSpeed = 1, RiseSpeed = 1, FallSpeed = 1;

    /// <summary>Shown when the box that covers the secret door is first lifted from there.</summary>
    [RefersTo<EventExDefine>] public int SecretDoorFirstShowEventID;

    /// <summary>Shown after a program of the second stage that has tried the magnet on anything but the robot.</summary>
    [RefersTo<EventExDefine>] public int SuckBoxWhenSecondStageEventID;

    /// <summary>Reserved, like the next two: the crane does not read them.</summary>
    public List<BoxPositionEvent> BoxEventConfig = [];

    public Vector2 GameViewAngelPosition;
    public float CameraZoomScale;

    /// <summary>In its state2 the second stage is on. With 0 there is only the first.</summary>
    [RefersTo<EventExDefine>] public int GameStatusEventID;

    /// <summary>Pushed when a program of the second stage ends with the robot on the magnet.</summary>
    [RefersTo<EventExDefine>] public int SecondStagePassEventID;
}

public sealed class BoxPositionEvent
{
    public List<BoxPositionInfo> BoxPositionInfos = [];
    [RefersTo<EventExDefine>] public int EventID;
}

public sealed class BoxPositionInfo
{
    public ElectromagneticObject? BoxObject;
    public int TargetPositionIndex;
}
