/*
 * Holds the knobs and switches of SwitchBoxGame, which pass pointer events to the game and show
 * what it decides. Init has to run first: it gives each its host and its index into
 * SwitchBoxLoads, and until then the pointer does nothing.
 */
namespace Duskwharf;

/// <summary>A knob or switch. The pointer selects it, and a click uses it.</summary>
public abstract class SwitchBoxGameWidget : Component, IPointerEnter, IPointerClick
{
    /// <summary>Shown while it is selected.</summary>
    public required SceneObject _Cursor;

    private SwitchBoxGame? game;

    public int IndexInWidgetGroup { get; private set; }

    [NotData]
    public bool IsSelected
    {
        set => _Cursor.Active = value;
    }

    public virtual void Init(SwitchBoxGame host, int index) => (game, IndexInWidgetGroup) = (host, index);

    public void OnPointerEnter(PointerInfo pointer) => game?.Select(this);

    public void OnPointerClick(PointerInfo pointer)
    {
        // UseSelected acts on whatever is selected, so this widget has to be selected first.
        game?.Select(this);
        game?.UseSelected();
    }
}

public sealed class RotaryKnob : SwitchBoxGameWidget
{
    public required StopDial Dial;
    public AudioSource? ClickAudio;

    private const float TurnSeconds = 0.335f;

    /// <summary>It is still turning.</summary>
    public bool IsDisableCtrl { get; private set; }

    public override void Init(SwitchBoxGame host, int index)
    {
        base.Init(host, index);
        // Levels count from 1 and stops from 0, so level 2 is stop 1. It has to match the level
        // with which SwitchBoxLoads starts.
        Dial.Set(SwitchBoxLoads.DEFAULT_LEVEL - 1);
    }

    /// <returns>Its level now.</returns>
    public int Turn()
    {
        Dial.Turn();
        ClickAudio?.Play();
        // The new level is returned at once, while this flag holds off further turns for 0.335
        // seconds.
        IsDisableCtrl = true;
        Later(TurnSeconds, () => IsDisableCtrl = false);
        return Dial.Stop + 1;
    }
}

[NeedsStates("", "On", "Off", "SwitchAir1", "SwitchAir2", "SwitchAir3")]
public sealed class AirSwitch : SwitchBoxGameWidget
{
    /// <summary>For a load of one at most, of two, and of more.</summary>
    public List<Sprite> IndicatorSprites = [];

    public required Image _Indicator;

    /// <summary>
    /// With three sprites, loads 0 and 1 give the first, 2 the second, and 3 or more the third. An
    /// empty list makes Math.Clamp throw.
    /// </summary>
    public void ShowLoad(int load) => _Indicator.Sprite = IndicatorSprites[Math.Clamp(load - 1, 0, IndicatorSprites.Count - 1)];

    public void Play(SwitchBoxLoads.Outcome outcome)
    {
        if (outcome != SwitchBoxLoads.Outcome.Nothing)
            Object.Need<Animator>().PlayFromStart($"SwitchAir{(int)outcome}");
    }
}
