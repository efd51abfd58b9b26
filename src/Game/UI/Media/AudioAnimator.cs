namespace Duskwharf;

/// <summary>Lets the events of an animation play sounds.</summary>
public sealed class AudioAnimator : Component
{
    public void PlayAudio(int audioType) => AudioManager.Instance?.PlaySound((AudioType)audioType);
}

/// <summary>Lets the events of an animation play clips on the source of its own object, where no other sound cuts them off.</summary>
public sealed class SoundAnimator : Component
{
    public void PlayClip(AudioClip clip) => Object.Need<AudioSource>().PlayOnce(clip);
}
