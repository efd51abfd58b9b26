namespace Duskwharf;

/// <summary>The sounds by which people begin to speak. Each speaker is heard once in a conversation.</summary>
public sealed class SpeakerVoices
{
    private readonly HashSet<int> heard = [];

    /// <summary>A line may have a sound of its own; else the speaker's is played, if there is one.</summary>
    public void Play(DialogDefine line, NpcInfoDefine? speaker)
    {
        var audioID = line.AudioID != 0 ? line.AudioID : speaker?.DialogAudioID ?? 0;
        if (audioID == 0 || heard.Contains(line.Npcid))
            return;
        if (DataConfigContainer.Tables.GetAudioByID(audioID) is null)
        {
            Debugger.LogError($"Conversation ==> PlayAudio : Not find the audio resource by ID {audioID}");
            return;
        }
        // By its number: a voice needs no role.
        AudioManager.Instance?.PlaySound(audioID);
        heard.Add(line.Npcid);
    }

    /// <summary>The conversation is over.</summary>
    public void Forget() => heard.Clear();
}
