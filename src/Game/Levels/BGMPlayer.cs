namespace Duskwharf.LevelEdit;

/// <summary>Starts a level's music. So far no event can choose another piece than the first.</summary>
public sealed class BGMPlayer : BackGroundObject
{
    /// <summary>Ids of Audio rows.</summary>
    public List<int> BGMIDList = [];

    protected override void LoadDataFromEvent() => Unbuilt.Skip("music by event", StateChangeIDs[0]);

    protected override void OnStartup()
    {
        base.OnStartup();
        AudioManager.Instance?.PlayMusic(BGMIDList.FirstOrDefault());
    }
}
