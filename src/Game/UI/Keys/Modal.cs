namespace Duskwharf;

/// <summary>While its object is active, the views that were opened before it get no keys from their <see cref="KeyNavigator"/>.</summary>
public class Modal : Component
{
    private static readonly PerWorld<List<Modal>> open = new(() => []);
    private static readonly PerWorld<int> changedInFrame = new();

    /// <summary>Not in the frame in which it has come to the top: the key that did that is still down.</summary>
    public bool HasKeys => open.Value is [.., var top] && top == this && changedInFrame.Value != Clock.FrameCount;

    /// <summary>No view has been opened over the one that this object belongs to.</summary>
    public static bool LeavesKeysTo(SceneObject one) =>
        changedInFrame.Value != Clock.FrameCount && (open.Value is not [.., var top] || one == top.Object || one.IsBelow(top.Object));

    /// <summary>Takes the keys back from what has been opened after it.</summary>
    public void Raise()
    {
        if (open.Value.Remove(this))
            open.Value.Add(this);
    }

    protected override void OnActivate()
    {
        open.Value.Add(this);
        changedInFrame.Value = Clock.FrameCount;
    }

    protected override void OnDeactivate()
    {
        open.Value.Remove(this);
        changedInFrame.Value = Clock.FrameCount;
    }
}
