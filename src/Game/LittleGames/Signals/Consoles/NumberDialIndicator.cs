namespace Duskwharf;

/// <summary>A needle with three places: left, up and right. It goes where its shafts say, once they all say the same.</summary>
[NeedsStatesIn(nameof(IndicatorAnimators), "Wrong_Def", "Right")]
public sealed class NumberDialIndicator : Component
{
    public List<PointerMoveShaft> RelatedShaftList = [];

    /// <summary>The marks of the places, the first first.</summary>
    public List<Animator> IndicatorAnimators = [];

    public List<IntensityCorrespondence> IntensityCorrespondenceTable = [];
    public List<IntensityEventInfo> IntensityEventConfig = [];
    public required SceneObject Indicator;

    /// <summary>The place at which it is solved.</summary>
    public int CorrectIntensity;

    /// <summary>For the whole way, however far.</summary>
    public float SingleRotationTime = 0.5f;

    private const float StepAngle = 90, Nowhere = -1;

    private int LastIntensity, Intensity;

    [NotData]
    public RecombinationConsoleGame? GameController { get; set; }

    public bool IsCorrect => CorrectIntensity == Intensity;

    public void OnShaftIntensityUpdate(bool isInitialisation)
    {
        var value = RelatedShaftList[0].Intensity;
        if (!RelatedShaftList.TrueForAll(shaft => shaft.Intensity == value)
            || IntensityCorrespondenceTable.Find(row => row.ShaftIntensity == value) is not { DialIndicaotrIntensity: var place } || place == Intensity)
            return;
        (LastIntensity, Intensity) = (Intensity, place);
        if (LastIntensity != 0)
            IndicatorAnimators[LastIntensity - 1].Play("Wrong_Def");
        if (isInitialisation)
        {
            Indicator.LocalAngle = AngleOf(place);
            OnIndicatorUpdate();
        }
        else
        {
            RunNow(OnIntensityUpdated());
        }
    }

    protected override void OnStartup() => OnShaftIntensityUpdate(isInitialisation: true);

    private static float AngleOf(int place) => place is >= 1 and <= 3 ? StepAngle * (2 - place) : Nowhere;

    private void OnIndicatorUpdate()
    {
        if (IsCorrect)
            IndicatorAnimators[Intensity - 1].Play("Right");
        IntensityEventConfig.Find(row => row.ShaftIntensity == Intensity)?.EventInfo.ForEach(NewEventListener.Push);
    }

    // Place by place, and each arrival reports the last place: a way of two steps pushes its events twice.
    private IEnumerator OnIntensityUpdated()
    {
        GameController?.IsLoseControl = true;
        var (way, seconds) = (Math.Sign(Intensity - LastIntensity), SingleRotationTime / Math.Abs(Intensity - LastIntensity));
        for (var place = LastIntensity; place != Intensity;)
        {
            place += way;
            yield return Tween.Turn(Indicator, AngleOf(place - way) - StepAngle * way, seconds);
            Indicator.LocalAngle = AngleOf(place);
            OnIndicatorUpdate();
        }
        GameController?.OnDialIndicatorUpdated();
    }
}

/// <summary>What the shafts share, and the place on the dial that it stands for.</summary>
public sealed class IntensityCorrespondence
{
    public int ShaftIntensity;
    public int DialIndicaotrIntensity;
}

public sealed class IntensityEventInfo
{
    /// <summary>A place on the dial.</summary>
    public int ShaftIntensity;

    [RefersTo<EventExDefine>] public List<int> EventInfo = [];
}
