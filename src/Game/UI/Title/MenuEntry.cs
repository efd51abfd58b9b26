namespace Duskwharf;

/// <summary>An entry of a list that pointer, keys and pad choose from. The list says what happens.</summary>
public abstract class MenuEntry<T> : Component
    where T : MenuEntry<T>
{
    public Action<T>? onSelect { get; set; }

    protected LittleGameVirtualButton MyButton => field ??= Object.GetBelow<LittleGameVirtualButton>(inactiveToo: true)
        ?? throw new InvalidOperationException($"{this} has no button.");

    public void Select() => onSelect?.Invoke((T)this);

    public abstract void Click();

    protected override void OnStartup()
    {
        MyButton.onClick += Click;
        MyButton.onFocus += Select;
    }
}

/// <summary>An entry of the title menu.</summary>
public sealed class LoginButton : MenuEntry<LoginButton>
{
    public Action? onClick { get; set; }

    [NotData]
    public bool IsSelect
    {
        get;
        set => MyButton.SetSelected(field = value);
    }

    public override void Click() => onClick?.Invoke();
}

/// <summary>An entry of the language list.</summary>
public sealed class LanguageSelectItem : MenuEntry<LanguageSelectItem>
{
    public GameSettingManager.Language Language;

    public Action<LanguageSelectItem>? onClick { get; set; }

    [NotData]
    public bool IsSelected
    {
        get;
        set => MyButton.SetSelected(field = value);
    }

    public override void Click() => onClick?.Invoke(this);
}
