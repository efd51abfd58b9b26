namespace Duskwharf;

/// <summary>The way from the story to a film.</summary>
public static class GameVideoPlayer4MobileDevice
{
    /// <param name="callback">Called when the film has ended, was skipped, or cannot be shown.</param>
    /// <param name="isBackToScene">False when the callback leads away from the level, which is then not seen again.</param>
    /// <param name="from">The second at which it begins.</param>
    public static void PlayVideo(string videoFileName, Action? callback, bool isBackToScene = true, float from = 0)
    {
        if (GameVideoPlayer.Instance is { } player)
            player.PlayVideo(videoFileName, callback, isBackToScene, from);
        else
            callback?.Invoke();
    }
}

/// <summary>Switches on the player of this machine.</summary>
public sealed class VideoPlayerSelector : Component
{
    public required SceneObject CommonVideoPlayer;

    /// <summary>For consoles, where the game does not run yet.</summary>
    public SceneObject? PS4VideoPlayer, SwitchVideoPlayer;

    protected override void OnCreate() => CommonVideoPlayer.Active = true;
}

/// <summary>The player of one console. It shows films in the same way.</summary>
public sealed class GameVideoPlayer4PS : GameVideoPlayer;

/// <inheritdoc cref="GameVideoPlayer4PS"/>
public sealed class SwitchVideoPlayer : GameVideoPlayer;

/// <summary>Shows the end film as soon as it is made, for whoever works on it.</summary>
public sealed class PS4VideoTester : Component
{
    public void Play() => GameVideoPlayer.Instance?.PlayVideo("EndVideo.mp4", callback: null, isBackToScene: true);

    protected override void OnStartup() => Later(0, Play);
}
