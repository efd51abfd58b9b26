namespace Duskwharf;

/// <summary>
/// Shows a variant of its object's sprite while a Chinese language is current. One that starts under another language
/// keeps the plain sprite for good.
/// </summary>
public sealed class CompatibleImage : GameComponent
{
    public const string Harmonious_Suffix = "_HX";

    /// <summary>With none, the sprite of the same name and "_HX" is looked for in the atlases.</summary>
    public Sprite? HarmoniousSprite;

    private Image? ImageGraphic;
    private SpriteRenderer? SpriteGraphic;
    private Sprite? OriginSprite;

    private Sprite? HarmoniousSpriteValue => HarmoniousSprite ??= SpriteAltasManager.Find(OriginSprite?.Name + Harmonious_Suffix);
    private bool HasGraphic => ImageGraphic is not null || SpriteGraphic is not null;

    /// <summary>Shows the variant whatever the language.</summary>
    public void SetSprite() => Show(HarmoniousSpriteValue);

    protected override void OnStartup()
    {
        if (!LocalizationManager.Instance.CurLanguage.IsChinese())
            return;
        ImageGraphic = Object.Get<Image>();
        SpriteGraphic = ImageGraphic is null ? Object.Get<SpriteRenderer>() : null;
        OriginSprite = ImageGraphic?.Sprite ?? SpriteGraphic?.Sprite;
        if (!HasGraphic)
            Log.Error("应用图片变体失败：既没有找到 Image，也没有找到 SpriteRenderer", this);
        OnListen();
    }

    protected override void OnListen()
    {
        if (!HasGraphic)
            return;
        Listen<GameLanguage>(GameEvent.GameSystem.OnLanguageChanged, Apply);
        Apply(LocalizationManager.Instance.CurLanguage);
    }

    private void Apply(GameLanguage language) => Show(language.IsChinese() ? HarmoniousSpriteValue : OriginSprite);

    private void Show(Sprite? sprite)
    {
        ImageGraphic?.Sprite = sprite;
        SpriteGraphic?.Sprite = sprite;
    }
}
