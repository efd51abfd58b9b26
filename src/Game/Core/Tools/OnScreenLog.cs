namespace Duskwharf.Quorvane.Utility;

/// <summary>Shows the last lines added, and a frame counter. Place it in a scene while hunting something.</summary>
public sealed class OnScreenLog : Component
{
    private const int maxLines = 16;
    private const int fontSize = 24;
    private const int CounterInset = 100;

    private static readonly PerWorld<Queue<string>> log = new(() => []);

    private int frameCount;

    public static void Add(string text)
    {
        text = text.Replace('\r', ' ').Replace('\n', ' ');
        Console.WriteLine("[APP] " + text);
        log.Value.Enqueue(text);
        if (log.Value.Count > maxLines)
            log.Value.Dequeue();
    }

    protected override void OnFrame() => frameCount++;

    protected override void OnImmediateDraw()
    {
        Overlay.Text(0, 0, fontSize, string.Concat(log.Value.Select(line => $" {line}\n")));
        Overlay.Text(Screen.Width - CounterInset, Screen.Height - CounterInset, fontSize, $"{frameCount}");
    }
}
