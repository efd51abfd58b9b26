namespace Duskwharf;

public sealed class GameLoadingProgressBar : Component
{
    public required Image Progress;
    public required Text Percent;

    /// <param name="progress">The bar is full at 1. The text shows its whole part.</param>
    public void SetProgress(float progress) => (Progress.Fill, Percent.Content) = (progress, $"{(int)progress}%");
}
