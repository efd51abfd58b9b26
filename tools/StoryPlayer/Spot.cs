namespace Duskwharf.StoryPlay;

/// <summary>Somewhere on a board where a player may point.</summary>
/// <param name="Name">What is seen there.</param>
/// <param name="Taker">What takes the pointer there, if anything does.</param>
/// <param name="Kind">The same for all that are made alike.</param>
/// <param name="Picture">That of which it is the middle.</param>
internal sealed record Spot(string Name, Vector2 Place, string Taker = "", string Kind = "", string Picture = "", Vector2 Size = default)
{
    // No hand hits the very middle, where several things may be as near as each other.
    private static readonly Vector2 aside = new(3, 2);

    private const float Large = 0.5f, Same = 12, FreeStep = 100, Bright = 0.9f;

    /// <summary>What is there lights up under the pointer.</summary>
    public bool IsLit { get; set; }

    /// <summary>It is the middle of something, and no free place.</summary>
    public bool IsThing { get; private init; }

    /// <summary>What is seen there is most of what takes the pointer.</summary>
    public bool IsFace { get; private init; }

    /// <summary>It is drawn dark, as what can't be used now.</summary>
    public bool IsDim { get; private init; }

    /// <summary>It lies in a list, which a pull moves.</summary>
    public bool IsInAList { get; private init; }

    public bool TakesPointer => Taker != "";

    /// <summary>A small key that leads something to one side.</summary>
    public bool IsArrow => IsArrowIn(Picture);

    /// <summary>Another thing that looks the same.</summary>
    public bool IsTwinOf(Spot other) => IsThing && Picture != "" && Picture == other.Picture && Size == other.Size && Name != other.Name;

    /// <summary>Something stands in the same row.</summary>
    public bool IsBeside(string thing) => Name.LastIndexOf('/') is >= 0 and var row && thing.StartsWith(Name[..row], StringComparison.Ordinal) && !thing.StartsWith(Name, StringComparison.Ordinal);

    public override string ToString() => FormattableString.Invariant($"{Name} at {Place.X:0} {Place.Y:0}");

    public static bool IsArrowIn(string picture) => picture.Contains("/arrow") || picture.Contains("/key_arrow");

    /// <summary>The keys of a strip.</summary>
    public static List<Spot> FindKeys(SceneObject board) =>
        VirtualPointer.FindTargets(board).FindAll(static key => IsOnStrip(key.Thing)).ConvertAll(static key => new Spot(key.Thing.Name, key.Place, key.Thing.Path, "key of the strip"));

    /// <summary>The middle of whatever is seen or takes the pointer, and free places between.</summary>
    public static List<Spot> FindAll(HeadlessSession game, Eye eye)
    {
        var (pictures, spots) = (eye.Pictures().FindAll(static one => one.Place.Width < Screen.Width * Large), new List<Spot>());
        var targets = VirtualPointer.FindTargets(eye.Board).FindAll(target => eye.IsPart(target.Thing));
        foreach (var place in pictures.Select(static one => one.Place.Center).Concat(targets.Select(static one => one.Place)))
            Add(place + aside, isThing: true);
        if (spots is [])
            return spots;
        var field = spots.Select(static spot => Bounds.Around(spot.Place, new Vector2(FreeStep))).Aggregate(static (all, one) => all.Union(one));
        for (var y = field.Min.Y + FreeStep / 2; y < field.Max.Y; y += FreeStep)
        {
            for (var x = field.Min.X + FreeStep / 2; x < field.Max.X; x += FreeStep)
            {
                if (!spots.Exists(spot => Vector2.Distance(spot.Place, new(x, y)) < FreeStep / 2))
                    Add(new(x, y), isThing: false);
            }
        }
        return spots;

        void Add(Vector2 place, bool isThing)
        {
            var under = game.Under(place);
            if (!Screen.Whole.Contains(place) || (under is not null && IsOnStrip(under)) || spots.Exists(spot => Vector2.Distance(spot.Place, place) < Same))
                return;
            var (top, picture, box) = pictures.FindLast(one => one.Place.Contains(place) && (one.Thing.Get<Image>() is not { } image || image.Covers(place)));
            var taker = targets.Find(target => Vector2.Distance(target.Place, place) < Same || (under is not null && (under == target.Thing || under.IsBelow(target.Thing))))?.Thing;
            spots.Add(new(top is null ? "a free place" : eye.NameOf(top), place, taker?.Path ?? "", taker is null ? picture?.Path ?? "" : KindOf(taker), picture is not null && Vector2.Distance(box.Center, place) < Same ? picture.Path : "", box.Size)
            {
                IsThing = isThing,
                IsFace = taker is not null && SizeOf(taker) / 2 is var half && box.Width > half.X && box.Height > half.Y,
                IsDim = picture?.Path.EndsWith("_disabled", StringComparison.Ordinal) == true
                    || (top?.Get<Graphic>() is { } graphic && graphic.Color * graphic.Tint is var color && Math.Min(Math.Max(color.R, Math.Max(color.G, color.B)), color.A) < Bright),
                IsInAList = taker?.GetAbove<ScrollView>() is not null,
            });
        }
    }

    private static Vector2 SizeOf(SceneObject taker) =>
        taker.Get<Shape>() is { } shape && Tests.Support.Hand.Shown is { } camera ? camera.ToScreen(shape.Bounds.Max) - camera.ToScreen(shape.Bounds.Min) : taker.Get<Rect>()?.Bounds.Size ?? Vector2.Zero;

    private static string KindOf(SceneObject taker) =>
        (taker.Get<IPointerSpot>() ?? taker.Get<IPointerClick>() ?? taker.Get<IPointerDown>() ?? taker.Get<IPointerEnter>() ?? (object)taker).GetType().Name;

    private static bool IsOnStrip(SceneObject thing) => thing.Name == "Strip" || (thing.Parent is { } above && IsOnStrip(above));
}
