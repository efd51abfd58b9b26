namespace Duskwharf;

/// <summary>Shows one object in the Chinese languages and another in the rest. With only one of the two set, it does nothing.</summary>
public sealed class CompatibleObject : GameComponent
{
    public SceneObject? HarmoniousObject;
    public SceneObject? UnHarmoniousObject;

    protected override void OnListen()
    {
        Listen<GameLanguage>(GameEvent.GameSystem.OnLanguageChanged, Apply);
        Apply(LocalizationManager.Instance.CurLanguage);
    }

    private void Apply(GameLanguage language)
    {
        if (HarmoniousObject is not null && UnHarmoniousObject is not null)
            (HarmoniousObject.Active, UnHarmoniousObject.Active) = (language.IsChinese(), !language.IsChinese());
    }
}
