namespace Duskwharf;

/// <summary>One line of the settings panel: it shows the focus, and names the controls that the keys work on it.</summary>
public sealed class UISettingFocus : Component, IPointerEnter
{
    public int ControlType;
    public ISubmit? Left, Right, Confirm;

    public event Action<UISettingFocus>? onFocus;

    [NotData]
    public bool IsFocus
    {
        get;
        set => Object.Need("FocusGO").Active = field = value;
    }

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (!IsFocus)
            onFocus?.Invoke(this);
    }
}
