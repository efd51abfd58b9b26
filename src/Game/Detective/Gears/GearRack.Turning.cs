namespace Duskwharf;

// Motion goes from gear to gear. Each takes its angle from the one that drives it, so that their teeth stay in each other.
public sealed partial class GearRack
{
    /// <summary>How many it has. One of them points right when the angle is 0.</summary>
    public int Teeth = 20;

    private const float _MaxGearDiameter = 2.3f, _BaseRotationSpeed = 250, _RotationSpeedIncrement = 45, _InitialAngleSpeed = 7.5f;
    private const float TransmissionSeconds = 0.15f, CheckAfterSeconds = 0.75f;

    private readonly Slot _RotateTask = new(), _RotateAnimTask = new();
    private GearRack? driver;

    public enum RotateStatus
    {
        Static,
        Stalling,
        Rotating,
    }

    public enum RotateDirection
    {
        Clockwise,
        Anticlockwise,
    }

    [NotData]
    public RotateStatus CurRotateStatus { get; private set; }

    [NotData]
    public RotateDirection CurRotateDir { get; private set; }

    /// <summary>It really turns.</summary>
    public bool IsWorkRight { get; private set; }

    /// <summary>Driven from two sides at once it cannot turn.</summary>
    public bool IsCanRotate => Board.RotatingGearList.Count < 2 || ClampingList.Count(Board.RotatingGearList.Contains) < 2;

    private float _MaxAngleSpeed => _MaxGearDiameter / (2 * Radius) * _RotationSpeedIncrement + _BaseRotationSpeed;

    private Animator Shaking => field ??= Object.Need<Animator>();

    public void StartRotate(GearRack? from)
    {
        driver = from;
        CurRotateStatus = RotateStatus.Rotating;
        CurRotateDir = from?.CurRotateDir == RotateDirection.Clockwise ? RotateDirection.Anticlockwise : RotateDirection.Clockwise;
        _RotateTask.Routine = Routines.Run(RotateTransmission(), this);
    }

    /// <summary>The jam is felt by everything that it meshes with.</summary>
    public void OnRotateStalling()
    {
        if (CurRotateStatus != RotateStatus.Rotating)
            return;
        _RotateTask.Stop();
        StartStalling();
        ClampingList.ForEach(static partner => partner.StartStalling());
    }

    public void StopRotate()
    {
        _RotateTask.Stop();
        (CurRotateStatus, IsWorkRight) = (RotateStatus.Static, false);
        Shaking.Play("Rest");
    }

    /// <summary>Turns it by less than a tooth, so that it goes into a partner's.</summary>
    public void AlignTo(GearRack partner) => Icon.Object.LocalAngle = AngleBeside(partner, nearTo: Icon.Object.LocalAngle);

    protected override void OnDeactivate() => _RotateTask.Stop();

    private void StartStalling()
    {
        if (CurRotateStatus == RotateStatus.Stalling)
            return;
        CurRotateStatus = RotateStatus.Stalling;
        Shaking.Play("Gear_Clockwise");
    }

    private IEnumerator RotateTransmission()
    {
        var board = Board;
        _RotateAnimTask.Routine = Routines.Run(PlayRotateAnim(), this);
        if (!board.RotatingGearList.Contains(this))
            board.RotatingGearList.Add(this);
        if (!IsCanRotate)
        {
            yield return null;
            board.OnRotationStalling();
            yield break;
        }
        yield return Wait.Seconds(TransmissionSeconds);
        foreach (var partner in ClampingList.FindAll(static partner => partner.CurRotateStatus != RotateStatus.Rotating))
            partner.StartRotate(this);

        // The partners join the list in the next frame only, so this is true for the gear whose own turn has made it complete.
        if (board.RotatingGearList.Count != board.CanRotateGearList.Count)
            yield break;
        yield return Wait.Seconds(CheckAfterSeconds);
        board.CheckSystemRunningStatus();
    }

    private IEnumerator PlayRotateAnim()
    {
        IsWorkRight = true;
        var wheel = Icon.Object;
        for (var speed = _InitialAngleSpeed; CurRotateStatus == RotateStatus.Rotating && Object.ActiveInScene; speed = Math.Min(_MaxAngleSpeed, speed + 0.3f * _MaxAngleSpeed * Clock.Step))
        {
            if (driver is not null)
                AlignTo(driver);
            else
                wheel.Turn((CurRotateDir == RotateDirection.Clockwise ? -speed : speed) * Clock.Step);
            yield return null;
        }
        IsWorkRight = false;
    }

    // A tooth of one stands in a gap of the other. Of the angles that look alike, the nearest keeps the spokes from jumping.
    private float AngleBeside(GearRack partner, float nearTo)
    {
        var away = Object.Position.XY - partner.Object.Position.XY;
        var direction = float.RadiansToDegrees(MathF.Atan2(away.Y, away.X));
        var tooth = 360f / Teeth;
        var angle = direction + 180 + tooth / 2 + (direction - partner.Icon.Object.LocalAngle) * partner.Teeth / Teeth;
        return angle + MathF.Round((nearTo - angle) / tooth) * tooth;
    }
}
