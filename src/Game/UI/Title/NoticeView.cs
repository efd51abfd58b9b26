namespace Duskwharf;

/// <summary>A page of text with a button that closes it. Up and down scroll.</summary>
public sealed class NoticeView : Component, ILocalizer
{
    private const float ScrollSpeed = 600;
    private static readonly string[] closingKeys = ["escape", "return", "mouse 1", "Cancel", "Submit"];

    public required ScrollView Chinese;

    /// <summary>The page of all other languages, whose text follows the player's.</summary>
    public required ScrollView English;

    public required LittleGameVirtualButton ConfirmButton;

    /// <summary>It hides itself, and does not ask the title to.</summary>
    public bool IsSpecial;

    private bool sawPress;

    private ScrollView Page => LocalizationManager.Instance.CurLanguage.IsChinese() ? Chinese : English;

    /// <summary>Shows the view with another text.</summary>
    public void Say(string words)
    {
        // The first time, its own text comes with it.
        Object.Active = true;
        foreach (var page in (ScrollView[])[Chinese, English])
            page.Object.GetBelow<Text>(inactiveToo: true)?.Content = words;
    }

    public void OnLanguageChanged()
    {
        (Chinese.Object.Active, English.Object.Active) = (Page == Chinese, Page == English);
        Selection.Current = Page.Bar?.Object;
    }

    /// <summary>Its texts follow ids of their own.</summary>
    public void ChangeLocalID(int id) { }

    protected override void OnCreate()
    {
        ConfirmButton.onClick += IsSpecial ? () => Object.Active = false : () => Login.Instance?.CloseNoticeView();
        LocalizationManager.Instance.Register(this);
    }

    protected override void OnActivate()
    {
        sawPress = false;
        InputControl.TakeKeys<UIInput>(this);
        ConfirmButton.SetSelected(true);
    }

    // Only a key that went down here closes it: the one that opened it is still on its way up.
    protected override void OnFrame()
    {
        Page.Offset -= Keys.Axis("Vertical") * ScrollSpeed * Clock.RealStep;
        sawPress |= Array.Exists(closingKeys, Keys.Down);
        if (sawPress && Array.Exists(closingKeys, Keys.Up))
            Object.Active = false;
    }

    protected override void OnTeardown() => LocalizationManager.Instance.UnRegister(this);
}
