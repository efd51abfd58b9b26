namespace Engine2D;

/// <summary>Gives its rectangle the size that the text or the layout on the same object would like.</summary>
public sealed class SizeFitter : LayoutPart
{
    public bool FitWidth
    {
        get;
        set => Change(ref field, value);
    }

    public bool FitHeight
    {
        get;
        set => Change(ref field, value);
    }

    internal override void Apply()
    {
        if (Object.Get<IHasPreferredSize>(enabledOnly: true) is not { } content)
            return;
        if (FitWidth)
            Object.Rect.Width = content.PreferredWidth;
        if (FitHeight)
            Object.Rect.Height = content.PreferredHeight;
    }
}
