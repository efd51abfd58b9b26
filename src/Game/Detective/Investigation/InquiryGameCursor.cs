using static Duskwharf.GameEvent.InquiryGameSystem;

namespace Duskwharf;

/// <summary>What the lens shows: the picture as it is, or also what only powder and lamp bring out.</summary>
public enum InquiryPattern
{
    Normal,
    Detective,
}

/// <summary>The lens. It follows the pointer or a finger, and examines what it is held over for a while.</summary>
public sealed class InquiryGameCursor : GameComponent
{
    /// <summary>Markers at the edges. A side without one is open.</summary>
    public SceneObject? TopBound, BottomBound, LeftBound, RightBound;

    public required Sprite NormalSprite, DetectiveSprite;
    public required SceneObject NormalCrosshair, DetectiveCrosshair;
    public required Camera GameCamera;
    public required Lens MagnifiedView;

    /// <summary>Runs while something is examined.</summary>
    public required SceneObject InvestigatingAnim;

    /// <summary>Its shape is what enters the areas.</summary>
    public required SceneObject TriggerObject;

    private const float ExamineSeconds = 2.167f, PointerMoved = 2.5f, FingerInset = 0.15f;

    private readonly Slot InvestigateTask = new();
    private Vector2? LastMousePosition;
    private bool IsOnFocus;
    private ClewAreaTrigger? LastInvetigateTrigger;

    public enum CursorStatus
    {
        Hide,
        Inquiry,
        Investigating,
        Detective,
        FinishingClew,
        Original,
    }

    [NotData]
    public CursorStatus Status
    {
        get;
        set
        {
            if (field == value)
                return;
            (LastCursorStatus, field) = (field, value);
            Enter(value);
        }
    }

    public CursorStatus LastCursorStatus { get; private set; }

    /// <summary>Where the pointer was when something came to lie over the picture.</summary>
    [NotData]
    public Vector2 MousePostionOnTypeSwith { get; set; }

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    private static InquiryGameView? View => Manager.UnderwayInquiryView;

    private SpriteRenderer Picture => field ??= Object.Need<SpriteRenderer>();

    private float Radius => field != 0 ? field : field = Picture.Bounds.Width / 2;

    public void RecoverLastStatus(bool isRecoverByPos)
    {
        var isMoved = isRecoverByPos && Vector2.Distance(Mouse.Position, MousePostionOnTypeSwith) > PointerMoved;
        Status = isMoved || LastCursorStatus == CursorStatus.Original ? CursorStatus.Inquiry : LastCursorStatus;
    }

    protected override void OnCreate() => Enter(Status);

    protected override void OnListen() => Listen<InquiryPattern>(OnInquiryPatternSwitched, SwitchPattern);

    protected override void OnActivate()
    {
        base.OnActivate();

        // Keys bring the pointer back to where they have left it, and the lens goes with it.
        (LastMousePosition, IsOnFocus) = (VirtualPointer.IsAt(Mouse.Position) || KeyName.IsForFinger ? Mouse.Position : null, false);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        StopExamining();
        LastInvetigateTrigger = null;
    }

    protected override void OnFrame()
    {
        if (Manager.IsLoseControl || Status is CursorStatus.Hide or CursorStatus.Original)
            return;
        if (Touches.Count > 0 || IsOnFocus)
            FollowFinger();
        else if (Mouse.Position != LastMousePosition)
            MoveTo(Mouse.Position, Vector2.Zero);
    }

    // Once everything has moved: what lies under the lens now is what counts.
    protected override void OnLateFrame()
    {
        if (Manager.IsLoseControl)
            return;
        if (Status is not (CursorStatus.Investigating or CursorStatus.Original) && Manager is { IsOpen: true, IsUIOpened: false })
            Status = View?.CurInputMode == InquiryGameView.InputMode.FittingClew ? CursorStatus.Original : CursorStatus.Inquiry;

        // What has been found must not hide what has not, where their spots overlap, nor what is hardly seen by the lamp what glows there.
        var area = View?.CanInvestigateList.Find(static area => area.CurInquiryResult is { IsAlreadyGetted: false })
            ?? View?.CanInvestigateList.Find(static area => area is { HasTip: true, NeedsLamp: true })
            ?? View?.CanInvestigateList.Find(static area => area.HasTip);
        if (area == LastInvetigateTrigger)
            return;
        if (LastInvetigateTrigger is not null)
            LeaveArea();
        if ((LastInvetigateTrigger = area) is not null)
            InvestigateTask.Routine = Routines.Run(Examine(area!), this);
    }

