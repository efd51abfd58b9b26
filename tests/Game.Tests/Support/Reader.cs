using System.Text.RegularExpressions;
using SkiaSharp;

namespace Duskwharf.Tests.Support;

/// <summary>
/// Reads what stands on a screen, in every language, and complains where something that is drawn runs through the words or hides
/// a part of them: a line, a corner, a pin, the edge of their paper, or other words. It looks at the picture itself, so no
/// drawing has to say what it leaves free.
/// </summary>
internal sealed partial class Reader(HeadlessSession game)
{
    // In parts of a letter's box. A rule to write on lies lower, and the tails of letters may cross it.
    private static readonly Bounds aboveItsRule = new(0, 0.16f, 1, 0.66f);

    // What may come how much nearer to the ink than its surroundings, in parts of what sets the ink off, and in how much of a letter's box.
    private const float MostStroke = 0.06f, MostGlow = 0.25f, MostOfALetter = 0.08f;
    private const int StrokeWidth = 3;
    private const float LeastLight = 0.05f, LeastInk = 0.03f;

    private readonly HashSet<(string, string)> read = [];
    private readonly List<string> complaints = [];
    private Dictionary<string, int>? ids;
    private bool hasSeenWords;

    /// <summary>What has been read before is left out, and so is what only counts on.</summary>
    public void Read(SceneObject below)
    {
        var texts = below.AllBelow<Text>(enabledOnly: true).FindAll(text => text.VisibleCount > 0 && text.Color.A > 0 && read.Add((text.Object.Path, Digits.Replace(text.Content, "0"))));
        if (texts is [])
            return;
        var own = LocalizationManager.Instance.CurLanguage;
        ids ??= DataConfigContainer.Tables.LocalizationDefine.GroupBy(static row => LocalizationManager.Instance.GetCurLocal(row.ID)).ToDictionary(static same => same.Key, static same => same.First().ID);
        // Those without a localizer have been written by code, which won't do it again.
        var known = texts.Where(static text => text.Object.Get<UILocalizer>() is null).Select(text => (Text: text, text.Content, Id: ids.GetValueOrDefault(text.Content))).Where(static one => one.Id != 0).ToList();
        foreach (var language in Enum.GetValues<GameLanguage>().Where(language => language != own).Append(own))
        {
            LocalizationManager.Instance.CurLanguage = language;
            known.ForEach(static one => one.Text.Content = LocalizationManager.Instance.GetCurLocal(one.Id));
            game.Run(2, secondsEach: 0);
            complaints.AddRange(FindFaults(texts.FindAll(static text => text.ActiveAndEnabled)).Select(fault => $"{language}: {fault}"));
        }
        known.ForEach(static one => one.Text.Content = one.Content);
    }

    public void HasNoComplaint()
    {
        Assert.True(hasSeenWords);
        Assert.True(complaints is [], string.Join('\n', complaints));
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits { get; }

    [GeneratedRegex("</?(b|i|color|size)[^>]*>")]
    private static partial Regex Tags { get; }

    private IEnumerable<string> FindFaults(List<Text> texts)
    {
        using var written = game.Picture();
        using var drawn = Without(texts);
        var seen = new List<(Text Text, List<Bounds> Letters)>();
        foreach (var text in texts)
        {
            var letters = LettersOf(text).ToList();
            var shown = ShownOn(written, drawn, letters);
            if (shown.Count < letters.Count)
            {
                // Others may have written where it is covered.
                using var rest = Without([text]);
                shown = ShownOn(written, rest, letters);
            }
            if (shown is [])
                continue;
            hasSeenWords = true;
            if (shown.Count < letters.Count)
                yield return $"{text.Object.Path} shows {shown.Count} letters of {letters.Count}: {text.Content}";
            else if (shown.Max(StrokesIn(drawn, shown, text.Color)) is > MostOfALetter and var worst)
                yield return $"{text.Object.Path} has something in {worst:P0} of a letter: {text.Content}";
            if (seen.Find(other => other.Letters.Exists(letter => shown.Exists(own => own.Grown(-1).Overlaps(letter)))).Text is { } below)
                yield return $"{text.Object.Path} runs over \"{below.Content}\": {text.Content}";
            seen.Add((text, shown));
        }
    }

    private SKBitmap Without(List<Text> texts)
    {
        var colors = texts.ConvertAll(static text => text.Color);
        texts.ForEach(static text => text.Color = text.Color with { A = 0 });
        var picture = game.Picture();
        foreach (var (text, color) in texts.Zip(colors))
            text.Color = color;
        return picture;
    }

    /// <summary>On the screen, where no mask cuts them off.</summary>
    private static IEnumerable<Bounds> LettersOf(Text text)
    {
        var (plain, masks) = (Tags.Replace(text.Content, ""), text.Object.AllAbove<Mask>());
        for (var i = 0; i < text.VisibleCount; i++)
        {
            if (i < plain.Length && !char.IsLetterOrDigit(plain[i]))
                continue;
            var box = text.CharBox(i).Part(aboveItsRule).Transformed(text.Object.LocalToWorld);
            if (!masks.TrueForAll(mask => mask.Object.Rect.Bounds.Grown(-1).Intersect(box) == box))
                continue;
            if (!Canvas.IsOnScreen(text.Object) && Hand.Shown is { } camera)
                box = new(camera.ToScreen(box.Min), camera.ToScreen(box.Max));
            if (Screen.Whole.Grown(-StrokeWidth).Intersect(box) == box)
                yield return box;
        }
    }

    private static List<Bounds> ShownOn(SKBitmap written, SKBitmap drawn, List<Bounds> letters) =>
        letters.FindAll(letter => PartOf(letter, at => Math.Abs(LightAt(written, at) - LightAt(drawn, at)) > LeastLight) > LeastInk);

    /// <summary>Gives how much of a letter's box looks like ink without being it. Soft shades don't, nor what is set off to the other side.</summary>
    private static Func<Bounds, float> StrokesIn(SKBitmap drawn, List<Bounds> letters, Color color)
    {
        var grounds = letters.SelectMany(PointsOf).Select(at => LightAt(drawn, at)).Order().ToList();
        var contrast = 0.3f * color.R + 0.59f * color.G + 0.11f * color.B - grounds[grounds.Count / 2];
        return letter => PartOf(letter, at => Math.Max(Stroke(at, (StrokeWidth, 0)), Stroke(at, (0, StrokeWidth))) > (contrast < 0 ? MostStroke : MostGlow));

        float Stroke((int X, int Y) at, (int X, int Y) way) =>
            (LightAt(drawn, at) - (LightAt(drawn, (at.X - way.X, at.Y - way.Y)) + LightAt(drawn, (at.X + way.X, at.Y + way.Y))) / 2) / contrast;
    }

    private static float PartOf(Bounds letter, Func<(int X, int Y), bool> isSo) => PointsOf(letter).Average(at => isSo(at) ? 1f : 0);

    private static IEnumerable<(int X, int Y)> PointsOf(Bounds letter) =>
        from y in Enumerable.Range((int)letter.Min.Y, Math.Max(1, (int)letter.Height))
        from x in Enumerable.Range((int)letter.Min.X, Math.Max(1, (int)letter.Width))
        select (x, Screen.Height - 1 - y);

    private static float LightAt(SKBitmap picture, (int X, int Y) at)
    {
        var pixel = picture.GetPixelSpan().Slice((at.Y * picture.Width + at.X) * 4, 4);
        return (0.11f * pixel[0] + 0.59f * pixel[1] + 0.3f * pixel[2]) / byte.MaxValue;
    }
}
