namespace Duskwharf.LevelEdit;

/// <summary>On the shape of a floor: what her steps sound of there. Without one, they sound of planks.</summary>
public sealed class Floor : Component
{
    /// <summary>"stone", "iron" or "mud": the end of the names of those sounds.</summary>
    [NamesFile("audio/steps_walk_{0}.ogg")]
    public string Steps = "";

    private readonly Dictionary<string, string> sounds = [];

    /// <summary>The file of a loop of steps, as this floor gives it; a loop that has no such version stays as it is.</summary>
    public string SoundOf(string steps)
    {
        if (!sounds.TryGetValue(steps, out var found))
            sounds[steps] = found = Resources.Load<AudioClip>($"Audio/{steps}_{Steps}") is null ? steps : $"{steps}_{Steps}";
        return found;
    }
}
