/*
 * Turns the hands of a clock puzzle by whole hours, from pointer or key. An arrow passes its click
 * to its HostButton, which starts a turn, while a click on the plate just makes that hand the
 * game's focus. Initialize has to come first: it links the arrows to the hand and gives the hand
 * its game, without which input is refused. The hands share the game's IsLoseControl, so while one
 * turns, the others refuse to turn too. SpriteSetter stands apart and picks a sprite by state.
 */
namespace Duskwharf;

/// <summary>A hand of the clock, with the two arrows that turn it and the plate that names it.</summary>
public sealed class ClockAdjustButton : Component, IPointerClick
{
    public ClockAdjustPointer? UpPointer, DownPointer;

    /// <summary>Shown while it is the one that was turned last.</summary>
    public SceneObject? SelectedTips;

    public required SceneObject RelatedPointer;

    /// <summary>Seconds for an hour.</summary>
    public float SingleRotationTime = 0.4f;

    /// <summary>
    /// Has to be 1 to 12, since Show stores it without wrapping.
    /// </summary>
    public int InitialValue = 1;

    private const int CLOCK_TOTAL_SCALE = 12;
    private const float SINGLE_LEVEL_ROTATE_ANGLE = 30;

    private readonly Slot PointerUpdateTask = new();
    private ClockAdjustGame? GameController;

    /// <summary>
    /// True as well while no game is set, so a hand refuses input before Initialize.
    /// </summary>
    public bool IsLoseControl => GameController is not { IsLoseControl: false };

    /// <summary>1 to 12.</summary>
    public int PointerValue { get; private set; }

    public void Initialize(ClockAdjustGame game)
    {
        GameController = game;
        UpPointer?.HostButton = this;
        DownPointer?.HostButton = this;
        Show(InitialValue);
    }

    /// <summary>Jumps there.</summary>
    public void Show(int hour) => (PointerValue, RelatedPointer.LocalAngle) = (hour, -SINGLE_LEVEL_ROTATE_ANGLE * hour);

    public void ChangePointerValue(bool isIncrease) => TurnBy(isIncrease ? 1 : -1);

    /// <summary>By the shorter way, and without a stop in between.</summary>
    public void TurnTo(int hour) => TurnBy((int)Math.IEEERemainder(hour - PointerValue, CLOCK_TOTAL_SCALE));

    public void OnPointerClick(PointerInfo pointer) => Choose();

    public void Choose()
    {
        if (!IsLoseControl)
            GameController!.CurFocusButton = this;
    }

    /// <summary>
    /// From TurnTo come -6 to 6 hours: from 1 to 11 the difference 10 becomes -2. A request during
    /// a turn is dropped, not queued.
    /// </summary>
    private void TurnBy(int hours)
    {
        if (hours != 0 && !IsLoseControl && !PointerUpdateTask.Running)
            PointerUpdateTask.Routine = RunNow(Turn(hours));
    }

    private IEnumerator Turn(int hours)
    {
        // Set here but not cleared in this class; the game hears of the end of the turn through
        // OnClockUpdated.
        GameController!.IsLoseControl = true;
        GameController.CurFocusButton = this;
        GameController.RotateAudio?.Play();
        // Wraps within 1 to 12: from 12 one hour on gives 24 % 12 + 1 = 1, from 1 one hour back
        // gives 11 % 12 + 1 = 12. The value is new before the hand has arrived.
        PointerValue = (PointerValue + hours + CLOCK_TOTAL_SCALE - 1) % CLOCK_TOTAL_SCALE + 1;
        // The time grows with the root of the hours: four take 0.8 seconds at the default of 0.4,
        // not 1.6.
        yield return RelatedPointer.TurnBy(-SINGLE_LEVEL_ROTATE_ANGLE * hours, SingleRotationTime * MathF.Sqrt(Math.Abs(hours)));
        GameController.OnClockUpdated();
    }
}

/// <summary>An arrow at a hand.</summary>
public sealed class ClockAdjustPointer : Component, IPointerDown, IPointerUp, IPointerClick
{
    public required SpriteRenderer TargetGraphic;
    public Sprite? NormalSprite, PressedSprite;
    public AdjustTyoe PointerType;

    private const float PressSeconds = 0.0725f;

    private readonly Slot pressing = new();

    public enum AdjustTyoe
    {
        Clockwise,
        Anticlockwise,
    }

    [NotData]
    public ClockAdjustButton? HostButton { get; set; }

    /// <summary>A click by a key, which is seen too.</summary>
    public void OnClicked()
    {
        // A second key press during the flash is dropped, so two routines can't fight over the
        // sprite.
        if (HostButton is not { IsLoseControl: false } || pressing.Running)
            return;
        pressing.Routine = RunNow(Press());
        Step();
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (HostButton is { IsLoseControl: false })
            TargetGraphic.Sprite = PressedSprite;
    }

    /// <summary>
    /// Control isn't checked here: if it is lost while the arrow is held, the sprite still has to
    /// come back.
    /// </summary>
    public void OnPointerUp(PointerInfo pointer) => TargetGraphic.Sprite = NormalSprite;

    public void OnPointerClick(PointerInfo pointer) => Step();

    private void Step() => HostButton?.ChangePointerValue(PointerType == AdjustTyoe.Clockwise);

    private IEnumerator Press()
    {
        TargetGraphic.Sprite = PressedSprite;
        yield return Wait.RealSeconds(PressSeconds);
        TargetGraphic.Sprite = NormalSprite;
    }
}

/// <summary>A sprite for each state of a thing.</summary>
public sealed class SpriteSetter : Component
{
    public Sprite? normal, high, press, disable;

    public enum State
    {
        Normal,
        High,
        Press,
        Disable,
    }

    public State CurrentState
    {
        get;
        set
        {
            field = value;
            RefreshState();
        }
    }

    protected override void OnCreate()
    {
        // Has to come before the refresh, which would otherwise put null in place of the sprite
        // that the renderer started with.
        normal ??= Object.Get<SpriteRenderer>()?.Sprite;
        RefreshState();
    }

    private void RefreshState() => Object.Get<SpriteRenderer>()?.Sprite = CurrentState switch
    {
        State.High => high,
        State.Press => press,
        State.Disable => disable,
        _ => normal,
    };
}
