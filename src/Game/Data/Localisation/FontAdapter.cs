namespace Duskwharf;

/// <summary>Gives the text on its object a font of its own for some languages; in the others it keeps the one that it came with.</summary>
public sealed class FontAdapter : GameComponent
{
    /// <summary>The first entry of a language counts.</summary>
    public List<FontInfo> FontConfigs = [];

    private Text? TargetText;
    private Font? DefaultFont;
    private float DefaultFontSize;

    protected override void OnCreate()
    {
        TargetText = Object.Get<Text>();
        (DefaultFont, DefaultFontSize) = (TargetText?.Font, TargetText?.Size ?? 0);
    }

    protected override void OnListen()
    {
        Listen<GameLanguage>(GameEvent.GameSystem.OnLanguageChanged, Apply);
        Apply(LocalizationManager.Instance.CurLanguage);
    }

    private void Apply(GameLanguage language)
    {
        var own = FontConfigs.Find(config => config.Language == language);
        TargetText?.Font = own is null ? DefaultFont : Resources.Load<Font>(own.Font);
        TargetText?.Size = own is { FontSize: > 0 } ? own.FontSize : DefaultFontSize;
    }

    public sealed class FontInfo
    {
        public GameLanguage Language;

        /// <summary>A path, so that these large files are loaded only for the language that is played.</summary>
        public string Font = "";

        /// <summary>With 0, the size stays.</summary>
        public int FontSize;
    }
}
