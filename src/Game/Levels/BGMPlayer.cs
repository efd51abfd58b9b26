namespace Duskwharf.LevelEdit;

/// <summary>Starts a level's music. So far no event can choose another piece than the first.</summary>
public sealed class BGMPlayer : LevelObject
{
    /// <summary>Ids of Audio rows.</summary>
    public List<int> BGMIDList = [];

    protected override void OnStartup() => AudioManager.Instance?.PlayMusic(BGMIDList.FirstOrDefault());
}
