namespace Duskwharf.ChapterProcessUI;

/// <summary>The pictures of one prologue, by language. English serves where a language has none. It is only read, never placed.</summary>
public sealed class PrologueLocalizer : Component
{
    public List<ImageInfo> ChapterImageConfig = [];

    public void ApplyTo(SceneObject view)
    {
        var chosen = ChapterImageConfig.Find(info => info.Language == LocalizationManager.Instance.CurLanguage)
            ?? ChapterImageConfig.FindLast(info => info.Language == GameLanguage.English);
        foreach (var package in chosen?.Package ?? [])
        {
            if (view.Find(package.ImageObjectName) is not { } card)
                continue;
            if (card.Get<Image>() is not { } image)
            {
                Log.Info("未找到Image替换标题,请输入全路径.");
                continue;
            }
            image.Sprite = package.ReplaceSprite;
            image.SetNativeSize();
            card.GetBelow<UILocalizer>()?.Apply(package.LocalizerID);
        }
    }

    public sealed class ImageInfo
    {
        public GameLanguage Language { get; init; }
        public ImagePackage[] Package { get; init; } = [];
    }

    public sealed class ImagePackage
    {
        /// <summary>The path of an image below the view.</summary>
        public string ImageObjectName { get; init; } = "";

        public Sprite? ReplaceSprite { get; init; }

        /// <summary>The text id of the caption below that image. Pictures hold no lettering, so one set serves all languages.</summary>
        [RefersTo<LocalizationDefineDefine>] public int LocalizerID { get; init; }
    }
}
