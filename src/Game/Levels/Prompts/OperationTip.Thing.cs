namespace Duskwharf;

// What it is about: whether that can be used, how much of it is seen, and from where it is in reach.
public sealed partial class OperationTip
{
    public TipSubject Subject;

    /// <inheritdoc cref="IOperationListener.CanBeUsed"/>
    public bool CanBeUsed => !IsOrphan && Owner?.CanBeUsed(this) == true && Object.Parent is { ActiveInScene: true };

    /// <inheritdoc cref="IOperationListener.LeadsHer"/>
    public bool LeadsHer => Owner is { LeadsHer: true };

    /// <summary>What shows its edge while this is shown.</summary>
    [NotData]
    public SceneObject? Framed { get; set; }

    /// <summary>For a thing that is painted on a wall: all of it, where that is more than the area before it.</summary>
    [NotData]
    public Bounds? Painted { get; set; }

    /// <summary>Whatever a click in the level may be for.</summary>
    public static IEnumerable<(OperationTip Tip, Bounds Box)> ThingsInView
    {
        get
        {
            if (LevelManager.Instance.GetNowLevel() is not { } level)
                return [];
            var (fronts, details) = (level.AllBelow<Front>(), level.AllBelow<Detail>());
            return level.AllBelow<OperationTip>(inactiveToo: true).Where(static tip => tip.MyOperationType == OperationType.Research && tip.CanBeUsed)
                .Select(static tip => (Tip: tip, Box: tip.ThingInView))
                .Where(thing => !fronts.Exists(front => front.Hides(thing.Box.Center)) && !details.Exists(detail => detail.Hides(thing.Box.Center)));
        }
    }

    /// <summary>All that is seen of its thing. Where that is painted on a wall, it is what stands in its area below the prompt.</summary>
    public Bounds ThingInView
    {
        get
        {
            const float Rim = 0.1f, WidthOfAThing = 1.2f, HeightOfAThing = 2;
            if (Painted is { } painted)
                return painted;
            var drawn = SpritesOf(Framed) is not [] and var framed ? framed : SpritesOf(Thing);
            if (drawn is [])
            {
                var area = Thing?.Get<Shape>()?.Bounds;
                return Bounds.Around(new(area?.Center.X ?? Object.Position.X, Object.Position.Y - HeightOfAThing / 2), new(area?.Width ?? WidthOfAThing, HeightOfAThing));
            }
            return Around(drawn.FindAll(static sprite => sprite.Material.Shader == Shader.Outline) is not [] and var edged ? edged : drawn).Grown(Rim);

            static List<SpriteRenderer> SpritesOf(SceneObject? thing) =>
                Is.Alive(thing) && thing.ActiveInScene ? thing.AllBelow<SpriteRenderer>(enabledOnly: true).FindAll(static sprite => sprite.Sprite is not null) : [];
        }
    }

    private SceneObject? Thing => (Owner as Component)?.Object;

    /// <summary>There may be several prompts for one thing.</summary>
    public bool IsForTheSameAs(OperationTip other) => (Thing is not null && Thing == other.Thing) || (Framed is not null && Framed == other.Framed);

    /// <summary>Where one has to be for it; of several floors, on the one that is nearest to hers.</summary>
    public Bounds ReachFor(Bounds her)
    {
        var areas = (Thing?.AllBelow<Shape>() ?? []).FindAll(static shape => shape.Area).ConvertAll(static shape => shape.Bounds);
        return areas is [] ? ThingInView : areas.MinBy(area => Math.Max(0, Math.Max(area.Min.Y - her.Max.Y, her.Min.Y - area.Max.Y)));
    }

    /// <summary>The x at which she stands for it.</summary>
    public float PlaceFor(Bounds her)
    {
        var area = ReachFor(her);
        return Math.Clamp(Object.Position.X, area.Min.X, area.Max.X);
    }

    /// <summary>Whoever touches the picture has the thing in reach: the area before it is as wide, unless that is very wide.</summary>
    public void ReachAllOf(SceneObject? picture)
    {
        const float Touch = 0.05f, Farthest = 1.25f;
        var drawn = Is.Alive(picture) ? picture.AllBelow<SpriteRenderer>(inactiveToo: true).FindAll(static sprite => sprite.Sprite is not null) : [];
        if (drawn is [] || Thing?.Get<BoxShape>() is not { Area: true, Bounds: var area } shape)
            return;
        var (seen, x) = (Around(drawn).Grown(Touch), Object.Position.X);
        var (left, right) = (Math.Min(area.Min.X, Math.Max(seen.Min.X, x - Farthest)), Math.Max(area.Max.X, Math.Min(seen.Max.X, x + Farthest)));
        shape.Size = shape.Size with { X = right - left };
        shape.Offset += new Vector2((left + right) / 2 - area.Center.X, 0);
    }

    private static Bounds Around(List<SpriteRenderer> sprites) => sprites.Select(static sprite => sprite.SeenBounds).Aggregate(static (all, one) => all.Union(one));
}
