namespace Duskwharf;

/// <summary>A second bus for the host platform's messages. It outlasts the resets of the game.</summary>
public static class Messenger
{
    public const string OnLoginSuccess = "Msg_OnLoginSuccess";
    public const string OnLoginFail = "Msg_OnLoginFail";
    public const string ShowLoginButtons = "Msg_ShowLoginButtons";
    public const string NextChapter = "Msg_NextChapter";
    public const string OpenSharePanel = "Msg_OpenSharePanel";

    /// <summary>With the path of the picture, or with none when it could not be saved.</summary>
    public const string PictureSaved = "Msg_PictureSaved";

    private static readonly PerWorld<EventInternal> router = new(() => new());

    /// <summary>Registers a handler and gives the way to take it back.</summary>
    public static Action Lend(string name, Delegate handler) => router.Value.Lend(name, handler);

    public static bool HasListener(string name) => router.Value.ContainsEvent(name);

    public static void Broadcast(string name) => router.Value.Handlers<Action>(name)?.Invoke();

    public static void Broadcast<T>(string name, T value) => router.Value.Handlers<Action<T>>(name)?.Invoke(value);
}
