namespace Duskwharf;

/// <summary>
/// A bar whose indicator falls back to the left and is pushed to the right by taps. The zone that counts changes its place
/// and width as time passes.
/// </summary>
public sealed class ObjectsCuttingQTEBar : TimingBar
{
    public required SpriteRenderer CorrectProgressBar;

    /// <summary>In percent of the bar's width a second.</summary>
    public float IndicatorMoveSpeed, QTEPushSpeed;

    /// <summary>One after the other, and then from the first again.</summary>
    public List<BarTargetArea> QTEAreaList = [];

    private readonly Timer _QTETimer = new();
    private int _CurQTEAreaIndex;
    private bool isMoving;

    /// <summary>Its ends are parts of the bar's width.</summary>
    public sealed class BarTargetArea
    {
        public float MinimumValue, MaximunValue;

        /// <summary>Seconds that it stays.</summary>
        public float Duration;
    }

    /// <summary>In units a second.</summary>
    public float ActualQTEPushSpeed => Width * QTEPushSpeed / 100;

    /// <summary>The push of this moment.</summary>
    [NotData]
    public float CurPushSpeed { get; set; }

    [NotData]
    public bool IsGamePaused
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (value)
                _QTETimer.Pause();
            else
                _QTETimer.UnPause();
        }
    }

    public bool IsInCorrectRange => IndicatorX >= XAt(Area.MinimumValue) && IndicatorX <= XAt(Area.MaximunValue);

    private BarTargetArea Area => QTEAreaList[_CurQTEAreaIndex];

    private float Width => FoundationBar.Bounds.Size.X;

    public void Initialize()
    {
        IndicatorX = XAt(0);
        ShowArea();
    }

    public void StartIndicatorMove() => isMoving = true;

    public void StopIndicatorMove() => isMoving = false;

    /// <summary>A single zone never changes.</summary>
    public void StartNextQTEAreaTimer()
    {
        if (QTEAreaList.Count > 1)
            _QTETimer.Startup(Area.Duration);
    }

    protected override void OnFrame()
    {
        if (!isMoving || IsGamePaused)
            return;
        var fallen = Math.Max(IndicatorX - Width * IndicatorMoveSpeed / 100 * Clock.Step, XAt(0));
        IndicatorX = Math.Min(fallen + CurPushSpeed * Clock.Step, XAt(1));
    }

    protected override void OnPhysicsStep()
    {
        if (IsGamePaused || !_QTETimer.TimeOver())
            return;
        _CurQTEAreaIndex = (_CurQTEAreaIndex + 1) % QTEAreaList.Count;
        ShowArea();
        StartNextQTEAreaTimer();
    }

    protected override void OnDeactivate()
    {
        _QTETimer.Disable();
        StopIndicatorMove();
    }

    private float XAt(float part) => FoundationBar.Bounds.Center.X + Width * (part - 0.5f);

    private void ShowArea() => Mark(CorrectProgressBar, XAt(Area.MinimumValue), XAt(Area.MaximunValue));
}
