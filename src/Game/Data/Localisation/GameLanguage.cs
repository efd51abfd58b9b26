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
}
