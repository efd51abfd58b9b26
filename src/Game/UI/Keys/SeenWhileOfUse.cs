namespace Duskwharf;

/// <summary>Its object is there only while it is of use to the hand that plays. She may put a finger on the screen at any time, and take the keys again.</summary>
public abstract class SeenWhileOfUse : Component
{
    private readonly Slot waiting = new();

    public abstract bool IsOfUse { get; }

    protected override void OnActivate() => OnFrame();

    protected override void OnFrame()
    {
        if (IsOfUse)
            return;
        Object.Active = false;
        if (waiting.Running)
            return;
        OnSeen(false);
        waiting.Routine = Routines.Run(ComeBack(), this);
    }

    protected virtual void OnSeen(bool isSeen) { }

    // What is switched off looks at nothing any more, but its routine does.
    private IEnumerator ComeBack()
    {
        while (!IsOfUse)
            yield return null;
        OnSeen(true);
        Object.Active = true;
    }
}

/// <summary>It is about a touch screen.</summary>
public sealed class FingerOnly : SeenWhileOfUse
{
    public override bool IsOfUse => VituralInputManager.IsPlayedByFinger;
}

/// <summary>It is about keys, a pad or a mouse.</summary>
public sealed class NotForAFinger : SeenWhileOfUse
{
    public override bool IsOfUse => !KeyName.IsForFinger;
}
