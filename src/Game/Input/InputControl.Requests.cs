using System.Runtime.CompilerServices;

namespace Duskwharf;

/// <summary>One reason why the player cannot act. It ends when it is released, or with its owner.</summary>
public sealed class ControlRequest
{
    internal ControlRequest(IMortal? owner, CodePlace place) => (Owner, Place) = (owner, place);

    /// <summary>None for a counted request, which any <see cref="InputControl.PlayerLoseCtrl"/> with false may end.</summary>
    public IMortal? Owner { get; }

    public CodePlace Place { get; }

    /// <summary>Harmless a second time, and after a reset.</summary>
    public void Release() => InputControl.Drop(this);

    public override string ToString() => $"{Owner?.ToString() ?? "counted"}, from {Place}";
}

// The player has control while nobody has asked to take it.
public static partial class InputControl
{
    private static readonly PerWorld<List<ControlRequest>> requests = new(() => []);

    /// <summary>Who holds control now: the first place to look when she will not walk.</summary>
    public static IReadOnlyList<ControlRequest> Requests => requests.Value;

    /// <summary>True while any request is outstanding. Writing it is <see cref="PlayerLoseCtrl"/>.</summary>
    public static bool ForceLoseControl
    {
        get => requests.Value.Count > 0;
        set => PlayerLoseCtrl(value);
    }

    /// <summary>Takes control for as long as an object, component or routine lives. Prefer this to the counted way.</summary>
    public static ControlRequest TakeControl(IMortal owner, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => Add(new(owner, new(file, line)));

    /// <summary>For those who cannot keep a request, like the rows of the story: each true needs its false.</summary>
    public static void PlayerLoseCtrl(bool enable, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        if (enable)
            Add(new(null, new(file, line)));
        else if (requests.Value.FindLast(static request => request.Owner is null) is { } counted)
            Drop(counted);
        else if (!ForceLoseControl)
            EventDispatcher.TriggerEvent(GameEvent.Player.StandBy, true);
    }

    /// <summary>Forgets all requests, and tells nobody.</summary>
    public static void OnLoadGame() => requests.Value.Clear();

    /// <summary>Called once in every frame of play.</summary>
    public static void DropOrphanedRequests()
    {
        while (requests.Value.Find(static request => request.Owner is { Exists: false }) is { } orphan)
            Drop(orphan);
    }

    internal static void Drop(ControlRequest request)
    {
        if (requests.Value.Remove(request) && !ForceLoseControl)
            EventDispatcher.TriggerEvent(GameEvent.Player.StandBy, true);
    }

    private static ControlRequest Add(ControlRequest request)
    {
        requests.Value.Add(request);
        if (requests.Value is [_])
            EventDispatcher.TriggerEvent(GameEvent.Player.StandBy, false);
        return request;
    }
}

/// <summary>While the engine's frame monitor is shown, lists who holds control.</summary>
public sealed class ControlReadout : Component
{
    private const float Size = 20;

    protected override void OnImmediateDraw()
    {
        if (FrameMonitor.Visible)
            Overlay.Text(Screen.Width / 2, Size, Size, InputControl.ForceLoseControl ? "Control is held by\n" + string.Join('\n', InputControl.Requests) : "The player has control");
    }
}
