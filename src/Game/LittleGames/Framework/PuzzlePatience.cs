namespace Duskwharf;

/// <summary>
/// What becomes of a press while the open puzzle moves. A move is mostly short, and the press is carried out when it is over. Whatever
/// takes longer is watched: the strip goes dark, and a press is refused. So is one that could not be taken back.
/// </summary>
public sealed class PuzzlePatience(LittleGameViewEx host) : IPressTaker, IMortal
{
    private const float LongestWait = 1.6f;

    private double? movesSince;

    public bool Exists => host.Exists;

    public bool IsInUse => host.Entry is not null;

    /// <summary>It refuses presses now.</summary>
    public bool IsWatching => movesSince is { } start && Clock.RealNow - start > LongestWait;

    public PressFate Fate
    {
        get
        {
            var takesPresses = host is { IsEnding: false, Entry: Component { Object: var game } } && InputControl.IsOnTop(game);
            movesSince = takesPresses && host.Entry!.IsMoving ? movesSince ?? Clock.RealNow : null;
            return !takesPresses ? PressFate.Elsewhere : movesSince is null ? PressFate.Arrives : IsWatching || host.Entry!.IsForGood ? PressFate.Refused : PressFate.Waits;
        }
    }

    /// <summary>The way out stays open, for whoever clicks on it too.</summary>
    public void OnRefused(bool isCancel, bool isClick)
    {
        if (isCancel || (isClick && Pointers.UnderMouse?.Get<WayBack>() is not null))
            LittleGameViewEx.AskToLeave();
        else
            PuzzleSounds.Wrong();
    }
}
