namespace Duskwharf.LevelEdit;

/// <summary>Draws prompts over all that the main camera shows. Its object has a camera.</summary>
public sealed class TipCamera : Component
{
    /// <summary>With none, the layer of the prompts.</summary>
    public LayerMask MyCullingMask;

    private Camera MyCamera => field ??= Object.Need<Camera>();

    protected override void OnStartup()
    {
        if (Camera.Main is { } shown && shown != MyCamera)
            MyCamera.CopyFrom(shown);
        (MyCamera.Layers, MyCamera.Clear) = (MyCullingMask == 0 ? Layers.Mask("OperationTip") : MyCullingMask, null);
        MyCamera.Order++;
    }
}
