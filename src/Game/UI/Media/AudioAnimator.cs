namespace Duskwharf;

/// <summary>Lets the events of an animation play sounds.</summary>
public sealed class AudioAnimator : Component
{
    public void PlayAudio(int audioType) => AudioManager.Instance?.PlaySound((AudioType)audioType);
}
