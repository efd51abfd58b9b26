namespace Duskwharf;

public enum StationChooseTransportEnum
{
    Underground = 1,
    Bus = 2,
    Bike = 4,
}

/// <summary>A way between two stations, in both directions.</summary>
[Needs("Icon")]
[NeedsStates("", "TPLineA_B", "TPLineB_A")]
public sealed class StationChooseTransport : Component
{
    public int ID1, ID2;

    /// <summary>Where it bends, from the first station to the second, as seen from the parent of all ways.</summary>
    public List<Vector2> PointList = [];

    public Sprite? HighlightSprite;

    public StationChooseTransportEnum TransportType;

    [NotData]
    public StationChooseStation? Station1 { get; set; }

    [NotData]
    public StationChooseStation? Station2 { get; set; }

    /// <summary>It has been ridden.</summary>
    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Object.Need<Image>("Icon").OverrideSprite = value ? HighlightSprite : null;
            Object.Need<Animator>().Play(value ? "TPLineA_B" : "TPLineB_A");
        }
    }

    /// <summary>None for a station that it does not serve.</summary>
    public StationChooseStation? Other(StationChooseStation station) => station == Station1 ? Station2 : station == Station2 ? Station1 : null;

    /// <summary>Where a ride from a station leads.</summary>
    public List<Vector2> GetPointList(int startID)
    {
        var origin = Object.Parent!.Position.XY;
        List<Vector2> points = [Station1!.Object.Position.XY, .. PointList.Select(point => origin + point * Object.WorldScale), Station2!.Object.Position.XY];
        if (ID2 == startID)
            points.Reverse();
        return points;
    }
}
