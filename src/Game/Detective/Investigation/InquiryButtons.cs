/*
 * Controls of the investigation screen. The pointer-driven buttons note a press when the pointer
 * goes down, if InquirySystemManager allows it, and act only when it goes up;
 * InquirySystemUIButton instead polls for input each frame while the lens lies over it. Shared
 * state such as IsLoseControl, IsUIOpened and the view underway is read from the manager's
 * Instance, which must exist before a control is used. InquiryPatternIcon and
 * FinalCombinationButton take turns on screen: InquiryGameView hides the icon when it offers the
 * final button, and pressing that button brings the icon back.
 */
using static Duskwharf.GameEvent.InquiryGameSystem;

namespace Duskwharf;

/// <summary>Switches the lens between its two patterns, by a click or a key.</summary>
public sealed class InquiryPatternIcon : Component, IPointerDown, IPointerExit, IPointerUp
{
    public required Image TargetGraphic;
    public required Sprite NormalSprite, NormalPressedSprite, DetectiveSprite, DetectivePressedSprite;

    /// <summary>Shown in their patterns.</summary>
    public required SceneObject NormalLabel, DetectiveLabel;

    /// <summary>
    /// Written only by Show, so that it cannot disagree with the sprite.
    /// </summary>
    private bool isPressed;

    public InquiryPattern Pattern { get; private set; }

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    /// <summary>
    /// InquiryGameView.Open calls this directly to start on Normal without the switching sound.
    /// Pattern has to be set before Show, which picks the sprite by it; the event then makes the
    /// lens change its own look.
    /// </summary>
    public void OnPatternUpdate(InquiryPattern pattern)
    {
        Pattern = pattern;
        (NormalLabel.Active, DetectiveLabel.Active) = (pattern == InquiryPattern.Normal, pattern == InquiryPattern.Detective);
        Show(pressed: false);
        // Normal is stored as 0 and Detective as 1, so reordering InquiryPattern would change what
        // stored numbers mean. Without an investigation underway nothing is stored.
        Manager.UnderwayInquiryArchive?.CurrentInquiryType = (int)pattern;
        EventDispatcher.TriggerEvent(OnInquiryPatternSwitched, pattern);
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (!Manager.IsLoseControl && !Manager.IsUIOpened && !Pointers.PressIsSecond)
            Show(pressed: true);
    }

    /// <summary>
    /// Sliding off cancels the press: a later release finds isPressed false and does nothing.
    /// </summary>
    public void OnPointerExit(PointerInfo pointer) => Show(pressed: false);

    public void OnPointerUp(PointerInfo pointer)
    {
        // No reset is needed here, since Switch ends up in Show(pressed: false).
        if (isPressed)
            Switch();
    }

    protected override void OnFrame()
    {
        if (Manager.IsPlayable && InputControl.GetQKeyDownInGamePlaySystem())
            Switch();
    }

    private void Switch()
    {
        OnPatternUpdate(Pattern == InquiryPattern.Normal ? InquiryPattern.Detective : InquiryPattern.Normal);
        Manager.AudioOnTypeSwitch?.Play();
    }

    private void Show(bool pressed)
    {
        isPressed = pressed;
        TargetGraphic.Sprite = Pattern == InquiryPattern.Normal
            ? pressed ? NormalPressedSprite : NormalSprite
            : pressed ? DetectivePressedSprite : DetectiveSprite;
    }
}

/// <summary>Puts the fragments of one clue together. It comes up once all of them have been found.</summary>
public sealed class InquiryCompositeButton : InquirySystemWidget, IPointerDown, IPointerUp
{
    public required SceneObject ViewObject;
    public required Image TargetImage;
    public required Text Label;
    public required Sprite PressedSprite;

    private static readonly Color resting = new(0.1529412f, 0.2509804f, 0.2980392f, 1), ready = new(0, 0.8509f, 1, 1);

    /// <summary>
    /// The sprite the image had on creation, kept because focus and press both overwrite it.
    /// </summary>
    private Sprite? normalSprite;
    private bool isPressed;

    [NotData]
    public Action? OnClickAction { get; set; }

    [NotData]
    public override bool IsSelected
    {
        get;
        set
        {
            // Setting the same value again must not replace the pressed sprite.
            if (field == value)
                return;
            field = value;
            TargetImage.Sprite = value ? Manager.ButtonFocusSprite : normalSprite;
        }
    }

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    private static bool CanPress => !Manager.IsLoseControl && !Manager.IsUIOpened;

    public void Show()
    {
        Manager.AudioCombinationBtnShow?.Play();
        ViewObject.Active = true;
        // Makes the button a place the focus can go to. As the newest entry it is also where
        // InquiryGameView.SwitchType puts the focus first.
        Manager.UnderwayInquiryView!.AcquiredInquiryResults.Add(this);
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        // The assignment is intended: it remembers whether this press was allowed, for the release
        // to check.
        if (isPressed = CanPress)
            TargetImage.Sprite = PressedSprite;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        // Asked again, because control may have been lost or a window opened since the press.
        if (!isPressed || !CanPress)
            return;
        isPressed = false;
        TargetImage.Sprite = normalSprite;
        ViewObject.Active = false;
        // Comes last, so the action already finds the button released and hidden.
        OnClickAction?.Invoke();
    }

