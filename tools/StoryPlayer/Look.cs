namespace Duskwharf.StoryPlay;

/// <summary>How one thing looks.</summary>
/// <param name="What">Its picture, or its words.</param>
/// <param name="Box">Where on the screen, in whole pixels.</param>
internal readonly record struct Look(string What, Bounds Box, int Angle, Color Color)
{
    private const int MostLetters = 40;

    /// <summary>It isn't seen.</summary>
    public static Look None => new("", default, 0, default);

    public bool IsNone => What == "";

    public Vector2 Place => Box.Center;

    /// <summary>It has marks to which something can be set.</summary>
    public bool IsScale => !What.EndsWith("_seat", StringComparison.Ordinal) && (What.Contains("stops") || What.Contains("scale") || What.Contains("dial") || What.Contains("clock_face"));

    /// <summary>Nobody sees a difference. What glides to its place ends a hair beside it.</summary>
    public bool IsLike(Look other)
    {
        const float Hair = 6;
        return What == other.What && Color == other.Color && Vector2.Distance(Place, other.Place) < Hair && Math.Abs(Angle - other.Angle) < Hair;
    }

    /// <summary>They stand near its rim.</summary>
    public bool HasMarkAt(Vector2 place)
    {
        const float Inmost = 0.3f;
        return IsScale && Box.Contains(place) && Vector2.Distance(Place, place) > Inmost * Box.Width;
    }

    public override string ToString() => IsNone ? "gone" : FormattableString.Invariant($"{Name} at {Place.X:0} {Place.Y:0}{(Angle == 0 ? "" : $", turned {Angle}")}");

    private string Name => What.Contains('/') ? What.Split('/')[^1] : $"\"{(What.Length > MostLetters ? What[..MostLetters] + "…" : What).ReplaceLineEndings(" ")}\"";
}

/// <summary>What has become of one thing.</summary>
internal readonly record struct Change(Look Before, Look Now)
{
    public bool IsNew => Before.IsNone;

    public bool IsGone => Now.IsNone;

    public bool IsMoved => !IsNew && !IsGone && Before.Place != Now.Place;

    public bool IsTurned => !IsNew && Before.Place == Now.Place && Before.Angle != Now.Angle;

    public bool WasAt(Vector2 place) => !IsNew && Before.Box.Contains(place);

    public bool IsAt(Vector2 place) => !IsGone && Now.Box.Contains(place);
}
