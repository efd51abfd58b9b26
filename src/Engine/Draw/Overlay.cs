namespace Engine2D;

/// <summary>Debugging texts over everything else. They last one frame: write them in <c>OnImmediateDraw</c>.</summary>
public static class Overlay
{
    private const float LineStep = 1.3f;

    private static readonly PerWorld<List<(Vector2 At, float Size, string Text)>> written = new(() => []);
    private static readonly PerWorld<TextLayout> layout = new(() => new());

    internal static IEnumerable<string> Texts => written.Value.Select(line => line.Text);

    /// <summary>The place is the text's upper left corner, in reference pixels from the upper left corner of the screen.</summary>
    public static void Text(float x, float y, float size, string text) => written.Value.Add((new(x, Screen.Height - y), size, text));

    public static float LineHeight(float size) => size * LineStep;

    internal static void Gather()
    {
        written.Value.Clear();
        World.Current.Hooks.Run(Hook.ImmediateDraw);
        FrameMonitor.Write();
    }

    internal static void Draw(Painter painter)
    {
        foreach (var (at, size, text) in written.Value)
        {
            var lines = layout.Value;
            lines.Set(text, new TextStyle(Fonts.Default, size), tags: false, letterSpacing: 0);
            lines.Arrange(float.PositiveInfinity, LineStep, alignment: 0);
            var place = Matrix3x2.CreateTranslation(at);
            painter.DrawBox(new Bounds(0, -lines.Height, lines.Width, lines.Height), place, Color.Black with { A = 0.6f });
            lines.Draw(painter, place, Color.White, Blend.Normal);
        }
    }
}
