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
[NeedsAValueForEachStop]
public sealed class RotaryKnobNew : BaseSwitchBoxWidget
{
    /// <summary>The stop at the start, and the one that counts for the wanted sum.</summary>
    public int InitLevel, CorrectLevel;

    /// <summary>One for each stop. All correct ones must not add up to more than 60.</summary>
    public List<int> GearValueArray = [];

    public required StopDial Dial;
    public AudioSource? ClickAudio;

    public void InitData() => Dial.Set(InitLevel);

    public int GetCurLevelEQ() => GearValueArray.ElementAtOrDefault(Dial.Stop);

    public int GetCorrectLevelEQ() => GearValueArray.ElementAtOrDefault(CorrectLevel);

    public void ChangeLevel()
    {
        Dial.Turn();
        ClickAudio?.Play();
    }
}

/// <summary>A stop without a value would count as 0, and maybe no setting would be right.</summary>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class NeedsAValueForEachStopAttribute : NeedAttribute
{
    public override IEnumerable<string> WhatIsMissing(SceneObject from)
    {
        var knob = from.Need<RotaryKnobNew>();
        var (stops, values) = (knob.Dial?.Stops ?? 0, knob.GearValueArray.Count);
        if (stops != values)
            yield return $"its dial has {stops} stops, and it has {values} values for them";
        if (Math.Max(knob.InitLevel, knob.CorrectLevel) is var stop && stop >= values)
            yield return $"it has no value for stop {stop}, as they count from 0";
    }
}

[NeedsStates("", "SwitchAir1", "SwitchAir3")]
public sealed class AirSwitchNew : BaseSwitchBoxWidget
{
    /// <summary>It holds, or it springs back.</summary>
    public void TrySwitch(bool holds) => Object.Need<Animator>().PlayFromStart(holds ? "SwitchAir1" : "SwitchAir3");
}
