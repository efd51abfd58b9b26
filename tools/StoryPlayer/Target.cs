using Duskwharf.LevelEdit;
using Duskwharf.LevelEdit.Move;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>Something to click on.</summary>
/// <param name="Name">The same for all ways to it.</param>
/// <param name="Place">Where nothing else is seen before it.</param>
/// <param name="Tip">None for a floor.</param>
/// <param name="Floor">Where she is to stand then.</param>
/// <param name="Ledge">If that may move: she is to stand on it.</param>
internal sealed record Target(string Name, Vector2 Place, OperationTip? Tip = null, Vector2 Floor = default, JumpDownArea? Ledge = null)
{
    private const float Margin = 20, SideMargin = 100, Low = 0.15f;

    private static readonly Vector2[] parts = [new(0.5f, 0.5f), new(0.5f, 0.85f), new(0.5f, 0.2f), new(0.2f, 0.5f), new(0.8f, 0.5f)];

    private static SceneObject Level => LevelManager.Instance.GetNowLevel()!;

    public static List<Target> InView()
    {
        var things = OperationTip.ThingsInView.ToList();
        return [.. ThingsInView(things).Concat(DoorsInView(things)).Concat(FloorsInView(things)).Concat(LedgesInView(things)).Where(static target => Screen.Whole.Grown(-Margin).Contains(Camera.Main!.ToScreen(target.Place)))];
    }

    /// <summary>Several may be called the same, but of those none walks.</summary>
    public static string NameOf(OperationTip tip) =>
        FormattableString.Invariant($"\"{VerbOf(tip)}\" at {tip.Object.Parent!.Path.Split("(Clone)/")[^1]}{(tip.Object.GetAbove<PathAnimator>() is null ? $" {tip.Object.Position.X:0}" : "")}");

    /// <summary>Of a place to stand on, and of all that are less than half a step away.</summary>
    public static string NameOf(Vector2 floor) => FormattableString.Invariant($"the floor at {MathF.Round(floor.X * 2) / 2} {MathF.Round(floor.Y * 2) / 2}");

    /// <summary>Crates are all called the same.</summary>
    public static string NameOf(JumpDownArea ledge) => $"the top of {ledge.Object.Path.Split("(Clone)/")[^1]} {Level.AllBelow<JumpDownArea>(inactiveToo: true).IndexOf(ledge)}";

    private static IEnumerable<Target> ThingsInView(List<(OperationTip Tip, Bounds View)> things)
    {
        var done = new List<OperationTip>();
        foreach (var (tip, view) in things.Where(thing => !done.Exists(thing.Tip.IsForTheSameAs)))
        {
            done.Add(tip);
            foreach (var place in parts.Select(view.At).Where(place => !things.Exists(other => LiesBefore(other, view, place) && !other.Tip.IsForTheSameAs(tip))).Take(1))
                yield return new(NameOf(tip), place, tip);
        }
    }

    private static bool LiesBefore((OperationTip Tip, Bounds View) other, Bounds view, Vector2 place) =>
        other.View.Contains(place) && (other.Tip.Subject == TipSubject.Person || other.View.Width * other.View.Height < view.Width * view.Height);

    // Whoever sees a door clicks on it, whatever opens it.
    private static IEnumerable<Target> DoorsInView(List<(OperationTip Tip, Bounds View)> things)
    {
        const float SameFloor = 1;
        foreach (var door in Level.AllBelow<Door>())
        {
            var drawn = door.ReferenceObject?.AllBelow<SpriteRenderer>(enabledOnly: true).FindAll(static sprite => sprite.Sprite is not null) ?? [];
            if (drawn is [])
                continue;
            var place = drawn.Select(static sprite => sprite.SeenBounds).Aggregate(static (all, one) => all.Union(one)).Center;
            if (things.Find(thing => !Surroundings.IsWay(thing.Tip) && Math.Abs(thing.View.Center.Y - place.Y) < SameFloor && thing.Tip.ReachFor(Bounds.Around(place, Vector2.One)) is var reach && place.X > reach.Min.X && place.X < reach.Max.X).Tip is { } opener)
                yield return new(NameOf(opener), place, opener);
        }
    }

    // Right above it, and high on the wall behind.
    private static IEnumerable<Target> FloorsInView(List<(OperationTip Tip, Bounds View)> things)
    {
        const float Edge = 0.2f, Long = 6, HerHeight = 1.2f, HighestWall = 2.2f, EdgeOfTheNext = 0.4f;
        var (camera, ledges, lifts) = (Camera.Main!, Level.AllBelow<JumpDownArea>(), Level.AllBelow<LiftTrigger>());
        var (left, right) = (camera.ToWorld(new(SideMargin, 0)).X, camera.ToWorld(new(Screen.Width - SideMargin, 0)).X);
        foreach (var shape in Level.AllBelow<Shape>().Where(static shape => !shape.Area && Def.Mask.Floor.Has(shape.Object.Layer)))
        {
            var (from, to) = (Math.Max(left, shape.Bounds.Min.X + Edge), Math.Min(right, shape.Bounds.Max.X - Edge));
            if (from > to || shape.Object.GetAbove<JumpDownArea>() is { AreaType: not JumpDownArea.Type.Ground })
                continue;
            foreach (var part in to - from > Long ? (float[])[0.5f, 0.2f, 0.8f] : [0.5f])
            {
                if (Physics.Ray(new(from + (to - from) * part, shape.Bounds.Max.Y + Edge), -Vector2.UnitY, 3, Def.Mask.Floor) is not { } hit || hit.Shape != shape)
                    continue;
                var room = Physics.Ray(hit.Point + new Vector2(0, 0.1f), Vector2.UnitY, HighestWall, Def.Mask.Floor | Def.Mask.Obstacle | Def.Mask.Box)?.Point.Y - hit.Point.Y ?? HighestWall;
                if (room < HerHeight)
                    continue;

                // In the shaft of a lift, a place is on another floor as soon as that has moved.
                foreach (var height in lifts.Exists(lift => Math.Abs(lift.Object.Position.X - hit.Point.X) < 1) ? (float[])[Low] : [Low, room - EdgeOfTheNext])
                {
                    var place = hit.Point + new Vector2(0, height);
                    if (!things.Exists(thing => thing.View.Contains(place)) && !Ida.Reach.Contains(place) && !ledges.Exists(ledge => ledge.Height > hit.Point.Y + Low && ledge.IsBelow(place)))
                        yield return new(NameOf(hit.Point), place, Floor: hit.Point);
                }
            }
        }
    }

    // From an edge: they may be gone before she has come from further away.
    private static IEnumerable<Target> LedgesInView(List<(OperationTip Tip, Bounds View)> things) =>
        from ledge in Level.AllBelow<JumpDownArea>()
        where ledge.AreaType != JumpDownArea.Type.Ground && LevelObjectTipManager.Instance.Shown?.TargetListener is PlatformJumpPoint
        let place = new Vector2((ledge.LeftEdge + ledge.RightEdge) / 2, ledge.Height + Low)
        where !things.Exists(thing => thing.View.Contains(place)) && !Ida.Reach.Contains(place)
        select new Target(NameOf(ledge), place, Ledge: ledge);
}
