/*
 * Searches packages gathered once, at the loader's creation; each indexes its own clips when first
 * asked.
 */
namespace Duskwharf;

/// <summary>Finds clips by name in the packages of templates/AudioPackage.</summary>
public sealed class AudioClipLoader : PlainSingleton<AudioClipLoader>
{
    private readonly List<AudioPackage> _AudioPackageList = [];

    public AudioClipLoader() => Init();

    /// <summary>
    /// The query is lazy: the first package with the name wins, and later ones are not asked.
    /// </summary>
    public AudioClip? GetAudioClip(string name) => _AudioPackageList.Select(package => package.GetAudipClip(name)).FirstOrDefault(clip => clip is not null);

    private void Init() => _AudioPackageList.AddRange(Packages.In<AudioPackage>("AudioPackage"));
}

public sealed class AudioPackage : Component
{
    public List<AudioClip?> AudioPackages = [];

    private readonly Dictionary<string, AudioClip> _AudioDictionary = [];

    public AudioClip? GetAudipClip(string name)
    {
        // Once the index holds an entry, later changes to AudioPackages go unseen.
        if (_AudioDictionary.Count == 0)
            Packages.Index(AudioPackages, _AudioDictionary, "音频文件名称冲突，存在同名 : ");
        return _AudioDictionary.GetValueOrDefault(name);
    }
}
