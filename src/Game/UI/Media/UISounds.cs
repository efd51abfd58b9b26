namespace Duskwharf;

/// <summary>A place for the last sound of a view, which would be cut off when the view hides.</summary>
public sealed class UISounds : ComponentSingleton<UISounds>
{
    private AudioSource Source => field ??= Object.Add<AudioSource>();

    public static void PlayOutlasting(AudioSource? own) => PlayOutlasting(own?.Clip);

    public static void PlayOutlasting(AudioClip? clip) => Instance.Source.PlayOnce(clip);
}
