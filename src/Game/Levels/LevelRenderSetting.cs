namespace Duskwharf.LevelEdit;

/// <summary>The light of a level, or of a movie that is played over it.</summary>
public sealed class LevelRenderSetting : Component
{
    private static readonly Latest<LevelRenderSetting> main = new();

    /// <summary>Holds the lights, so that they can be switched together.</summary>
    public SceneObject? Lightings;

    public bool IsMovieScene;
    public Color AmbientColor = Color.White;

    /// <summary>That of the level shown last.</summary>
    public static LevelRenderSetting? MainSetting => main.Value;

    public void Apply() => Scene.Ambient = AmbientColor;

    protected override void OnStartup()
    {
        if (!IsMovieScene)
            main.Value = this;
        if (IsMovieScene || MovieScenesManager.IsInMovie)
            MainSetting?.Lightings?.Active = false;
        if (IsMovieScene || !MovieScenesManager.IsInMovie)
            Apply();
    }

    protected override void OnDeactivate()
    {
        if (!IsMovieScene || MainSetting is not { Lightings: { } lights } level)
            return;
        level.Apply();
        lights.Active = true;
    }
}
