namespace Duskwharf;

/// <summary>Cut-scenes inside a level. None can be played yet, so there is never one to reset or resume.</summary>
public static class MovieScenesManager
{
    public static bool IsInMovie => false;

    public static void ChangeToMovieScene(int movieId) => Unbuilt.Skip("level movie", movieId);

    public static void Reset() { }

    public static void OnLevelLoaded() { }
}
