namespace Duskwharf;

/// <summary>
/// Whatever her press brings over the game, or takes away again, is heard. Most screens have a sound of their own for that; this speaks for
/// those that have stayed silent. Talk has its voices.
/// </summary>
public sealed class ScreenSounds : Component
{
    public required AudioClip Opened, Closed;

    // Until a screen has closed, and until one that comes has made its own sound.
    private const float LastsSeconds = 1, WaitSeconds = 0.05f;

    private readonly Slot telling = new();
    private ControlRequest? top;

    protected override void OnFrame()
    {
        var before = top;
        top = InputControl.Top;
        if (top == before)
            return;
        var comes = top is not null && (before is null || top.Number > before.Number);
        if ((comes ? top : before) is { Plan: UIInput or GamePlaySystemInput, Screen: var screen } && Keys.SecondsOfRest < LastsSeconds && !(Is.Alive(screen) && screen.Get<AudioTalk>() is not null))
            telling.Routine = RunNow(Tell(comes ? Opened : Closed));
    }

    private static IEnumerator Tell(AudioClip clip)
    {
        yield return Wait.RealSeconds(WaitSeconds);
        if (Audio.SecondsOfQuiet > Keys.SecondsOfRest)
            UISounds.PlayOutlasting(clip);
    }
}
