namespace Duskwharf;

public static class UIAdapter
{
    /// <summary>Views call this for their root. The screen always has the reference size, so there is nothing to adapt.</summary>
    public static void DoAdapt(SceneObject root, bool needScaleWidth) { }
}

public sealed class PreLoadView : Component
{
    protected override void OnStartup() => UIAdapter.DoAdapt(Object, needScaleWidth: false);
}
