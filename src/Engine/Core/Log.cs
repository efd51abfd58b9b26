/*
 * Turns each call into an entry and routes it. With no reachable world it goes to standard error,
 * in the current world it is published at once, and otherwise the world's mailbox publishes it
 * later. Publishing stamps the time, records the entry with the host and then raises it to the
 * subscribers, which are kept per world.
 */
using System.Diagnostics;

namespace Engine2D;

/// <summary>The one log. Workers may write to it too; their entries arrive at the start of the next frame.</summary>
public static class Log
{
    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>Raised on the main thread. What a subscriber logs itself is not raised again.</summary>
    public static event Action<LogEntry> Written
    {
        // Builds a new array, so a subscriber may come or go while Publish walks the old one.
        add => state.Value.Subscribers = [.. state.Value.Subscribers, value];
        remove => state.Value.Subscribers = [.. state.Value.Subscribers.Where(subscriber => subscriber != value)];
    }

    public static void Info(string text, object? about = null) => Write(LogKind.Line, text, "", about);

    public static void Warning(string text, object? about = null) => Write(LogKind.Warning, text, "", about);

    public static void Error(string text, object? about = null) => Write(LogKind.Error, text, Caller(), about);

    public static void Assert(string text, object? about = null) => Write(LogKind.Assertion, text, Caller(), about);

    public static void Exception(string text, object? about = null) => Write(LogKind.Exception, text, Caller(), about);

    public static void Exception(Exception exception, object? about = null) =>
        Write(LogKind.Exception, $"{exception.GetType().Name}: {exception.Message}", exception.ToString(), about);

    /// <summary>For mistakes that code would repeat in every frame.</summary>
    public static void WarnOnce(string text, object? about = null)
    {
        // Only the text counts: the same words about another object are dropped.
        if (state.Value.Warned.Add(text))
            Warning(text, about);
    }

    private static string Caller() => new StackTrace(skipFrames: 2).ToString();

    private static void Write(LogKind kind, string text, string trace, object? about)
    {
        // The object becomes text here, on the calling thread; the time stays 0 until Publish.
        var entry = new LogEntry(0, kind, text, trace, about?.ToString() ?? "");
        if (World.Reachable is not { } world)
            Console.Error.WriteLine(entry);
        else if (world.IsCurrent)
            Publish(entry);
        else
            world.Mailbox.Post(() => Publish(entry));
    }

    private static void Publish(LogEntry entry)
    {
        entry = entry with { Time = Clock.RealNow };
        World.Current.Host.Record(entry);

        var log = state.Value;
        // What a subscriber logs is recorded above but stops here, or it could recurse without
        // end.
        if (log.Raising)
            return;
        log.Raising = true;
        // Guard catches what a subscriber throws and logs it, so the others still run and the flag
        // is cleared.
        foreach (var subscriber in log.Subscribers)
            Guard.Run(subscriber, entry);
        log.Raising = false;
    }

    private sealed class State
    {
        public readonly HashSet<string> Warned = [];
        public Action<LogEntry>[] Subscribers = [];
        public bool Raising;
    }
}
