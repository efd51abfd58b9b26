namespace Duskwharf;

public enum GameLanguage
{
    Chinese = 6,
    English = 10,
    French = 14,
    German = 15,
    Japanese = 22,
    Korean = 23,
    Spanish = 34,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
}

public static class GameLanguages
{
    public static bool IsChinese(this GameLanguage language) =>
        language is GameLanguage.Chinese or GameLanguage.ChineseSimplified or GameLanguage.ChineseTraditional;

    /// <summary>What stands between a name and what is said of it, with the blanks that the language wants around it.</summary>
    public static string Colon(this GameLanguage language) => language switch
    {
        GameLanguage.French => "\u00A0: ",
        _ => language.IsChinese() || language == GameLanguage.Japanese ? "：" : ": ",
    };

    /// <summary>For the title of something within a sentence.</summary>
    public static string Quote(this GameLanguage language, string title) => language switch
    {
        GameLanguage.French => $"«\u00A0{title}\u00A0»",
        GameLanguage.German => $"„{title}“",
        GameLanguage.Japanese => $"「{title}」",
        GameLanguage.Spanish => $"«{title}»",
        _ => language.IsChinese() ? $"【{title}】" : $"“{title}”",
    };

    /// <summary>How its speakers write a day and a time. The program carries no data of the device's culture that could say so.</summary>
    public static string DateAndTime(this GameLanguage language) => language switch
    {
        GameLanguage.English => "d MMM yyyy HH:mm:ss",
        GameLanguage.German => "dd.MM.yyyy HH:mm:ss",
        GameLanguage.French or GameLanguage.Spanish => "dd/MM/yyyy HH:mm:ss",
        GameLanguage.Korean => "yyyy. M. d. HH:mm:ss",
        _ => "yyyy/M/d HH:mm:ss",
    };
}
