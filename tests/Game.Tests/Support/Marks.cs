using SkiaSharp;

namespace Duskwharf.Tests.Support;

/// <summary>
/// Looks at a screen as somebody does who wonders what the key will press, and where a button takes a click: there is one mark at most, it
/// lies where the steered pointer is, and whatever can be seen of a button is that button's.
/// </summary>
internal sealed class Marks(HeadlessSession game)
{
    private const int Grid = 5;
    private const float LeastChange = 0.12f, LargestButton = 0.5f, Rim = 0.06f;

    private readonly HashSet<string> complaints = [], tried = [];

    public void HasNoComplaint() => Assert.True(complaints.Count == 0, string.Join('\n', complaints));

    public static bool IsMark(Sprite sprite) => sprite.Path is "ui/button_focus" or "ui/ring" || sprite.Path.StartsWith("puzzles/kit/keys/focus_", StringComparison.Ordinal);

    /// <summary>What looks chosen.</summary>
    public void Look()
    {
        var seen = game.Seen().FindAll(static one => IsMark(one.Sprite));

        // A tab that is open may have the ring as well.
        seen.RemoveAll(one => seen.Exists(other => other.Thing != one.Thing && one.Thing.IsBelow(other.Thing)));

        // The pointer's own ring may lie on what it has lit.
        if (seen.Exists(static one => IsPointer(one.Thing)))
            seen.RemoveAll(static one => !IsPointer(one.Thing) && one.Place.Grown(2).Contains(Mouse.Position));
        if (seen.Count > 1)
            complaints.Add($"{seen.Count} marks: {string.Join(", ", seen.Select(static one => one.Thing.Path))}");
    }

    /// <summary>Both, at the screen that has the keys.</summary>
    public void LookAtTop()
    {
        Look();
        if (InputControl.Requests.LastOrDefault(static request => request.Plan is not null)?.Owner is { } owner)
            Click(owner as SceneObject ?? ((Component)owner).Object);
    }

    /// <summary>Tries each button that can be seen, all over.</summary>
    public void Click(SceneObject below)
    {
        var buttons = below.AllBelow<Image>(enabledOnly: true).FindAll(image => image is { PointerTarget: true, Sprite: not null, Color.A: > 0 } && TakerOf(image.Object) is { } taker && taker != below && IsButton(image.Object.Rect.Bounds));
        if (buttons is [] || !tried.Add(string.Join('\n', buttons.Select(static image => image.Object.Path))))
            return;
        using var all = game.Picture();
        var colors = buttons.ConvertAll(static image => image.Color);
        buttons.ForEach(static image => image.Color = image.Color with { A = 0 });
        using var rest = game.Picture();
        foreach (var (image, color) in buttons.Zip(colors))
            image.Color = color;
        foreach (var image in buttons)
        {
            for (var cell = 0; cell < Grid * Grid; cell++)
            {
                var place = image.Object.ToWorld(image.Object.Rect.Box.At(new Vector2(cell % Grid, cell / Grid) / (Grid - 1) * (1 - 2 * Rim) + new Vector2(Rim)));
                if (!Screen.Whole.Grown(-1).Contains(place) || !image.Covers(place) || Change(all, rest, place) < LeastChange)
                    continue;
                if (game.Under(place) is not { } hit || !buttons.Exists(button => button.Covers(place) && TakerOf(button.Object) == TakerOf(hit)))
                    complaints.Add($"{image.Object.Path} is covered by {game.Under(place)?.Path ?? "nothing"}");
            }
        }
    }

    private static bool IsPointer(SceneObject thing) => thing.Get<PointerMark>() is not null || thing.Name == "Cursor";

    private static bool IsButton(Bounds place) => place.Width < Screen.Width * LargestButton && place.Height < Screen.Height * LargestButton;

    private static SceneObject? TakerOf(SceneObject? part) => part is null || part.Get<IPointerClick>(enabledOnly: true) is not null || part.Get<IPointerDown>(enabledOnly: true) is not null || part.Get<IPointerUp>(enabledOnly: true) is not null
        ? part : TakerOf(part.Parent);

    private static float Change(SKBitmap one, SKBitmap other, Vector2 place)
    {
        var (a, b) = (one.GetPixel((int)place.X, Screen.Height - 1 - (int)place.Y), other.GetPixel((int)place.X, Screen.Height - 1 - (int)place.Y));
        return Math.Max(Math.Max(Math.Abs(a.Red - b.Red), Math.Abs(a.Green - b.Green)), Math.Abs(a.Blue - b.Blue)) / (float)byte.MaxValue;
    }
}
