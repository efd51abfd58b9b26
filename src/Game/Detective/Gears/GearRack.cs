namespace Duskwharf;

/// <summary>
/// A gear. The player drags the movable ones from their homes to the bearings, or clicks one and then the other, and a fitted one
/// knows with which others it meshes. How it turns has a file of its own.
/// </summary>
[NeedsStates("", "Gear_Clockwise")]
public sealed partial class GearRack : Component, IPointerDown
{
    /// <summary>On the small body that the bearings notice.</summary>
    public const string BodyTag = "GearRack";

    /// <summary>What turns.</summary>
    public required SpriteRenderer Icon;

    public SpriteTransition SpriteSwap = new();

    /// <summary>Shown and hidden with the gear.</summary>
    public SceneObject? TipIcon;

    /// <summary>The length of its teeth.</summary>
    public float ClampingLength = 0.0465f;

    // A hand shakes a little when it presses a button; that is no drag yet.
    private const float DragFromPixels = 6, FarthestFromChassis = 3.875f;

    private Vector2 pressedAt;
    private bool _IsOnFocus, isDragged;

    public enum Status
    {
        NotGet,
        Unfocused,
        Focused,
        Selected,
    }

    /// <summary>None for the two fixed gears, which are never picked up.</summary>
    [NotData]
    public GearInfoDefine? ConfigDataDefine { get; set; }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            PressArea.Enabled = value != Status.Selected;
            if (value == Status.Selected)
            {
                Manager.AudioGearSelected.Play();
                CoveredBearings.ForEach(static bearing => bearing.IsBeCovered = false);
            }
            else
            {
                Icon.Sprite = SpriteSwap.NormalSprite;
            }
        }
    }

    /// <summary>The bearing that it sits on. Writing it fits the gear there, or takes it off.</summary>
    [NotData]
    public Bearing? CurPairBearing
    {
        get;
        set
        {
            if (value is not null && value == field)
            {
                GetBackLastRepairBearing();
                return;
            }
            field?.CurFittedGearRack = null;
            if (value is null)
                TakeOff();
            else
                FitOn(value);
            field = value;
            value?.CurFittedGearRack = this;
            UpdateArchiveData();
            Board.AlignTrain();
        }
    }

    /// <summary>The bearing under it while it is dragged, and whether it fits there.</summary>
    public Bearing? CurTouchBearing { get; private set; }

    public bool IsCanFitted { get; private set; }

    /// <summary>Without its teeth.</summary>
    public float Radius => _Radius ??= PressArea.Radius - ClampingLength;

    public List<Bearing> CoveredBearings { get; } = [];

    /// <summary>The partners that the last fit test has found.</summary>
    public List<GearRack> ClampingCacheList { get; } = [];

    /// <summary>The gears that it meshes with. Each link is known to both.</summary>
    public List<GearRack> ClampingList { get; } = [];

    private float? _Radius;

    private CircleShape PressArea => field ??= Object.Need<CircleShape>();

    private static CaseReductionManager Manager => CaseReductionManager.Instance!;

    private static CaseReductionView Board => Manager.UnderwayCaseView!;

    /// <summary>It lies in its place, and the next click says where it goes.</summary>
    [NotData]
    public bool IsChosen
    {
        set => Icon.Sprite = value ? SpriteSwap.CanFitSprite : SpriteSwap.NormalSprite;
    }

    public void Show() => SetShown(true);

    public void Hide() => SetShown(false);

    public void OnPointerDown(PointerInfo pointer)
    {
        // Whoever has just clicked it may pull it at once.
        if (ConfigDataDefine is null || !(Manager.GearDetailView.HasComeByPress || Manager.TakesPress()))
            return;
        (_IsOnFocus, isDragged, pressedAt) = (true, false, BoardPointer.Now.Position);
        Board.CurFocusGearRack = this;
    }

    public void OnBearingSwitch(Bearing bearing, bool fits)
    {
        (CurTouchBearing, IsCanFitted) = (bearing, fits);
        Icon.Sprite = fits ? SpriteSwap.CanFitSprite : SpriteSwap.CanNotFitSprite;
    }

    public void LeaveTouchedBearing()
    {
        (CurTouchBearing, IsCanFitted) = (null, false);
        Icon.Sprite = SpriteSwap.NormalSprite;
    }

    public void UncoverBearings()
    {
        CoveredBearings.ForEach(static bearing => bearing.IsBeCovered = false);
        CoveredBearings.Clear();
    }

    /// <summary>Where a hand would lay it, by a click there.</summary>
    public void PutAt(Vector2 place)
    {
        var bearing = BearingUnder(place);
        if (bearing is null && (CurPairBearing is null || !IsBesideTheWatch(place)))
            return;
        TakeUp();
        RunNow(LetGoAt(bearing?.Object.Position.XY ?? place, mayFit: bearing is not null));
    }

    protected override void OnFrame()
    {
        if (!_IsOnFocus || BoardPointer.Now is not { IsAlone: true } pointer)
            return;
        if ((isDragged || Vector2.Distance(pointer.Position, pressedAt) > DragFromPixels) && Manager.TakesPress())
            Drag(pointer);
        if (pointer.IsOver)
            EndPress(pointer);
    }

    private static bool IsBesideTheWatch(Vector2 place) => Vector2.Distance(place, Manager.Chassis.Position.XY) > FarthestFromChassis;

    private void TakeUp()
    {
        isDragged = true;
        Board.CurFocusGearRack = this;
        CurStatus = Status.Selected;
        CurPairBearing?.CurFittedGearRack = null;
        Board.CurInputMode = CaseReductionView.InputMode.Fitting;
    }

    private void Drag(BoardPointer pointer)
    {
        Board.LetGo();
        TakeUp();

        // A finger would hide what lies under it, and more so with a larger gear.
        var aside = pointer.IsFinger ? new Vector2(-1, 1) * (Radius + 0.2f / Radius) : Vector2.Zero;
        PlaceAt(Manager.ViewCamera.ToWorld(pointer.Position) + aside);
    }

    private void EndPress(BoardPointer pointer)
    {
        _IsOnFocus = false;

        // Whoever looks at the finger, and not at the gear beside it, means the bearing there.
        if (isDragged && pointer.IsFinger && !IsCanFitted && BearingUnder(Manager.ViewCamera.ToWorld(pointer.Position)) is { } meant)
            RunNow(LetGoAt(meant.Object.Position.XY, mayFit: true));
        else
            LetGo();
    }

    private void LetGo()
    {
        Board.CurFocusGearRack = null;

        // The first click of a double one has chosen it, or put it there.
        if (isDragged)
            Drop();
        else if (!Pointers.PressIsSecond && !Manager.GearDetailView.HasComeByPress)
            Board.Choose(this);
        isDragged = false;
    }

    private static Bearing? BearingUnder(Vector2 finger)
    {
        const float HalfOfAFingertip = 0.5f;
        var nearest = Board.Object.AllBelow<Bearing>().MinBy(bearing => Vector2.Distance(bearing.Object.Position.XY, finger));
        return nearest is not null && Vector2.Distance(nearest.Object.Position.XY, finger) < HalfOfAFingertip ? nearest : null;
    }

    // A bearing there has to notice the gear first, and she has to see that it does not fit.
    private IEnumerator LetGoAt(Vector2 place, bool mayFit)
    {
        const float SecondsToNotice = 0.1f, SecondsToSee = 0.4f;
        Board.IsInputDisable = true;
        PlaceAt(place);
        yield return Wait.RealSeconds(SecondsToNotice);
        if (mayFit && !IsCanFitted)
        {
            Icon.Sprite = SpriteSwap.CanNotFitSprite;
            PuzzleSounds.Wrong();
            yield return Wait.RealSeconds(SecondsToSee);
        }
        LetGo();
    }

    private void Drop()
    {
        if (IsBesideTheWatch(Object.Position.XY))
        {
            if (CurPairBearing is null)
                GoHome();
            else
                CurPairBearing = null;
        }
        else if (CurTouchBearing is { } touched && touched != CurPairBearing && IsCanFitted)
        {
            CurPairBearing = touched;
        }
        else if (CurPairBearing is { } own)
        {
            PlaceAt(own.Object.Position.XY);
        }
        else
        {
            GoHome();
        }
        CurPairBearing?.CurFittedGearRack = this;
        (CurTouchBearing, IsCanFitted, CurStatus) = (null, false, Status.Unfocused);
        Board.CurInputMode = CaseReductionView.InputMode.Selecting;
    }

    private void GetBackLastRepairBearing()
    {
        if (CurPairBearing is not { } own)
        {
            GoHome();
            return;
        }
        Manager.AudioGearFitted.Play();
        PlaceAt(own.Object.Position.XY);
        CoveredBearings.ForEach(static bearing => bearing.IsBeCovered = true);
    }

    private void FitOn(Bearing bearing)
    {
        Manager.AudioGearFitted.Play();
        PlaceAt(bearing.Object.Position.XY);
        RecordClampingInfo();
        Board.OnGearRepaired(this);
    }

    private void TakeOff()
    {
        UncoverBearings();
        GoHome();
        Icon.Object.LocalAngle = 0;
        ClearClampingInfo();
        Board.OnGearRevocation(this);
    }

    private void RecordClampingInfo()
    {
        ClearClampingInfo();
        foreach (var partner in ClampingCacheList)
        {
            partner.ClampingList.Add(this);
            ClampingList.Add(partner);
        }
        ClampingCacheList.Clear();
    }

    private void ClearClampingInfo()
    {
        ClampingList.ForEach(partner => partner.ClampingList.Remove(this));
        ClampingList.Clear();
    }

    private void UpdateArchiveData()
    {
        foreach (var record in Board.ArchiveData?.AcquiredList.FindAll(gear => gear.ID == ConfigDataDefine!.ID) ?? [])
            record.FittedBearingIndex = CurPairBearing?.Object.SiblingIndex ?? -1;
    }

    private void SetShown(bool isShown)
    {
        TipIcon?.Active = isShown;
        Object.Active = isShown;
    }

    private void GoHome() => Object.LocalPosition = Vector3.Zero;

    private void PlaceAt(Vector2 place) => Object.Position = Object.Position.WithXY(place);

    public sealed class SpriteTransition
    {
        public Sprite? NormalSprite, SelectedSprite, CanFitSprite, CanNotFitSprite;
    }
}

/// <summary>The one finger on the screen, or else the mouse.</summary>
internal readonly record struct BoardPointer(Vector2 Position, bool IsAlone, bool IsOver, bool IsFinger)
{
    public static BoardPointer Now => Touches.All is [var touch, ..]
        ? new(touch.Position, Touches.Count == 1, touch.IsOver, IsFinger: true)
        : new(Mouse.Position, IsAlone: true, !Mouse.Held(0), IsFinger: false);
}
