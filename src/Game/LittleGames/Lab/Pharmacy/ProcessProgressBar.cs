namespace Duskwharf;

/// <summary>
/// The challenge of a process: the indicator drifts one way, taps push it the other, and it must stay in the range for some time.
/// It stands beside the utensil that uses it, and is switched off otherwise.
/// </summary>
public sealed class ProcessProgressBar : TimingBar
{
    /// <summary>Marks the range.</summary>
    public required SpriteRenderer CorrectAreaBar;

    /// <summary>Its places, by the order of the utensils.</summary>
    public List<SceneObject> BarPostionList = [];

    // The ends of its frame, and by how much the range is longer than its mark: whoever keeps to the mark is safe.
    private const float EndWidth = 0.1f, Tolerance = 1.2f;

    private float _IndicatorMoveSpeed, _IndicatorQTEPushSpeed;
    private float _CorrectRangeStartX, _CorrectRangeEndX;
    private float _CorrectRangeKeepTime;

    [NotData]
    public PharmaceuticalUtensil? CurHostUtensil { get; set; }

    /// <summary>The player is tapping.</summary>
    [NotData]
    public bool IsInQTEStatus { get; set; }

    /// <summary>Which of its places it takes.</summary>
    [NotData]
    public int PositionIndex
    {
        get;
        set
        {
            field = value;
            Object.Position = BarPostionList[value].Position;
        }
    }

    /// <summary>The process that runs. A new one lays the bar out, so give it its place first.</summary>
    [NotData]
    public ProcessDataDefine? DataDefine
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (value is not null)
                LayOut(value);
        }
    }

    public bool IsInCorrectRange => IndicatorX >= _CorrectRangeStartX && IndicatorX <= _CorrectRangeEndX;

    private float _BarMininumPosX => FoundationBar.Bounds.Min.X + EndWidth;
    private float _BarMaxinumPosX => FoundationBar.Bounds.Max.X - EndWidth;

    protected override void OnFrame()
    {
        if (DataDefine is null)
            return;
        Move(_IndicatorMoveSpeed);
        _CorrectRangeKeepTime = IsInCorrectRange ? _CorrectRangeKeepTime + Clock.Step : 0;
        if (IsInCorrectRange && _CorrectRangeKeepTime >= DataDefine.RequiredKeepTime)
            OnProcessComplete();
        else if (IsInQTEStatus)
            Move(_IndicatorQTEPushSpeed);
    }

    private void LayOut(ProcessDataDefine process)
    {
        var (start, unit) = (_BarMininumPosX, (_BarMaxinumPosX - _BarMininumPosX) / process.ProgressBarTotalLength);
        (_CorrectRangeStartX, _CorrectRangeEndX) = (start + unit * process.CorrectRangeStartX, start + unit * process.CorrectRangeEndX);
        Mark(CorrectAreaBar, _CorrectRangeStartX, _CorrectRangeStartX + (_CorrectRangeEndX - _CorrectRangeStartX) / Tolerance);
        IndicatorX = start;

        var way = process.IndicatorDirection == ProcessDataDefine.IndicatorMoveDirection.LeftToRight ? unit : -unit;
        (_IndicatorMoveSpeed, _IndicatorQTEPushSpeed) = (way * process.IndicatorMoveSpeed, -way * process.QTEPushSpeed);
    }

    private void Move(float speed) => IndicatorX = Math.Clamp(IndicatorX + speed * Clock.Step, _BarMininumPosX, _BarMaxinumPosX);

    private void OnProcessComplete()
    {
        var (utensil, product) = (CurHostUtensil, DataDefine!.GeneratedPropID);
        Object.Active = false;
        (CurHostUtensil, DataDefine) = (null, null);
        utensil?.OnProcessCompleted(product);
    }
}

/// <summary>One process of the bar. Places and speeds are in its units, of which it has <see cref="ProgressBarTotalLength"/>.</summary>
public sealed class ProcessDataDefine : Component
{
    [RefersTo<ItemDefine>] public int GeneratedPropID;
    public float ProgressBarTotalLength = 100;
    public float CorrectRangeStartX, CorrectRangeEndX;

    /// <summary>Of the drift. Taps push against it.</summary>
    public IndicatorMoveDirection IndicatorDirection;

    /// <summary>Seconds, without a break.</summary>
    public float RequiredKeepTime;

    public float IndicatorMoveSpeed, QTEPushSpeed;

    public enum IndicatorMoveDirection
    {
        LeftToRight,
        RightToLeft,
    }
}
