namespace Duskwharf;

/// <summary>A round maze turns under a pointer that slides inwards and outwards. The exit is its middle.</summary>
[Needs("Back")]
public sealed class MazeGame : RebuiltGame
{
    /// <summary>By which the lid turns in a second, whatever the frame rate.</summary>
    public const float Degrees = 60;

    public required ArrowKeys Arrows;

    private int CurTemplateId;
    private bool isRolling;

    public override bool IsMoving => Pointer is { CanMove: false } or { IsEnd: true } || base.IsMoving;

    private MazeMyPointer Pointer => field ??= Object.Need<MazeMyPointer>("MyPointer");

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        CurTemplateId = templateId;
        ResetButton?.onClick += StartOver;
        base.StartLittleGame(def, templateId);
    }

    protected override void OnFrame()
    {
        var held = Arrows.Read();
        (var wasRolling, isRolling) = (isRolling, Math.Abs(held.X) >= Math.Abs(held.Y) && held.X != 0);
        if (!TakesInput)
            return;
        if (Pointer.IsEnd)
            Solve();
        else if (InputControl.GetResetKeyUpInUI())
            StartOver();
        else if (Pointer.CanMove && held != Vector2.Zero)
            Steer(held, isRolling && !wasRolling);
    }

    private void StartOver()
    {
        if (TakesInput)
            Restart(CurTemplateId);
    }

    private void Steer(Vector2 held, bool isNewRoll)
    {
        if (Math.Abs(held.X) >= Math.Abs(held.Y) && held.X > 0)
            Pointer.Onward();
        else if (Math.Abs(held.X) >= Math.Abs(held.Y))
            Pointer.Recoil();
        else if (!Pointer.IsStopped(held.Y))
            Object.Need("Back").Turn(held.Y * Degrees * Clock.Step);
        if (isNewRoll && Pointer.CanMove)
            PuzzleSounds.Wrong();
    }
}

[Needs("OnwardBox", "RecoilBox", "TopBox", "BottomBox")]
public sealed class MazeMyPointer : Component
{
    private const float SlideLength = 0.3f, SlideSeconds = 0.5f, EndDistance = 0.1f;
    private static readonly Vector2 exit = new(0, 0.88f);

    /// <summary>False while it slides.</summary>
    public bool CanMove { get; private set; } = true;

    public bool IsEnd => Vector2.Distance(Object.LocalPosition.XY, exit) < EndDistance;

    /// <summary>A wall lies on it, so the lid turns no further.</summary>
    /// <param name="turn">More than 0 for anticlockwise.</param>
    public bool IsStopped(float turn) => Object.Need<MazePointerBox>(turn > 0 ? "TopBox" : "BottomBox").IsJoin;

    /// <summary>Where it goes if it is free to: 1 for inwards, -1 for outwards.</summary>
    public int OpenWay => !Object.Need<MazePointerBox>("OnwardBox").IsJoin && Object.Need<MazePointerBox>("RecoilBox").IsJoin ? -1 : 1;

    /// <summary>One ring to the right, where a path leads there.</summary>
    public void Onward() => Slide("OnwardBox", SlideLength);

    /// <summary>One ring to the left.</summary>
    public void Recoil() => Slide("RecoilBox", -SlideLength);

    private void Slide(string sensorName, float way)
    {
        var sensor = Object.Need<MazePointerBox>(sensorName);
        if (!CanMove || !sensor.IsJoin)
            return;
        PuzzleSounds.Press();
        sensor.IsJoin = CanMove = false;
        RunNow(Move(way));
    }

    private IEnumerator Move(float way)
    {
        var start = Object.Position;
        for (var passed = Clock.Step; passed < SlideSeconds; passed += Clock.Step)
        {
            Object.Position = start with { X = start.X + way * passed / SlideSeconds };
            yield return null;
        }
        Object.Position = start with { X = start.X + way };
        CanMove = true;
    }
}

/// <summary>Feels whether it lies on a thing of a certain name.</summary>
public sealed class MazePointerBox : Component
{
    public string TargetName = "";

    [NotData]
    public bool IsJoin { get; set; }

    protected override void OnAreaEnter(Contact contact) => OnAreaStay(contact);

    protected override void OnAreaStay(Contact contact) => IsJoin |= contact.OtherObject.Name == TargetName;

    protected override void OnAreaExit(Contact contact) => IsJoin &= contact.OtherObject.Name != TargetName;
}
