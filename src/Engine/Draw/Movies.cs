namespace Engine2D;

public static class Movies
{
    /// <summary>Returns when the film has ended or cannot be shown. The engine shows no films yet, so that is at once.</summary>
    public static void Play(string name) => Log.Error($"The film \"{name}\" cannot be shown.");
}
