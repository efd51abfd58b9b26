namespace Duskwharf;

public static class SceneLoader
{
    public const string Title = "Start";
    public const string Loading = "Loading";
    public const string Game = "main";

    public static void LoadScene(string name) => Scenes.Load(name);

    /// <summary>The caller decides through the handle when the new scene takes over.</summary>
    public static SceneLoad LoadSceneAsync(string name) => Scenes.LoadInBackground(name);
}
