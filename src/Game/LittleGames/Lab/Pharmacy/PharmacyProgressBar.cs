namespace Duskwharf;

/// <summary>The bar of the earlier bench. Its indicator drifts to the right, at a speed that may change, and taps push it back.</summary>
public sealed class PharmacyProgressBar : TimingBar
{
    public required SpriteRenderer CorrectProgressBar;

    private const int Units = 60;
    private const float CycleSeconds = 4;

    private float _StartPosX, _EndPosX, _CorrectRangeStartX, _CorrectRangeEndX, _BarWidthUnit;
    private float ActualIndicatorMoveSpeed, _CorrectRangeKeepTime, _CurVelocityUpdateTime;
    private PharmacyProcessGamePlay? _CurProcessManager;
    private bool isMoving;

    public float ActualQTEPushSpeed { get; private set; }

    /// <summary>The push of this moment.</summary>
    [NotData]
    public float CurPushSpeed { get; set; }

    public bool IsInCorrectRange => IndicatorX >= _CorrectRangeStartX && IndicatorX <= _CorrectRangeEndX;

    /// <summary>In units of the bar, at that many seconds of a cycle.</summary>
    public static float SpeedAt(float time, PharmacyProgressBarDataDefine process) => process.FormulaType switch
    {
        PharmacyProgressBarDataDefine.VelocityFormula.Formula1 => Math.Min(2 * (time + 3), 10),
        PharmacyProgressBarDataDefine.VelocityFormula.Formula2 => time <= 1 ? 5 : time <= 2 ? 10 : 15,
        _ => process.IndicatorMoveSpeed,
    };

    public void InitOrReset(PharmacyProcessGamePlay process)
    {
        var settings = process.DataDefine;
        if (process != _CurProcessManager)
        {
            _CurProcessManager = process;
            var bar = FoundationBar.Bounds;
            (_StartPosX, _EndPosX, _BarWidthUnit) = (bar.Min.X, bar.Max.X, bar.Size.X / Units);
            (_CorrectRangeStartX, _CorrectRangeEndX) = (_StartPosX + _BarWidthUnit * settings.MinimumValue, _StartPosX + _BarWidthUnit * settings.MaximunValue);
            Mark(CorrectProgressBar, _CorrectRangeStartX, _CorrectRangeEndX);
        }
        (IndicatorX, _CurVelocityUpdateTime) = (_StartPosX, 0);
        (ActualIndicatorMoveSpeed, ActualQTEPushSpeed) = (_BarWidthUnit * settings.IndicatorMoveSpeed, _BarWidthUnit * settings.QTEPushSpeed);
    }

    public void StartIndicatorMove() => isMoving = true;

    public void StopIndicatorMove() => isMoving = false;

    protected override void OnPhysicsStep()
    {
        if (!isMoving || _CurProcessManager is not { IsProcessCompleted: false, GameManager.IsPlaying: true } process)
            return;
        IndicatorX = Math.Min(IndicatorX + ActualIndicatorMoveSpeed * Clock.PhysicsStep, _EndPosX);
        _CorrectRangeKeepTime = IsInCorrectRange ? _CorrectRangeKeepTime + Clock.PhysicsStep : 0;
        if (IsInCorrectRange && _CorrectRangeKeepTime >= process.DataDefine.RequiredKeepTime)
        {
            process.OnProcessCompleted();
            return;
        }

        IndicatorX = Math.Max(IndicatorX - CurPushSpeed * Clock.PhysicsStep, _StartPosX);
        _CurVelocityUpdateTime = _CurVelocityUpdateTime >= CycleSeconds ? 0 : _CurVelocityUpdateTime + Clock.PhysicsStep;
        ActualIndicatorMoveSpeed = _BarWidthUnit * SpeedAt(_CurVelocityUpdateTime, process.DataDefine);
    }

    protected override void OnDeactivate() => StopIndicatorMove();
}

/// <summary>One process of the bar, which is 60 units long.</summary>
public sealed class PharmacyProgressBarDataDefine : Component
{
    /// <summary>The range in which the indicator must stay.</summary>
    public float MinimumValue, MaximunValue;

    /// <summary>Units a second. A formula has speeds of its own, after its first step.</summary>
    public float IndicatorMoveSpeed;

    public float QTEPushSpeed;
    public VelocityFormula FormulaType;

    /// <summary>Seconds, without a break.</summary>
    public float RequiredKeepTime;

    public enum VelocityFormula
    {
        UniformMotion,
        Formula1,
        Formula2,
    }
}
