namespace Duskwharf;

/// <summary>
/// A moment that is only looked at, between film bars. While its object is active, the camera goes along with something that moves, as close as
/// it can be with the ground below still in the picture. The story must have called it away from her, and calls it back.
/// </summary>
public sealed class TrackingShot : Component
{
    public required SceneObject Subject;
    public required FilmMaskSwitch Bars;

    /// <summary>From the subject to the upper edge, and from this object to the lower one.</summary>
    public float Above = 1.3f, Below = 0.9f;

    public float SmallestHalfHeight = 2.7f;

    /// <summary>About as long it takes to come up with the subject.</summary>
    public float Seconds = 1;

    private Vector3 view, speed, lastTarget;
    private float usualSize;

    // In x and y the middle of the view, in z half its height.
    private Vector3 Target
    {
        get
        {
            var (top, bottom) = (Subject.Position.Y + Above, Object.Position.Y - Below);
            return new(Subject.Position.X, (top + bottom) / 2, Math.Max(SmallestHalfHeight, (top - bottom) / 2));
        }
    }

    protected override void OnActivate()
    {
        if (CameraControl.Instance is not { Camera: { } camera } rig)
            return;
        (view, speed, usualSize) = (new(rig.Object.Position.XY, camera.ViewHalfHeight), default, camera.ViewHalfHeight);
        lastTarget = Target;
        Bars.ShowFilmMask();
    }

    protected override void OnFrame()
    {
        if (CameraControl.Instance is not { } rig)
            return;
        if (Clock.Step > 0)
            Approach(Target, Clock.Step);
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraZoomChange, view.Z, 1f);
        rig.Object.Position = rig.LimitPosition(new(view.XY, 0));
    }

    protected override void OnDeactivate() =>
        EventDispatcher.TriggerEvent(GameEvent.Camera.CameraZoomChange, usualSize, CameraControl.ZOOM_COEFFICIENT_DEFAULT);

    // On a spring that does not swing, so it begins and ends softly, however suddenly the subject does; and does not fall behind that.
    private void Approach(Vector3 target, float step)
    {
        var (itsSpeed, rate) = ((target - lastTarget) / step, 2 / Seconds);
        var (away, fade) = (view - lastTarget, MathF.Exp(-rate * step));
        var pull = (speed - itsSpeed + rate * away) * step;
        (view, speed) = (target + (away + pull) * fade, itsSpeed + (speed - itsSpeed - rate * pull) * fade);
        lastTarget = target;
    }
}
