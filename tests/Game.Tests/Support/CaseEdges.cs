namespace Duskwharf.Tests.Support;

/// <summary>The edges of a puzzle's cases and papers. Words keep off them, whether they stand on the thing or beside it.</summary>
internal static class CaseEdges
{
    private const float LeastRoom = 16;

    /// <summary>How far inside its frame the edge of each is drawn. What lies outside is its shadow.</summary>
    private static readonly Dictionary<string, float> shadows = new()
    {
        ["case_bakelite"] = 48, ["case_brass"] = 48, ["case_steel"] = 48, ["case_teal"] = 48, ["case_wood"] = 48, ["paper_note"] = 24,
    };

    public static IEnumerable<string> Touched(SceneObject board)
    {
        var plates = PlatesOf(board).ToList();
        foreach (var words in board.AllBelow<UILocalizer>().Where(words => words.Object.GetAbove<Mask>() is null).Select(words => words.Object.Need<Text>()).Where(text => text.VisibleCount > 0))
        {
            // The brass plate of a machine may well be screwed onto its edge.
            var plate = words.Object.Parent!.Get<Image>()?.Sprite?.Name;
            if (plate == "name_plate")
                continue;
            var box = plate == "label" ? words.Object.Parent!.Rect.Box : Enumerable.Range(0, words.VisibleCount).Where(place => !char.IsWhiteSpace(words.Content[place])).Select(words.CharBox).Aggregate((all, one) => all.Union(one));
            var toScreen = (plate == "label" ? words.Object.Parent! : words.Object).LocalToWorld;
            foreach (var (thing, edge, toThing) in plates)
            {
                var (there, inside) = (box.Transformed(toScreen * toThing), edge.Grown(-LeastRoom));
                if (there.Overlaps(edge.Grown(LeastRoom)) && !(inside.Contains(there.Min) && inside.Contains(there.Max)))
                    yield return $"{words.Object.Path} touches {thing.Name}: {words.Content}";
            }
        }
    }

    private static IEnumerable<(SceneObject Thing, Bounds Edge, Matrix3x2 ToThing)> PlatesOf(SceneObject board)
    {
        foreach (var image in board.AllBelow<Image>())
        {
            if (image.Sprite is { } sprite && shadows.TryGetValue(sprite.Name, out var shadow) && Matrix3x2.Invert(image.Object.LocalToWorld, out var toThing))
                yield return (image.Object, image.Object.Rect.Box.Grown(-shadow), toThing);
        }
        foreach (var drawn in board.AllBelow<SpriteRenderer>())
        {
            if (LittleGameViewEx.Instance?.Camera2D is { } stage && drawn.Sprite is { } sprite && shadows.TryGetValue(sprite.Name, out var shadow))
                yield return (drawn.Object, new Bounds(stage.ToScreen(drawn.Bounds.Min), stage.ToScreen(drawn.Bounds.Max)).Grown(-shadow), Matrix3x2.Identity);
        }
    }
}
