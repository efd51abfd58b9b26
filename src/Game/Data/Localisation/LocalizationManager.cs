using System.Text.RegularExpressions;

namespace Duskwharf;

/// <summary>Something that follows the language. It unregisters before it goes away.</summary>
public interface ILocalizer
{
    void OnLanguageChanged();

    void ChangeLocalID(int id);
}

/// <summary>The current language, and all that depends on it: texts by id, the font, the speed of typing.</summary>
public sealed partial class LocalizationManager : PlainSingleton<LocalizationManager>
{
    // A column has the name of its language.
    private static readonly Dictionary<GameLanguage, Func<LocalizationDefineDefine, string>> texts = typeof(LocalizationDefineDefine).GetProperties()
        .Where(static column => Enum.IsDefined(typeof(GameLanguage), column.Name))
        .ToDictionary(static column => Enum.Parse<GameLanguage>(column.Name), static column => column.GetMethod!.CreateDelegate<Func<LocalizationDefineDefine, string>>());

    private readonly List<ILocalizer> LocalizerList = [];
    private MultiLanguageSettingDefine? CurLanguageDefine;

    /// <summary>Setting it tells everybody, even when it is the same. Before the tables are loaded it is only stored.</summary>
    public GameLanguage CurLanguage
    {
        get;
        set
        {
            field = value;
            OnLanguageChanged();
        }
    } = GameLanguage.ChineseSimplified;

    public Font? CurFont { get; private set; }
    public int FontSize => Applied.Size;

    /// <summary>Characters a second.</summary>
    public float TypeSpeed => Applied.DialogSpeed;

    private MultiLanguageSettingDefine Applied => CurLanguageDefine ?? throw new InvalidOperationException("No language has been applied yet.");

    /// <summary>The text in the current language, or in English as long as nobody has translated it; empty when there is no such row.</summary>
    public string GetCurLocal(int id)
    {
        if (DataConfigContainer.Tables.GetLocalizationDefineByID(id) is not { } row)
            return "";
        var text = TextOf(row, CurLanguage).Replace("<br>", "\n");
        if (!CurLanguage.IsChinese())
            text = text.Replace('\u3000', ' ').Replace('\u00A0', ' ');
        text = WithinOneWord.Replace(text, "\u00A0");
        if (CurLanguage == GameLanguage.French)
            text = BesideFrenchMark.Replace(text, "\u00A0");
        return text.Replace("\\t", "\t");
    }

    /// <summary>Applies the current language to it at once.</summary>
    public void Register(ILocalizer localizer)
    {
        localizer.OnLanguageChanged();
        LocalizerList.Add(localizer);
    }

    public void UnRegister(ILocalizer localizer) => LocalizerList.Remove(localizer);

    public void OnConfigLoaded() => OnLanguageChanged();

    /// <summary>After an initial, and between a number and its unit. No line may end there.</summary>
    [GeneratedRegex(@"(?<=\b\p{Lu}\.) (?=\p{L})|(?<=\d) (?=(kg|m|h|Uhr|公斤)\b)|(?<=\d h) (?=\d)")]
    private static partial Regex WithinOneWord { get; }

    /// <summary>French sets a blank inside its quotation marks and before some marks, where no line may end either.</summary>
    [GeneratedRegex(@" (?=[!:;?»])|(?<=«) ")]
    private static partial Regex BesideFrenchMark { get; }

    private static string TextOf(LocalizationDefineDefine row, GameLanguage language) =>
        texts.GetValueOrDefault(language == GameLanguage.Chinese ? GameLanguage.ChineseTraditional : language)?.Invoke(row) is { Length: > 0 } text ? text : row.English;

    private void OnLanguageChanged()
    {
        var tables = DataConfigContainer.Tables;
        if (tables.GetMultiLanguageSettingByLanguage($"{CurLanguage}", tables.GetMultiLanguageSettingByLanguage("English")) is not { } settings)
            return;
        (CurLanguageDefine, CurFont) = (settings, Resources.Load<Font>("Font/" + settings.Font));
        for (var i = 0; i < LocalizerList.Count; i++)
            LocalizerList[i].OnLanguageChanged();
        EventDispatcher.TriggerEvent(GameEvent.GameSystem.OnLanguageChanged, CurLanguage);
    }
}
