namespace Engine2D;

public enum PressFate
{
    Arrives,

    /// <summary>It is kept until presses arrive again.</summary>
    Waits,

    Refused,

    /// <summary>It arrives, but for somebody else: what was kept is forgotten.</summary>
    Elsewhere,
}

/// <summary>Somebody who cannot take every press at once.</summary>
public interface IPressTaker
{
    /// <summary>Asked once at the start of each frame.</summary>
    PressFate Fate { get; }

    /// <summary>It is in use, whatever lies over it. A double click counts once there.</summary>
    bool IsInUse { get; }

    /// <param name="isCancel">It was the button "Cancel" of data/Input.</param>
    /// <param name="isClick">It was the left button of the mouse.</param>
    void OnRefused(bool isCancel, bool isClick);
}

/// <summary>Presses of keys, pads and mouse that had to wait. They arrive one by one, and each finds the pointer where it was.</summary>
public sealed class Presses
{
    // Whoever is free again looks up a frame later, and a click is answered when its button is up again.
    private const int FramesToLookUp = 2, FramesToAnswer = 3, FramesOfAClick = 2, Most = 4;

    private readonly Queue<(Switch Button, Vector2 Pointer, double Time)> kept = [];
    private IPressTaker? taker;
    private int pause, click;

    // The one that arrives, or did last.
    private (Switch Button, Vector2 Pointer, double Time) arriving;

    public static IPressTaker? Taker
    {
        set => Devices.Current.Presses.taker = value;
    }

    /// <summary>Where the mouse was when the press was made that arrives now.</summary>
    internal Vector2? Pointer => click > 0 ? arriving.Pointer : null;

    /// <summary>When the press was made that arrives now.</summary>
    internal double Time => click > 0 ? arriving.Time : Clock.RealNow;

    internal bool TakerIsInUse => Is.Alive(taker) && taker.IsInUse;

    /// <summary>Called before the buttons are shown to the game.</summary>
    internal void Sort(List<Switch> buttons, Vector2 pointer)
    {
        click = Math.Max(0, click - 1);
        var fate = Is.Alive(taker) ? taker.Fate : PressFate.Elsewhere;
        pause = fate is PressFate.Waits or PressFate.Refused ? FramesToLookUp : Math.Max(0, pause - 1);
        if (fate is PressFate.Refused or PressFate.Elsewhere)
            Forget(fate == PressFate.Refused);
        if (fate == PressFate.Elsewhere)
            return;
        foreach (var button in buttons)
        {
            if (!button.IsNewlyPressed)
                continue;
            if (fate == PressFate.Refused || kept.Count == Most)
                Refuse(button);
            else if (pause > 0 || kept.Count > 0)
                Keep(button, pointer);
        }
        if (pause == 0 && kept.TryDequeue(out var next))
        {
            next.Button.Release();
            (pause, click, arriving) = (FramesToAnswer, FramesOfAClick, next);
        }
    }

    private void Keep(Switch button, Vector2 pointer)
    {
        button.Keep();
        kept.Enqueue((button, pointer, Clock.RealNow));
    }

    private void Refuse(Switch button)
    {
        button.Refuse();
        Tell(button);
    }

    private void Forget(bool isTold)
    {
        while (kept.TryDequeue(out var lost))
        {
            lost.Button.Forget();
            if (isTold)
                Tell(lost.Button);
        }
    }

    private void Tell(Switch refused) => taker!.OnRefused(Keys.Binding("Cancel").Plus.Contains(refused), refused == Devices.Current.MouseButtons[0]);
}
