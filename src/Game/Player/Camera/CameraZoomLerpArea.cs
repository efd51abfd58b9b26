namespace Duskwharf;

/// <summary>Between two points, the camera's size follows where the player stands. Outside, it keeps the last one.</summary>
public sealed class CameraZoomLerpArea : Component
{
    private const float Coefficient = 0.35f;

    /// <summary>Only their x counts.</summary>
    public required SceneObject ZoomStartPoint, ZoomEndPoint;

    public float StartZoomValue, TargetZoomValue;

    /// <summary>It works while this event is active; with 0, always.</summary>
    [RefersTo<EventExDefine>] public int ActiveEventID;

    private bool _IsActive => ActiveEventID == 0 || EventModel.Instance.GetEventState(ActiveEventID) == EventState.Activity;

    protected override void OnFrame()
    {
        var (start, end) = (ZoomStartPoint.Position.X, ZoomEndPoint.Position.X);
        if ((RoleManager.Instance?.GetRole()?.GetPosition().X - start) / (end - start) is > 0 and < 1 and var way && _IsActive)
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraZoomChange, Mathx.Lerp(StartZoomValue, TargetZoomValue, way), Coefficient);
    }
}
