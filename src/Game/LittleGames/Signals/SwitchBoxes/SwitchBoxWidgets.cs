namespace Duskwharf;

/// <summary>A knob or switch of the box. The focus follows the pointer.</summary>
public abstract class BaseSwitchBoxWidget : BaseLittleGameWidget, IPointerEnter
{
    public required SceneObject FocusIndicator;

    [NotData]
    public bool IsFocused
    {
        set => FocusIndicator.Active = value;
    }

    public void OnPointerEnter(PointerInfo pointer) => GameController?.OnWidgetEnter(this);
}

/// <summary>Each of its stops is worth something of its own.</summary>
public sealed class RotaryKnobNew : BaseSwitchBoxWidget
{
    /// <summary>The stop at the start, and the one that counts for the wanted sum.</summary>
    public int InitLevel, CorrectLevel;

    /// <summary>One for each stop. All correct ones must not add up to more than 60.</summary>
    public List<int> GearValueArray = [];

    public required StopDial Dial;
    public AudioSource? ClickAudio;

    public void InitData() => Dial.Set(InitLevel);

    public int GetCurLevelEQ() => GearValueArray[Dial.Stop];

    public int GetCorrectLevelEQ() => GearValueArray[CorrectLevel];

    public void ChangeLevel()
    {
        Dial.Turn();
        ClickAudio?.Play();
    }
}

[NeedsStates("", "SwitchAir1", "SwitchAir3")]
public sealed class AirSwitchNew : BaseSwitchBoxWidget
{
    /// <summary>It holds, or it springs back.</summary>
    public void TrySwitch(bool holds) => Object.Need<Animator>().PlayFromStart(holds ? "SwitchAir1" : "SwitchAir3");
}
