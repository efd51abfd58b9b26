using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>
/// Sees after each frame who has the keys and who leads her, and tells when that has changed, and every two seconds for as long as she is not free.
/// </summary>
internal sealed class KeyWatch : IDisposable
{
    private const int FramesBetween = 120;

    private readonly HeadlessSession game;
    private readonly Action<KeyWatch> tell;
    private int frames;
    private object? holder, leader;
    private string before = "";

    public KeyWatch(HeadlessSession game, Action<KeyWatch> tell)
    {
        (this.game, this.tell) = (game, tell);
        game.Stepped += Look;
    }

    public int Changes { get; private set; }

    public int SecondsSince => frames / 60;

    /// <summary>She has them, and nobody leads her.</summary>
    public bool IsFree => holder is null && leader is null;

    /// <summary>The keys are where they were: she has begun or ended a move, such as a ladder or a crate.</summary>
    public bool IsAMove { get; private set; }

    /// <summary>Who has got them, or leads her.</summary>
    public string Name { get; private set; } = "";

    /// <summary>Who has lost them, and who has got them.</summary>
    public string LastChange => $"{before} > {Name}";

    // What a ladder, a crate or a wheel does with her.
    private static object? Leader => RoleManager.Instance?.GetRole()?.StateMachine.CurrentState is { } state and not OnFootState
        ? state : InputControl.Requests.LastOrDefault(static one => one is { Plan: null, StopsTime: false })?.Owner;

    public void Dispose() => game.Stepped -= Look;

    private void Look()
    {
        frames++;
        var (top, leads) = (InputControl.Requests.LastOrDefault(static one => one.Plan is not null)?.Owner, Leader);
        if (Changes == 0 || top != holder || leads != leader)
        {
            IsAMove = Changes > 0 && top == holder;
            (holder, leader, before, Name) = (top, leads, Name, NameOf(top ?? leads));
            Changes++;
            frames = 0;
        }
        if (frames == 0 || (frames % FramesBetween == 0 && !IsFree))
            tell(this);
    }

    private static string NameOf(object? one) => one?.GetType().Name ?? "Ida";
}
