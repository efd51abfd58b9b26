namespace Duskwharf;

/// <summary>A ring. The outer one turns anticlockwise, the inner one clockwise.</summary>
public sealed class LockCircle : Component
{
    public required LockCylinder LockCylinder;
    public Location CircleLocation;

    /// <summary>Seconds for a quarter.</summary>
    public float RotateTime = 1;

    /// <summary>Quarters turned, 0 to 3. In the content, those with which it begins.</summary>
    public int CurRotateLevel;

    private const float SINGLE_ROTATION_ANGLE = 90;
    private const int Quarters = 4;

    private readonly Slot RotateTask = new();

    public enum Location
    {
        Outter,
        Inner,
    }

    [NotData]
    public RotateUnlockGame? GameController { get; set; }

    private float Quarter => CircleLocation == Location.Outter ? SINGLE_ROTATION_ANGLE : -SINGLE_ROTATION_ANGLE;

    public void InvokeRotate()
    {
        if (!RotateTask.Running)
            RotateTask.Routine = RunNow(Turn());
    }

    protected override void OnStartup() => TurnTo(Quarter * CurRotateLevel);

    private IEnumerator Turn()
    {
        GameController!.IsLoseControl = true;
        GameController.RotateAudioSource?.Play();
        var (way, from) = (Quarter, Quarter * CurRotateLevel);
        CurRotateLevel = (CurRotateLevel + 1) % Quarters;
        for (var passed = Clock.Step; passed < RotateTime; passed += Clock.Step)
        {
            TurnTo(from + way * passed / RotateTime);
            yield return null;
        }
        TurnTo(way * CurRotateLevel);
        GameController.IsLoseControl = false;
    }

    // The ring carries the pin with it, but the pin stays upright.
    private void TurnTo(float angle)
    {
        Object.LocalAngle = angle;
        LockCylinder.Object.Angle = 0;
    }
}
