namespace Duskwharf.Building;

/// <summary>
/// What stands over the town is painted once, in places/sky/. A window is a hole in the picture of its wall, and shows that. Whoever paints a sky
/// into it paints one weather for all hours, and this finds him by his colours: they run from top to bottom as in one of the skies.
/// </summary>
internal static class CheckSkies
{
    /// <summary>
    /// On the gradients of the skies it names them, but for that of the night, which looks like any dark wall. On others it says that this is no sky
    /// over the town.
    /// </summary>
    private const string Mark = "data-sky", NoneOfTheTown = "own";

    private const float Alike = 0.12f, LeastPart = 0.3f;

    /// <summary>The skies themselves, and what has happened at an hour of its own.</summary>
    private static readonly string[] apart = ["art/places/sky/", "art/films/", "art/prologue/", "art/Album/"];

    public static void Run(IEnumerable<Markup> pictures)
    {
        var gradients = pictures.SelectMany(static picture => picture.AndAllBelow())
            .Where(static element => element.Name == "linearGradient" && (element["x1"] ?? "0") == (element["x2"] ?? "1")).ToList();
        var skies = gradients.FindAll(static gradient => gradient[Mark] is not (null or NoneOfTheTown)).ConvertAll(Colours);
        foreach (var gradient in gradients.Where(gradient => gradient[Mark] is null && !apart.Any(gradient.File.StartsWith) && skies.Exists(sky => RunsLike(sky, Colours(gradient)))))
            gradient.Report("", $"a painted sky shows the same weather at every hour: cut a hole there, and put a places/sky/window behind it. If it is none, or one on a picture, it gets {Mark}=\"{NoneOfTheTown}\"");
    }

    private static List<Vector3> Colours(Markup gradient) => gradient.Children.Exists(static stop => stop.Value("stop-opacity", 1f) < 0.9f) ? []
        : gradient.Children.ConvertAll(static stop => stop.Value("stop-color", Color.Black) is var color ? new Vector3(color.R, color.G, color.B) : default);

    /// <summary>All its colours lie in the sky, one below the other, and they are a good part of it.</summary>
    private static bool RunsLike(List<Vector3> sky, List<Vector3> colours)
    {
        var places = colours.ConvertAll(colour => PlaceIn(sky, colour));
        return places is [{ } top, .., { } bottom] && places.TrueForAll(static place => place is not null)
            && places.Zip(places.Skip(1)).All(static pair => pair.First <= pair.Second + 0.02f) && (bottom - top) / (sky.Count - 1) >= LeastPart;
    }

    /// <summary>Counted in its colours from the top; none if the sky has nothing like it.</summary>
    private static float? PlaceIn(List<Vector3> sky, Vector3 colour)
    {
        var (nearest, place) = (Alike, (float?)null);
        for (var i = 0; i + 1 < sky.Count; i++)
        {
            var step = sky[i + 1] - sky[i];
            var way = Math.Clamp(Vector3.Dot(colour - sky[i], step) / step.LengthSquared(), 0, 1);
            if (Vector3.Distance(colour, sky[i] + step * way) is var off && off < nearest)
                (nearest, place) = (off, i + way);
        }
        return place;
    }
}
