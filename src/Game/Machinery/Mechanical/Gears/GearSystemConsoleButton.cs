/*
 * Turns pointer events into clicks on the panel of the gear train. A press chooses the button
 * through the console's SelectButtonIndex, which also takes the focus from the one before, and a
 * release on a pressed button runs OnClicked and then the console's OnButtonClicked. Nothing
 * answers while the button is disabled or the console has lost control. The switch adds an on and
 * off look of its own.
 */
namespace Duskwharf;

/// <summary>A button on the panel of the gear train.</summary>
public class GearSystemConsoleButton : PanelButton, IPointerEnter, IPointerDown, IPointerUp
{
    public Function ButtonFunction;
    public Sprite? DisableSprite;

    public enum Function
    {
        GearRotationDirSwitch,
        GearSystemLaunchStop,
        LiftingPlatformControl,
        TranmissionDirSwith,
        Close,
    }

    [NotData]
    public TransmissionConsoleView HostConsole { get; set; } = null!;

    [NotData]
    public bool IsDisable
    {
        get;
        set
        {
            field = value;
            ShowStatus();
        }
    }

    protected bool CanBeUsed => !IsDisable && !HostConsole.IsLoseControl;

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (CanBeUsed)
            Choose();
    }

    public virtual void OnPointerDown(PointerInfo pointer)
    {
        if (!CanBeUsed)
            return;
        Choose();
        // Choosing sets the status to Focus, so Pressed has to come after it.
        ButtonStatus = Status.Pressed;
    }

    public virtual void OnPointerUp(PointerInfo pointer)
    {
        if (!CanBeUsed || ButtonStatus != Status.Pressed)
            return;
        // A switch keeps its old sprite while it is pressed, so the focus must be back before
        // OnClicked flips it.
        ButtonStatus = Status.Focus;
        OnClicked();
        HostConsole.OnButtonClicked(this);
    }

    public virtual void OnClicked()
    {
        if (Object.ActiveInScene)
            Flash();
    }

    protected override void ShowStatus()
    {
        if (IsDisable)
            Show(DisableSprite);
        else
            base.ShowStatus();
    }

    private void Choose()
    {
        // Entering again with the button held down must not turn Pressed into Focus, or the
        // release would no longer count.
        if (ButtonStatus == Status.Normal)
            HostConsole.SelectButtonIndex = HostConsole.ButtonList.IndexOf(this);
    }
}

/// <summary>One that stays where it is put.</summary>
public sealed class GearSystemConsoleSwithButton : GearSystemConsoleButton
{
    public required Image SwitchImage;
    public Sprite? NormalSwitchOnSprite, NormalSwitchOffSprite, FocusSwitchOnSprite, FocusSwitchOffSprite;

    [NotData]
    public bool IsSwithOn
    {
        get;
        set
        {
            field = value;
            ShowStatus();
        }
    }

    /// <summary>
    /// This flips the look only. Where the console then calls ShowTrain, ShowDirections sets it
    /// again from the events, and they have the last word.
    /// </summary>
    public override void OnClicked() => IsSwithOn ^= true;

    protected override void ShowStatus()
    {
        base.ShowStatus();
        SwitchImage.Sprite = (ButtonStatus, IsSwithOn) switch
        {
            (Status.Normal, true) => NormalSwitchOnSprite,
            (Status.Normal, false) => NormalSwitchOffSprite,
            (Status.Focus, true) => FocusSwitchOnSprite ?? NormalSwitchOnSprite,
            (Status.Focus, false) => FocusSwitchOffSprite ?? NormalSwitchOffSprite,
            _ => SwitchImage.Sprite,
        };
    }
}
