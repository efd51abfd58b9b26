/*
 * Pools the units of several sources for the console. TryGetPower drains the online sources from
 * the first on, ReturnPowerSource fills them from the last back, and both change only
 * PowerRemainder, whose setter updates the lamps. Initialize has to run before units are taken,
 * since it fills the sources. A press runs TakeAllBack, which resets the whole console after a
 * short moment.
 */
namespace Duskwharf;

/// <summary>Keeps the console's units. Pressed, it takes them all back.</summary>
public sealed class PowerSupplySwitch : ConsoleOperButton
{
    private const float PressedSeconds = 0.08f;

    public Image? BtnSpriteDisplay;
    public Sprite? NormalSprite, FocusSprite, PressSprite;

    /// <summary>Shown while it is selected.</summary>
    public SceneObject? SelectedTip;

    public AudioSource? OnclickAudio;
    public List<ConsolePowerSource> RelatedPowerSourceList = [];

    public enum BtnStatus
    {
        Normal,
        Select,
        Pressed,
    }

    [NotData]
    public BtnStatus Status
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            BtnSpriteDisplay?.Sprite = value switch { BtnStatus.Pressed => PressSprite, BtnStatus.Select => FocusSprite, _ => NormalSprite };
            // Pressed leaves the tip as it is, so it does not flicker during a press.
            if (value != BtnStatus.Pressed)
                SelectedTip?.Active = value == BtnStatus.Select;
        }
    }

    private IEnumerable<ConsolePowerSource> Online => RelatedPowerSourceList.Where(source => source.IsOnline);

    public override void Initialize()
    {
        foreach (var source in RelatedPowerSourceList)
        {
            source.HostSwitch = this;
            source.Initialize();
        }
    }

    /// <summary>Takes the units from the first sources that have any, or none at all when there are too few.</summary>
    public bool TryGetPower(int requiredPowerNum)
    {
        // The sum is checked before anything is taken, so a refusal leaves the sources untouched.
        if (Online.Sum(source => source.PowerRemainder) < requiredPowerNum)
            return false;
        foreach (var source in Online)
        {
            // With 2 and 3 units left and 4 required, the first source gives 2 and the second 2,
            // which leaves 0 and 1.
            var taken = Math.Min(source.PowerRemainder, requiredPowerNum);
            source.PowerRemainder -= taken;
            requiredPowerNum -= taken;
        }
        return true;
    }

    /// <summary>Refills from the last source on.</summary>
    public void ReturnPowerSource(int powerNum)
    {
        foreach (var source in Online.Reverse())
        {
            // No source gets more than it lacks; units beyond the room in all online sources are
            // dropped.
            var given = Math.Min(source.SupplyPowerNum - source.PowerRemainder, powerNum);
            source.PowerRemainder += given;
            powerNum -= given;
        }
    }

    public void ReturnAllPower()
    {
        // AsEnumerable picks the Reverse that yields a reversed sequence; the list's own would
        // turn the list itself around.
        foreach (var source in RelatedPowerSourceList.AsEnumerable().Reverse())
            source.ResetPowerNum();
    }

    public override void OnSelect() => Status = BtnStatus.Select;

    public override void OnUnselect() => Status = BtnStatus.Normal;

    public override void OnClicked() => RunNow(TakeAllBack());

    private IEnumerator TakeAllBack()
    {
        OnclickAudio?.Play();
        // Until this is cleared, OnPressed ignores presses on every button of this console, so no
        // units move before the reset.
        HostConsole!.IsLoseControl = true;
        Status = BtnStatus.Pressed;
        yield return Wait.Seconds(PressedSeconds);
        Status = BtnStatus.Select;
        HostConsole.OnResetButtonClicked();
        HostConsole.IsLoseControl = false;
    }
}
