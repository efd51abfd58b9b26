using Duskwharf.Tests.Support;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.StoryPlay;

/// <summary>Sees a board and whatever lies over it. Neither the place behind it nor the strip below it, nor what marks where the keys are.</summary>
internal sealed class Eye(HeadlessSession game, SceneObject board)
{
    private const float Backdrop = 0.9f, Coarse = 4;

    // A piece keeps its name, wherever it goes.
    private readonly Dictionary<SceneObject, string> names = [];
    private readonly Dictionary<SceneObject, bool> parts = [];

    public SceneObject Board => board;

    /// <summary>What is said for a moment. Nothing that stands there has changed by that.</summary>
    public string Words => string.Join(' ', Shown<Text>().Where(static text => text.VisibleCount > 0 && IsBelow(text.Object, "Tips", "Lines")).Select(static text => text.Content));

    /// <summary>Where something is marked as chosen, and nothing else tells of it.</summary>
    public string Marked => string.Join(' ', game.Seen().Where(one => Marks.IsMark(one.Sprite) && IsPart(one.Thing)).Select(static one => Round(one.Place).Center));

    public Dictionary<string, Look> See()
    {
        var sight = new Dictionary<string, Look>();
        foreach (var (thing, sprite, place) in Pictures())
            sight[NameOf(thing)] = new(sprite.Path, Round(place), (int)MathF.Round(thing.Angle), thing.Get<Drawable>()!.Color);
        foreach (var text in Shown<Text>().Where(text => text.VisibleCount > 0 && text.Color.A > 0 && IsPart(text.Object)))
            sight[NameOf(text.Object) + " says"] = new(text.Content, Round(Bounds.Around(Tests.Support.Hand.PlaceOf(text.Object), Vector2.Zero)), 0, text.Color);
        return sight;
    }

    /// <summary>From back to front.</summary>
    public List<(SceneObject Thing, Sprite Sprite, Bounds Place)> Pictures() =>
        game.Seen().FindAll(one => one.Place.Width < Screen.Width * Backdrop && IsPart(one.Thing) && !Marks.IsMark(one.Sprite));

    public bool IsPart(SceneObject thing)
    {
        if (!parts.TryGetValue(thing, out var isPart))
        {
            parts.Add(thing, isPart = (thing.IsBelow(board) || Canvas.IsOnScreen(thing)) && thing.Get<PointerMark>() is null
                && !IsBelow(thing, "Backdrop", "CameraRig", "Cursor", "Focus", "Title", "Strip", "SceneName", "Saving", "Tips", "Lines"));
        }
        return isPart;
    }

    public string NameOf(SceneObject thing)
    {
        if (names.TryGetValue(thing, out var known))
            return known;
        var number = thing.Parent?.Children.TakeWhile(one => one != thing).Count(one => one.Name == thing.Name) ?? 0;
        return names[thing] = (thing != board && thing.Parent is { } above && above != board ? NameOf(above) + "/" : "") + thing.Name.Replace("(Clone)", "") + (number > 0 ? $"#{number}" : "");
    }

    private static bool IsBelow(SceneObject thing, params ReadOnlySpan<string> names) => names.Contains(thing.Name) || (thing.Parent is { } above && IsBelow(above, names));

    private static Bounds Round(Bounds place) => Bounds.Around(new(Round(place.Center.X), Round(place.Center.Y)), new(Round(place.Width), Round(place.Height)));

    private static float Round(float pixels) => MathF.Round(pixels / Coarse) * Coarse;
}
