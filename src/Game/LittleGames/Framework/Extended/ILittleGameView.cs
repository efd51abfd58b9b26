namespace Duskwharf;

public enum M_KeyCode
{
    /// <summary>Confirm.</summary>
    A = 1,

    /// <summary>Back.</summary>
    B,
}

public enum M_KeyState
{
    Down = 1,

    /// <summary>Held.</summary>
    Move,
    Up,
}

/// <summary>On the root of a puzzle of the older family: what is shown of it, and played.</summary>
[Needs("Canvas")]
public abstract class ILittleGameView : Component
{
    /// <summary>Hands over the entry as it is now. True when it solves the puzzle.</summary>
    [NotData]
    public Func<List<int>, bool> CallBack_SetPassword { get; set; } = static _ => false;

    [NotData]
    public Action? CallBack_Close { get; set; }

    [NotData]
    public Func<List<int>> CallBack_GetPassPwd { get; set; } = static () => [];

    public abstract void IInit();

    /// <summary>Only for a puzzle that keeps its progress.</summary>
    public abstract void IUpdateView(List<int> curPass);

    public virtual void IShow() => Object.Active = true;

    public virtual void IHide() => Object.Active = false;

    /// <summary>It is solved, and goes after a last look.</summary>
    public abstract void IClose();

    public abstract void IOnKeyClick(M_KeyCode keyCode, M_KeyState state);

    /// <summary>For a button on the screen.</summary>
    public void PressBack() => IOnKeyClick(M_KeyCode.B, M_KeyState.Down);

    /// <summary>For what is seen of it until then. Meanwhile the player may have left it, and opened another one.</summary>
    protected void CloseAfter(float seconds) => Routines.Run(End(seconds), this);

    private IEnumerator End(float seconds)
    {
        yield return Wait.Seconds(seconds);
        yield return PuzzleEnding.Answer(Object, line: 0, () =>
        {
            if (LittleGameManager.Instance.IsCurrent(this))
                LittleGameManager.Instance.CloseCurGame();
        });
    }
}