    protected override void OnCreate() => normalSprite = TargetImage.Sprite;

    protected override void OnFrame()
    {
        var color = CanPress ? ready : resting;
        if (Label.Color != color)
            Label.Color = color;
    }
}

/// <summary>Everything has been found. It ends the investigation.</summary>
public sealed class FinalCombinationButton : Component, IPointerDown, IPointerUp
{
    public required Image TargetGraphic;
    public required Sprite NormalSprite, FocusSprite;

    /// <summary>
    /// Serves as both the look and the memory of a press: OnPointerUp acts only if it is still
    /// true.
    /// </summary>
    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            TargetGraphic.Sprite = value ? FocusSprite : NormalSprite;
        }
    }

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    /// <summary>On a picture that has been passed it only goes away.</summary>
    public void Press()
    {
        (IsSelected, Object.Active, Manager.PatternIcon.Object.Active) = (false, false, true);
        // Does nothing for a passed record. Otherwise the view runs the closing routine as its
        // own, so it does not depend on this button, which is inactive by now.
        Manager.UnderwayInquiryView!.OnInvestigateCompleted();
    }

    public void OnPointerDown(PointerInfo pointer) => IsSelected = !Manager.IsLoseControl && !Manager.IsUIOpened;

    public void OnPointerUp(PointerInfo pointer)
    {
        if (IsSelected)
            Press();
    }

    /// <summary>
    /// A button hidden in mid-press comes back unlit, and a late release does not trigger it.
    /// </summary>
    protected override void OnDeactivate() => IsSelected = false;
}

/// <summary>
/// Opens the tips on release, unless the pointer has left or a window has opened meanwhile. Unlike
/// its neighbours it does not ask for IsLoseControl.
/// </summary>
public sealed class InquirySystemGuideButton : Component, IPointerDown, IPointerExit, IPointerUp
{
    public required Image TargetGraphic;
    public required Sprite NormalSprite, HighlightedSprite;

    private bool isPressed;

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    public void OnPointerDown(PointerInfo pointer) => Show(pressed: !Manager.IsUIOpened);

    public void OnPointerExit(PointerInfo pointer) => Show(pressed: false);

    public void OnPointerUp(PointerInfo pointer)
    {
        if (isPressed && !Manager.IsUIOpened)
            Manager.ShowTipView();
        Show(pressed: false);
    }

    private void Show(bool pressed)
    {
        isPressed = pressed;
        TargetGraphic.Sprite = pressed ? HighlightedSprite : NormalSprite;
    }
}

/// <summary>A button inside a picture, which the lens presses.</summary>
public sealed class InquirySystemUIButton : Component
{
    public required SceneObject EnableIcon, DisabledIcon;

    private bool isFocused, isDown;

    /// <summary>For templates, where code uses <see cref="OnClickAction"/>.</summary>
    public Signal Clicked { get; } = new();

    public enum Status
    {
        UnInit,
        Hide,
        Enable,
        Disabled,
    }

    [NotData]
    public Action? OnClickAction { get; set; }

    [NotData]
    public Status ViewStatus
    {
        get;
        // UnInit, the initial value, and Disabled are only stored; they leave the object and its
        // icons as they are.
        set
        {
            field = value;
            if (value == Status.Hide)
                Object.Active = false;
            else if (value == Status.Enable)
                (DisabledIcon.Active, EnableIcon.Active, Object.Active) = (false, true, true);
        }
    }

    protected override void OnAreaEnter(Contact contact) => (ViewStatus, isFocused) = (Status.Enable, true);

    protected override void OnAreaExit(Contact contact) => isFocused = false;

    protected override void OnFrame()
    {
        // DisabledIcon doubles as the pressed look.
        if (isFocused && ViewStatus == Status.Enable && (InputControl.GetAKeyDownInGamePlaySystem() || Mouse.Down(0)))
            isDown = DisabledIcon.Active = true;
        // Focus is not asked for here, so a press begun under the lens still counts if the lens
        // has moved off before the release.
        if (!isDown || !(InputControl.GetAKeyUpInGamePlaySystem() || Mouse.Up(0)))
            return;
        isDown = DisabledIcon.Active = false;
        OnClickAction?.Invoke();
        Clicked.Raise();
    }
}

/// <summary>Stands for one clue below the progress bar.</summary>
public sealed class InvestigateProgressPoint : Component
{
    public required Sprite NormalSprite, CompletedSprite;

    /// <summary>
    /// InquiryGameView passes whether the point's index is below the number of clues found: with 2
    /// of 5 found, points 0 and 1 get CompletedSprite and 2 to 4 NormalSprite.
    /// </summary>
    public void ShowCompleted(bool isCompleted = true) => Object.Need<Image>().Sprite = isCompleted ? CompletedSprite : NormalSprite;
}
