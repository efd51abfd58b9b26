namespace Duskwharf;

/// <summary>
/// The title's audio root, with the children "Music" and "Sound". It stays through the game, and gives up its listener
/// once the player character carries one.
/// </summary>
public sealed class AudioListenerDestroyer : SceneSingleton<AudioListenerDestroyer>
{
    public const int TitleMusic = 9100103;

    private AudioListener? LoginAudioListener;

    /// <summary>Harmless when there is none.</summary>
    public static void DestroySelf() => Instance?.Object.Destroy();

    /// <summary>Starts the title music.</summary>
    public void Init()
    {
        LoginAudioListener = Object.Get<AudioListener>();
        AudioManager.CreatAudioManager(Object.Need<AudioSource>("Music"), Object.Need<AudioSource>("Sound"));
        AudioManager.Instance?.PlayMusic(TitleMusic);
        Object.KeepAcrossScenes();
    }

    public void RegRoleCreatedEvent() => EventDispatcher.RegEventListener(GameEvent.Player.RoleCreated, DestroyLoginAudioListener);

    public void UnRegRoleCreatedEvent() => EventDispatcher.UnRegEventListener(GameEvent.Player.RoleCreated, DestroyLoginAudioListener);

    public void DestroyLoginAudioListener()
    {
        UnRegRoleCreatedEvent();
        Utility.Destroy(LoginAudioListener);
    }
}
