namespace Duskwharf;

/// <summary>Gives the text on its object the font of the current language.</summary>
public sealed class FontLocalizer : Component, ILocalizer
{
    /// <summary>And that language's size too.</summary>
    public bool ChangeSize;

    private Text? MyText;

    public void OnLanguageChanged()
    {
        var languages = LocalizationManager.Instance;
        if (languages.CurFont is null || MyText is null)
            return;
        MyText.Font = languages.CurFont;
        if (ChangeSize)
            MyText.Size = languages.FontSize;
    }

    /// <summary>A font has no text id.</summary>
    public void ChangeLocalID(int id) { }

    protected override void OnCreate()
    {
        MyText = Object.Get<Text>();
        if (MyText is null)
            Enabled = false;
        else
            LocalizationManager.Instance.Register(this);
    }

    protected override void OnTeardown() => LocalizationManager.Instance.UnRegister(this);
}
