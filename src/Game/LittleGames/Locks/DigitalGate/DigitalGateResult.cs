namespace Duskwharf;

/// <summary>The gauge: one mark for the sum that is asked for, and one for that of the keys.</summary>
[Needs("IndicatorTarget", "IndicatorResult")]
[NeedsStates("ResultLight", "DigitalGateRight", "DigitalGateWrong")]
public sealed class DigitalGateResult : Component
{
    public float MaxValue = 100, MaxLength = 300;

    public enum ResultState
    {
        None,
        Success,
        fail,
    }

    [NotData]
    public float TargetValue
    {
        get;
        set => Place("IndicatorTarget", field = value);
    }

    [NotData]
    public float ResultValue
    {
        get;
        set => Place("IndicatorResult", field = value);
    }

    /// <summary>After a wrong sum the light stays as it is.</summary>
    [NotData]
    public ResultState MyResultState
    {
        get;
        set
        {
            field = value;
            if (value != ResultState.fail)
                Object.Need<Animator>("ResultLight").Play(value == ResultState.Success ? "DigitalGateRight" : "DigitalGateWrong");
        }
    }

    private void Place(string indicator, float value) => Object.Need(indicator).LocalPosition = new(MaxLength * value / MaxValue, 0, 0);
}
