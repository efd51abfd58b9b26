/*
 * Turns the state of the console into pictures and text: two lamps pick a sprite for their status,
 * and a label shows the localized name of a button. The power source and the buttons set the
 * lamps, which redraw only on a change, so setting the same status again costs nothing. The label
 * follows the pointer as it enters and leaves a button.
 */
namespace Duskwharf;

/// <summary>A lamp for one unit of power.</summary>
public sealed class ConsolePowerIndicator : Component
{
    public Image? TargetGraphic;
    public Sprite? NoPowerSprite, HavePowerSprite, AssignedPowerSprite;

    public enum Status
    {
        NoPower,
        HavePower,
        AssignedPower,
    }

    [NotData]
    public Status IndicatorStatus
    {
        get;
        set
        {
            // A fresh lamp already counts as NoPower, so setting NoPower first draws nothing and
            // the image keeps the sprite it came with.
            if (field == value)
                return;
            field = value;
            TargetGraphic?.Sprite = value switch { Status.HavePower => HavePowerSprite, Status.AssignedPower => AssignedPowerSprite, _ => NoPowerSprite };
        }
    }
}

/// <summary>Shows whether a source or a consumer is connected, and has power.</summary>
public sealed class ConsoleButtonSignalLight : Component
{
    public Image? TargetGraphic;
    public Sprite? OffLineSprite, PowerDisconnectSprite, PowerSupplySprite;

    public enum ElectricStatus
    {
        OffLine,
        InPowerSupply,
        PowerDisconnect,
    }

    [NotData]
    public ElectricStatus Status
    {
        get;
        set
        {
            // Without an image the new status is not stored either, so Status goes on reading its
            // former value.
            if (field == value || TargetGraphic is null)
                return;
            field = value;
            TargetGraphic.Enabled = value != ElectricStatus.OffLine;
            TargetGraphic.Sprite = value == ElectricStatus.InPowerSupply ? PowerSupplySprite : PowerDisconnectSprite;
        }
    }
}

public sealed class ConsoleOperBtnNameTips : Component
{
    public Text? TargetText;

    /// <summary>0 hides it.</summary>
    public void SetContent(int id)
    {
        Object.Active = id != 0;
        if (id != 0)
            TargetText?.Content = LocalizationManager.Instance.GetCurLocal(id);
    }
}
