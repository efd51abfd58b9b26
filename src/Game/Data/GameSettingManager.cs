namespace Duskwharf;

/// <summary>Keeps the player's settings in the save file's root, and applies them. Writing the file is up to the caller.</summary>
public sealed class GameSettingManager : PlainSingleton<GameSettingManager>
{
    public const int NoLanguageYet = -1;

    // The control schemes of a touch screen.
    public const int OnScreenButtons = 0, DragGestures = 1;

    // In the order of ScreenResolution.
    private static readonly PixelSize[] sizes =
        [new(1920, 1080), new(640, 360), new(1024, 576), new(1280, 720), new(1366, 768), new(1600, 900), new(1920, 1080), new(2560, 1440), new(3840, 2160)];

    // In the order of Language.
    private static readonly (GameLanguage Code, string Shown)[] languages =
    [
        (GameLanguage.English, "English"), (GameLanguage.ChineseSimplified, "简体中文"), (GameLanguage.ChineseTraditional, "繁體中文"),
        (GameLanguage.German, "Deutsch"), (GameLanguage.Japanese, "日本語"), (GameLanguage.French, "Français"),
        (GameLanguage.Spanish, "Español"), (GameLanguage.Korean, "한국어"),
    ];

    private readonly int _OriginScreenWidth = Display.DesktopSize.Width, _OriginScreenHeight = Display.DesktopSize.Height;

    public enum Language
    {
        English,
        ChineseSimplified,
        ChineseTraditional,
        German,
        Japanese,
        French,
        Spanish,
        Korean,
    }

    public enum ScreenResolution
    {
        defalut1920x1080,
        _640x360,
        _1024x576,
        _1280x720,
        _1366x768,
        _1600x900,
        _1920x1080,
        _2560x1440,
        _3840x2160,
    }

    public Settings Settings => ArchiveManager.Instance.MainArchive.GameSettings ??=
        new() { FullScreen = true, Language = NoLanguageYet, Volume = 100, MobileDeviceInputType = DragGestures };

    /// <summary>Stores what has been chosen, applies it, and has it written.</summary>
    public void Change(Action<Settings> choose)
    {
        var wanted = RecordCopier<Settings>.Copy(Settings, forWriting: false)!;
        choose(wanted);
        DoSetting(wanted);
        ArchiveManager.Instance.SaveArchive();
    }

    /// <summary>With none, applies all stored settings. With a changed copy, stores that, and applies the values that differ.</summary>
    public void DoSetting(Settings? tSettings = null)
    {
        var (before, now, all) = (Settings, RecordCopier<Settings>.Copy(tSettings ?? Settings, forWriting: false)!, tSettings is null);
        now.ShareUnknownFields(before);
        ArchiveManager.Instance.MainArchive.GameSettings = now;
        if (all || now.FPSLevel != before.FPSLevel)
            Display.FrameRate = now.FPSLevel == 0 ? 60 : 30;

        // The title applies all of them at every visit, and the window has the size that the player has given it.
        if (all)
            Display.FullScreen = now.FullScreen;
        else if (now.FullScreen != before.FullScreen || now.ScreenResolution != before.ScreenResolution)
            DoScreenResolution((ScreenResolution)now.ScreenResolution, now.FullScreen);
        if (all || now.Language != before.Language)
            DoLanguage((Language)now.Language);
        if (all || now.Volume != before.Volume)
            DoVolume(now.Volume);
    }

    /// <summary>The window takes three quarters of the display whatever the resolution: the picture is always drawn in real pixels.</summary>
    public void DoScreenResolution(ScreenResolution resolution, bool isFullscreen)
    {
        Display.FullScreen = isFullscreen;
        Display.SetSize(3 * _OriginScreenWidth / 4, 3 * _OriginScreenHeight / 4);
        Debugger.Log($"当前分辨率已调整为:[{Display.Size}]");
    }

    public void DoLanguage(Language language) => LocalizationManager.Instance.CurLanguage = Describe(language).Code;

    /// <param name="volume">In percent.</param>
    public void DoVolume(int volume) => Audio.MasterVolume = volume / 100f;

    public string GetLanguageShowing(Language language) => Describe(language).Shown;

    /// <summary>The largest class that fits: by its width on a screen narrower than 16:9, else by its height.</summary>
    public ScreenResolution GetWidthToResolutionEmum(int width, int height) => (ScreenResolution)Enumerable.Range(1, sizes.Length - 1)
        .LastOrDefault(i => 9 * width < 16 * height ? width >= sizes[i].Width : height >= sizes[i].Height);

    public PixelSize GetResolutionByEmum(ScreenResolution resolution) => sizes[Enum.IsDefined(resolution) ? (int)resolution : 0];

    public ScreenResolution GetMaxResolutionEnum() => GetWidthToResolutionEmum(Display.Sizes[^1].Width, Display.Sizes[^1].Height);

    public PixelSize GetMaxResolution() => GetResolutionByEmum(GetMaxResolutionEnum());

    /// <summary>The smallest class is never offered.</summary>
    public PixelSize[] GetAllSuportedResolutions() => [.. sizes.Take((int)GetMaxResolutionEnum() + 1).Skip((int)ScreenResolution._1024x576)];

    private static (GameLanguage Code, string Shown) Describe(Language language) => languages[Enum.IsDefined(language) ? (int)language : 0];
}
