/*
 * Shows the current language's string for an id on a text or image component. UILocalizer chooses
 * the kind of localizer in OnCreate, registers it with LocalizationManager, and takes it out again
 * on teardown. IdLocalizer keeps the id and looks the string up, while its subclasses decide where
 * that string goes.
 */
namespace Duskwharf;

/// <summary>Fills the text on its object from a text id. On an image, the text is the name of a sprite.</summary>
public sealed class UILocalizer : Component
{
    [RefersTo<LocalizationDefineDefine>] public int LocalizerID;

    private ILocalizer? Localizer;

    public void Apply(int id)
    {
        LocalizerID = id;
        // Before OnCreate there is no localizer, so the id just waits in the field until one is
        // built from it.
        Localizer?.ChangeLocalID(id);
    }

    protected override void OnCreate()
    {
        // Text wins where the object has both.
        Localizer = Object.Get<Text>() is { } text ? new TextLocalizer(text, LocalizerID)
            : Object.Get<Image>() is { } image ? new ImageLocalizer(image, LocalizerID)
            : null;
        if (Localizer is not null)
            LocalizationManager.Instance.Register(Localizer);
    }

    protected override void OnTeardown()
    {
        if (Localizer is not null)
            LocalizationManager.Instance.UnRegister(Localizer);
    }
}

public abstract class IdLocalizer(int localizerID) : ILocalizer
{
    public int LocalizerID { get; private set; } = localizerID;

    public void OnLanguageChanged() => Show(LocalizationManager.Instance.GetCurLocal(LocalizerID));

    public void ChangeLocalID(int id)
    {
        LocalizerID = id;
        OnLanguageChanged();
    }

    protected abstract void Show(string local);
}

public sealed class TextLocalizer(Text text, int localizerID) : IdLocalizer(localizerID)
{
    protected override void Show(string local) => text.Content = local;
}

public sealed class ImageLocalizer(Image image, int localizerID) : IdLocalizer(localizerID)
{
    protected override void Show(string local) => image.Sprite = SpriteAltasManager.Find(local);
}
