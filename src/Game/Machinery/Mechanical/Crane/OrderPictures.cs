namespace Duskwharf;

/// <summary>Shows on another console what a signal line carries.</summary>
public sealed class SignalPicture : Component
{
    public SignalInputLine? Line;

    /// <summary>By the number of the order. With none it shows nothing.</summary>
    public List<Sprite?> Orders = [];

    protected override void OnActivate() => Object.Need<Image>().Show(Orders.ElementAtOrDefault((int)(Line?.OutputOrder ?? DiscOrder.None)));
}

/// <summary>Repeats the mark of a step on another console.</summary>
public sealed class MarkPicture : Component
{
    public required ElectromagneticMarkView Step;

    protected override void OnActivate() => Object.Need<Image>().Show(Step.CurViewMark?.Get<Image>()?.Sprite);
}

internal static class OrderPictures
{
    public static void Show(this Image image, Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite is not null);
}
