namespace Duskwharf.LevelEdit;

/// <summary>Where she stands to look at a table. The table is out of sight until then.</summary>
public sealed class TableSpot : PromptTrigger
{
    public required TableRoot Table;
    public OperationTip? MyOperationTip;

    protected override OperationTip? Tip => MyOperationTip;

    protected override void Act()
    {
        PushEvent();
        Table.Enter();
    }

    // At the frame's end, so that everything on it has started up.
    protected override void OnStartup()
    {
        base.OnStartup();
        Routines.Run(PutAway(), this);
    }

    private IEnumerator PutAway()
    {
        yield return Wait.EndOfFrame;
        Table.Exit();
    }
}

/// <summary>Keeps its object in the middle of the view, and at the size at which it was drawn.</summary>
public sealed class CloseUp : Component
{
    /// <summary>Half the height of the view that it was drawn for.</summary>
    public float DrawnFor = 5.4f;

    protected override void OnActivate() => OnLateFrame();

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        Object.Position = camera.Object.Position with { Z = 0 };
        Object.LocalScale = new(camera.ViewHalfHeight / DrawnFor);
    }
}
