namespace Duskwharf;

/// <summary>Something on a <see cref="NumberAdjustmentConsole"/> that is chosen and used. A plain one closes it.</summary>
public class BaseAjustmentGameWidget : Component, IPointerDown, IPointerClick
{
    /// <summary>Shown while the pointer holds it.</summary>
    public Sprite? PressSprite;

    /// <summary>With none, the image on its own object.</summary>
    public Image? View;

    /// <summary>Shown while it is chosen.</summary>
    public SceneObject? FocusIndicator;

    private Sprite? normalSprite;

    [NotData]
    public NumberAdjustmentConsole? BelongToConsole { get; set; }

    [NotData]
    public bool IsFocused
    {
        set => FocusIndicator?.Active = value;
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (BelongToConsole is not { IsPassed: false } console)
            return;
        View?.Sprite = PressSprite ?? View.Sprite;
        console.OnFocusWidgetUpdate(this);
    }

    public void OnPointerClick(PointerInfo pointer) => BelongToConsole?.OnWidgetClicked(this);

    protected override void OnCreate()
    {
        View ??= Object.Get<Image>();
        normalSprite = View?.Sprite;
    }

    protected override void OnFrame()
    {
        if (Mouse.Up(0) && normalSprite is not null)
            View?.Sprite = normalSprite;
    }
}

/// <summary>A knob of which each stop adds its amount.</summary>
public sealed class AdjustmentRotaryKnob : BaseAjustmentGameWidget
{
    public required StopDial KnobAnimator;
    public AudioSource? ClickAudio;

    /// <summary>The numbers are compared exactly, so it should be one that a float can hold.</summary>
    public float LevelNumValue;

    public float Value => LevelNumValue * KnobAnimator.Stop;

    /// <summary>Puts it there at once.</summary>
    public void Place(int level) => KnobAnimator.Set(level);

    public void Turn()
    {
        KnobAnimator.Turn();
        ClickAudio?.Play();
    }
}

[NeedsStates("", "SwitchAir1", "SwitchAir3")]
public sealed class NumberVerifySwitch : BaseAjustmentGameWidget
{
    public void PlayRightAnim() => Object.Need<Animator>().PlayFromStart("SwitchAir1");

    public void PlayWrongAnim() => Object.Need<Animator>().PlayFromStart("SwitchAir3");
}