    private void Enter(CursorStatus status)
    {
        if (status == CursorStatus.Original && LastCursorStatus == CursorStatus.Investigating)
        {
            StopExamining();
            LastCursorStatus = CursorStatus.Inquiry;
        }
        if (status == CursorStatus.Inquiry && View is { } view)
            (view.CurInputMode, view.CurFocusUIWidget) = (InquiryGameView.InputMode.Investigating, null);
        var isLens = status is CursorStatus.Inquiry or CursorStatus.Investigating or CursorStatus.Detective;
        Picture.Color = isLens ? Color.White : Color.Clear;
        MagnifiedView.Object.Active = isLens;
        InvestigatingAnim.Active = status == CursorStatus.Investigating;
    }

    private void SwitchPattern(InquiryPattern pattern)
    {
        var isDetective = pattern == InquiryPattern.Detective;
        Picture.Sprite = isDetective ? DetectiveSprite : NormalSprite;
        (DetectiveCrosshair.Active, NormalCrosshair.Active) = (isDetective, !isDetective);
        MagnifiedView.Reveals = isDetective ? Layers.Mask(nameof(Def.Layer.IgnoreRender)) : default;
    }

    // It lies up and to the left of the finger, which holds it by its handle. Towards the lower and the right edge it comes nearer: the
    // finger can't go on beyond them, and there are clues.
    private void FollowFinger()
    {
        if (Touches.All is not [var finger, ..] || finger.IsOver)
            IsOnFocus = false;
        else if (!IsOnFocus)
            IsOnFocus = Touches.Count == 1 && finger.Phase == TouchPhase.Began && Manager.InquiryArea.Bounds.Contains(GameCamera.ToWorld(finger.Position));
        else if (finger.Position != LastMousePosition)
            MoveTo(finger.Position, HandleAt(GameCamera.ToWorld(finger.Position)));
    }

    private Vector2 HandleAt(Vector2 finger)
    {
        var (length, picture) = (Radius - FingerInset, Manager.InquiryArea.Bounds);
        return new(-Math.Min(length, picture.Max.X - finger.X), Math.Min(length, finger.Y - picture.Min.Y));
    }

    private void MoveTo(Vector2 pointer, Vector2 offset)
    {
        LastMousePosition = pointer;
        var place = GameCamera.ToWorld(pointer) + offset;
        if (TopBound is { Position: var top })
            place.Y = Math.Min(place.Y, top.Y);
        if (BottomBound is { Position: var bottom })
            place.Y = Math.Max(place.Y, bottom.Y);
        if (RightBound is { Position: var right })
            place.X = Math.Min(place.X, right.X);
        if (LeftBound is { Position: var left })
            place.X = Math.Max(place.X, left.X);
        Object.Position = new(place, 0);
    }

    private void LeaveArea()
    {
        StopExamining();
        if (Status == CursorStatus.Investigating)
            Status = CursorStatus.Inquiry;
    }

    private void StopExamining() => InvestigateTask.Stop();

    private IEnumerator Examine(ClewAreaTrigger area)
    {
        if (Status != CursorStatus.Inquiry)
            yield break;
        Status = CursorStatus.Investigating;
        yield return Wait.Seconds(ExamineSeconds);
        Status = CursorStatus.Inquiry;
        area.OnClewAcquire();
    }
}

/// <summary>On a part of the lens that has to find the whole.</summary>
public sealed class InquiryCursorToucher : Component
{
    public InquiryGameCursor? Cursor { get; private set; }

    protected override void OnCreate() => Cursor = Object.GetAbove<InquiryGameCursor>();
}
