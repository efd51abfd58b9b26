namespace Duskwharf;

/// <summary>A slot's floating box. The name's plate is as wide as the name, and stands on top of the description.</summary>
public sealed class ItemInfoAdapter : Component
{
    private const float AroundTheName = 8.2f;

    public required Text TextItemName;
    public required Image ImageTextNameBg;
    public Text? TextItemDescription;
    public SceneObject? DescriptionTransform;

    public void Show(ItemDefine item)
    {
        SetName(LocalizationManager.Instance.GetCurLocal(item.Name));
        SetDescription(LocalizationManager.Instance.GetCurLocal(item.Description.FirstOrDefault()));
    }

    public void SetName(string text) => TextItemName.Content = text;

    public void SetDescription(string text) => TextItemDescription?.Content = text;

    protected override void OnActivate()
    {
        ImageTextNameBg.Object.Rect.Width = TextItemName.PreferredWidth + AroundTheName;
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (DescriptionTransform?.LocalPosition.Y + TextItemDescription?.PreferredHeight is { } top)
            ImageTextNameBg.Object.LocalPosition = ImageTextNameBg.Object.LocalPosition with { Y = top };
    }
}

/// <summary>A list whose focus follows the pointer.</summary>
public interface IItemViewRoot
{
    void OnItemEnter(int index);
}

/// <summary>On a child of a slot: tells the list above that the mouse has entered.</summary>
public sealed class ItemMouseListener : Component, IPointerEnter
{
    public void OnPointerEnter(PointerInfo pointer) => Object.GetAbove<IItemViewRoot>()?.OnItemEnter(Object.Parent!.SiblingIndex);
}

/// <summary>On a child of a slot: gives the slot's button its pressed look.</summary>
public sealed class ItemMouseInputListener : Component, IPointerDown, IPointerUp
{
    private UIButton HostButton => field ??= Object.GetAbove<UIButton>()!;

    public void OnPointerDown(PointerInfo pointer) => HostButton.SetClickState = HostButton.IsCanClick;

    public void OnPointerUp(PointerInfo pointer) => HostButton.SetOpenState = HostButton.IsCanClick;
}
