using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>A screen of waves and the widgets that tune them. Keys move the focus among these and turn the one that has it.</summary>
[NeedsStates("", "Idle", "Passed")]
public abstract class TuningView : GameComponent
{
    public required TuningGame GameController;

    /// <summary>The glass, with a <see cref="WaveDisplay"/>.</summary>
    public required SpriteRenderer _OscillogramRenderer;

    /// <summary>In the order of the focus.</summary>
    public List<BaseGameWidget> GameWidgets = [];

    /// <summary>One for each wave. It plays "wavEff" whenever its wave changes.</summary>
    public List<Animator> _WaveChangeAnimators = [];

    /// <summary>One for each wave, with the states "W" and "R", for wrong and right. Before that they are dark.</summary>
    public List<Animator> _IndicatorAnimators = [];

    /// <summary>A wave has become right.</summary>
    public AudioSource? _AudioRight;

    private readonly Slot[] _NoiseTasks = [new(), new(), new()];
    private int _CurrentWidgetIndex;

    /// <summary>It takes no input, and nothing shows focus.</summary>
    [NotData]
    public bool IsGameQuiescing
    {
        get;
        set
        {
            field = value;
            GameWidgets[_CurrentWidgetIndex].IsOnFocus = !value;
        }
    } = true;

    public bool HasControl => !IsGameQuiescing && !GameController.IsLoseControl;

    protected abstract WaveScreen Waves { get; }

    /// <summary>With every widget at its first stop, waiting to be let go.</summary>
    public virtual void Display()
    {
        _IndicatorAnimators.ForEach(indicator => indicator.Play("W"));
        for (var i = 0; i < GameWidgets.Count; i++)
            GameWidgets[i].Init(this, i);
        _CurrentWidgetIndex = 0;
    }

    /// <summary>As confirm does.</summary>
    public void TurnFocused()
    {
        if (HasControl)
            GameWidgets[_CurrentWidgetIndex].OnClick();
    }

    /// <param name="way">1 to the right, -1 to the left; it wraps round.</param>
    public void MoveFocusBy(int way)
    {
        if (HasControl)
            MoveFocus(_CurrentWidgetIndex + way);
    }

    public virtual bool CanTurn(int widget) => true;

    protected abstract void OnWidgetClick(int widget, int level);

    protected override void OnListen()
    {
        Listen<int>(OnWidgetFocusChanged, MoveFocus);
        Listen<int>(OnWidgetClicked, level =>
        {
            if (!IsGameQuiescing)
                OnWidgetClick(_CurrentWidgetIndex, level);
        });
    }

    protected override void OnFrame()
    {
        var step = InputControl.ReadStepInUI();
        if (step.X != 0)
            MoveFocusBy(Math.Sign(step.X));
        else if (InputControl.GetAKeyDownInUI())
            TurnFocused();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Array.ForEach(_NoiseTasks, task => task.Stop());
    }

    protected void StartNoise(int wave) => _NoiseTasks[wave].Routine = RunNow(Waves.CalculateNoise(wave));

    /// <summary>Shows that a wave has changed, and whether it is right now.</summary>
    /// <returns>Whether it is.</returns>
    protected bool ShowWave(int wave)
    {
        _WaveChangeAnimators[wave].PlayFromStart("wavEff");
        var indicator = _IndicatorAnimators[wave];
        if (Waves.IsWaveDebugOk(wave))
        {
            Waves.OnWaveDebugOk(wave);
            _NoiseTasks[wave].Stop();
            indicator.Play("R");
            _AudioRight?.Play();
            return true;
        }
        if (indicator.IsIn("R"))
        {
            StartNoise(wave);
            indicator.Play("W");
        }
        return false;
    }

    /// <summary>Everything is tuned.</summary>
    protected void Finish()
    {
        IsGameQuiescing = true;
        GameController.OnTuned();
    }

    private void MoveFocus(int widget)
    {
        if (IsGameQuiescing || widget == _CurrentWidgetIndex)
            return;
        GameWidgets[_CurrentWidgetIndex].IsOnFocus = false;
        _CurrentWidgetIndex = GameWidgets.Wrap(widget);
        GameWidgets[_CurrentWidgetIndex].IsOnFocus = true;
    }
}
