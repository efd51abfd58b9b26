/*
 * Keeps recent log lines in a queue that does not belong to the component, so they outlast its
 * removal, and draws them while it is shown. Add puts in lines at any time, but entries of
 * Log.Written arrive only while the component is active.
 */
namespace Duskwharf.Quorvane.Utility;

/// <summary>Shows the last lines of the game's log over play, and a frame counter. The console's "WatchLog" brings it.</summary>
public sealed class OnScreenLog : Component
{
    private const int maxLines = 16;
    private const int fontSize = 24;
    private const int CounterInset = 100;

    private static readonly PerWorld<Queue<string>> log = new(() => []);
    private static readonly PerWorld<OnScreenLog?> shown = new();

    private int frameCount;

    public static void Add(string text)
    {
        text = OneLine(text);
        Console.WriteLine("[APP] " + text);
        Keep(text);
    }

    public static void Show(bool isShown)
    {
        // Hiding what is not there ends here too, so the else branch finds a live component.
        if (isShown == Is.Alive(shown.Value))
            return;
        if (isShown)
            (shown.Value = new SceneObject(nameof(OnScreenLog)).Add<OnScreenLog>()).Object.KeepAcrossScenes();
        else
            shown.Value!.Object.Destroy();
    }

    protected override void OnActivate() => Log.Written += Take;

    protected override void OnFrame() => frameCount++;

    protected override void OnImmediateDraw()
    {
        Overlay.Text(0, 0, fontSize, string.Concat(log.Value.Select(line => $" {line}\n")));
        Overlay.Text(Screen.Width - CounterInset, Screen.Height - CounterInset, fontSize, $"{frameCount}");
    }

    /// <summary>
    /// Take is static, so without this a second showing would subscribe it twice and double each
    /// entry.
    /// </summary>
    protected override void OnDeactivate() => Log.Written -= Take;

    private static string OneLine(string text) => text.Replace('\r', ' ').Replace('\n', ' ');

    private static void Take(LogEntry entry) => Keep(OneLine(entry.Text));

    private static void Keep(string line)
    {
        log.Value.Enqueue(line);
        // Each call adds one line, so dropping one holds the limit.
        if (log.Value.Count > maxLines)
            log.Value.Dequeue();
    }
}
