namespace Duskwharf;

/// <summary>One line of the settings panel: it shows the focus, and names the controls that the keys work on it.</summary>
public sealed class UISettingFocus : Component, IPointerEnter, ISubmit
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

    public void OnPointerEnter(PointerInfo pointer) => OnSubmit();

    /// <summary>Takes the focus. So a line can name its neighbour as what left or right does.</summary>
    public void OnSubmit()
    {
        if (!IsFocus)
            onFocus?.Invoke(this);
    }
}
