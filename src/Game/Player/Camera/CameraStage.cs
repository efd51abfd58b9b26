namespace Duskwharf;

/// <summary>A place that is played on. As the player comes to it, the camera leaves her for its middle, and shows as much as it needs.</summary>
public sealed class CameraStage : Component
{
    /// <summary>From the first to the second the camera goes over. Only their x counts.</summary>
    public required SceneObject Outside, Inside;

    public float ViewHalfHeight = 4.5f;

    private const float Coefficient = 0.35f;

    private (float Left, float Right, float Size) usual;
    private float shown;

    protected override void OnStartup()
    {
        if (CameraControl.Instance is { } rig)
            usual = (rig.MaxLeft, rig.MaxRight, rig.UsualSize);
    }

    protected override void OnFrame()
    {
        if (CameraControl.Instance is not { } rig || RoleManager.Instance?.GetRole()?.GetPosition().X is not { } x)
            return;
        var (outside, middle) = (Outside.Position.X, Object.Position.X);
        var part = Mathx.InverseLerp(outside, Inside.Position.X, x);
        if (part == shown)
            return;
        shown = part;
        rig.MaxLeft = part == 0 ? usual.Left : Mathx.Lerp(outside, middle, part);
        rig.MaxRight = Mathx.Lerp(usual.Right, middle, part);
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraZoomChange, Mathx.Lerp(usual.Size, ViewHalfHeight, part), Coefficient);
    }
}
