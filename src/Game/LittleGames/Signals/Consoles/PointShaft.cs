namespace Duskwharf;

/// <summary>A row of points, of which the one that its value counts to is lit. Past either end it goes on at the other.</summary>
public abstract class PointShaft : Component
{
    public Sprite? NormalIndicatorSprite, HighlightIndicatorSprite;
    public List<Image> IntensityPointList = [];
    public int InitialIntensity;

    [NotData]
    public int Intensity
    {
        get;
        set
        {
            if (value == field)
                return;
            if (field >= 0)
                IntensityPointList[field].Sprite = NormalIndicatorSprite;
            var count = IntensityPointList.Count;
            field = (value % count + count) % count;
            IntensityPointList[field].Sprite = HighlightIndicatorSprite;
        }
    } = -1;

    protected override void OnCreate() => Intensity = InitialIntensity;
}

public sealed class ShaftNumberChangeInfo
{
    public required PointShaft RelatedShaft;
    public int ChangeValue;
}

/// <summary>Moves shafts, each by its own number of points.</summary>
public abstract class ShaftButton : AdjustButton
{
    public List<ShaftNumberChangeInfo> IntensityAdjustConfig = [];

    protected override void OnClicked() => IntensityAdjustConfig.ForEach(effect => effect.RelatedShaft.Intensity += effect.ChangeValue);
}
