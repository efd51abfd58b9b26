using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>Sees after each frame who has the keys, and tells when they have changed hands, and every two seconds for as long as she is not free.</summary>
internal sealed class KeyWatch : IDisposable
{
    private const int FramesBetween = 120;

    private readonly HeadlessSession game;
    private readonly Action<KeyWatch> tell;
    private int frames;
    private object? holder;
    private string name = "", before = "";

    public KeyWatch(HeadlessSession game, Action<KeyWatch> tell)
    {
        (this.game, this.tell) = (game, tell);
        game.Stepped += Look;
    }

    public int Changes { get; private set; }

    public int SecondsSince => frames / 60;

    /// <summary>Somebody other than Ida has them.</summary>
    public bool IsSomethingOpen => holder is not null;

    /// <summary>Who has lost them, and who has got them.</summary>
    public string LastChange => $"{before} > {name}";

    public void Dispose() => game.Stepped -= Look;

    private void Look()
    {
        frames++;
        var top = InputControl.Requests.LastOrDefault(static one => one.Plan is not null)?.Owner;
        if (Changes == 0 || top != holder)
        {
            (holder, before, name) = (top, name, top?.GetType().Name ?? "Ida");
            Changes++;
            frames = 0;
        }
        if (frames == 0 || (frames % FramesBetween == 0 && !IsFree))
            tell(this);
    }
}
