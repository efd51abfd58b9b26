namespace Duskwharf;

/// <summary>Keeps one rectangle at the size of another.</summary>
public sealed class UIHeightAdapter : Component
{
    public required Rect AdaptRT, TargetRT;

    protected override void OnCreate() => OnFrame();

    protected override void OnFrame()
    {
        if (AdaptRT.SizeDelta != TargetRT.SizeDelta)
            AdaptRT.SizeDelta = TargetRT.SizeDelta;
    }
}

/// <summary>Keeps its object as high as a text, with room above and below.</summary>
public sealed class TextBackgroundAdapter : Component
{
    public Text? TargetText;
    public float Padding;

    public void DoAdapt()
    {
        if (TargetText?.PreferredHeight + 2 * Padding is { } height && height != Object.Rect.Height)
            Object.Rect.Height = height;
    }

    protected override void OnCreate() => DoAdapt();

    protected override void OnFrame() => DoAdapt();
}
