namespace Duskwharf;

public enum UIButtonState
{
    Normal,
    Open,
    Disable,
    PitchOn,
    Click,
}

/// <summary>A button with a sprite for each state, which takes its clicks on a child "ClickRect". A state without a sprite is never entered.</summary>
public sealed class UIButton : Component
{
    public Sprite? DisableImg, NormalImg, ItemOpenImg, PitchOnImg, ClickImg;

    /// <summary>A click shows <see cref="ClickImg"/>.</summary>
    public bool AutoClickChangeImg = true;

    /// <summary>Called as the pointer moves over it, until it is in the PitchOn state: so the pointer takes the focus back from keys.</summary>
    public Action? onPitchClick;

    private bool _IsNotUpdate;

    public UIButtonState State { get; private set; }

    public Signal onClick => MyButton.Clicked;

    [NotData]
    public bool IsCanClick { get => MyButton.Enabled; set => MyButton.Enabled = value; }

    [NotData] public bool SetNormalState { set => Enter(value, UIButtonState.Normal, NormalImg); }
    [NotData] public bool SetOpenState { set => Enter(value, UIButtonState.Open, ItemOpenImg); }
    [NotData] public bool SetDisableState { set => Enter(value, UIButtonState.Disable, DisableImg); }
    [NotData] public bool SetClickState { set => Enter(value, UIButtonState.Click, ClickImg); }
    [NotData] public bool SetPichOnState { get => State == UIButtonState.PitchOn; set => Enter(value, UIButtonState.PitchOn, PitchOnImg); }

    private Button MyButton => field ??= MakeButton();

    private Image MyImage => field ??= Object.Get<Image>() ?? Object.Add<Image>();

    /// <summary>With true the pointer no longer changes its sprite.</summary>
    public void SetNotUpdate(bool isNotUpdate) => _IsNotUpdate = isNotUpdate;

    public void AddListerner(Action action) => onClick.Add(action);

    public void RemoveAllListerner()
    {
        onClick.RemoveAll();
        onClick.Add(ShowClick);
    }

    protected override void OnCreate()
    {
        _ = MyButton;
        SetNormalState = MyImage.Sprite is null;
    }

    protected override void OnFrame()
    {
        if (!Mouse.IsMoved)
            return;
        var isPointedAt = MyButton.Object.Rect.Contains(Mouse.Position);
        if (isPointedAt && State != UIButtonState.PitchOn)
            onPitchClick?.Invoke();
        SetPichOnState = !_IsNotUpdate && isPointedAt;
        SetNormalState = !_IsNotUpdate && !isPointedAt && ItemOpenImg is null;
    }

    private Button MakeButton()
    {
        var area = Object.Need("ClickRect");
        if (area.Get<Image>() is null)
            area.Add<Image>().Color = Color.Clear;
        var button = area.Get<Button>() ?? area.Add<Button>();
        button.Clicked.Add(ShowClick);
        return button;
    }

    private void ShowClick() => SetClickState = AutoClickChangeImg;

    private void Enter(bool isWanted, UIButtonState state, Sprite? sprite)
    {
        if (!isWanted || sprite is null)
            return;
        (State, MyImage.Sprite, IsCanClick) = (state, sprite, state != UIButtonState.Disable);
        MyImage.SetNativeSize();
    }
}
