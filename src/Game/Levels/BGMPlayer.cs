/*
 * Turns the state of the level's events into an index in BGMIDList and has AudioManager play that
 * piece: at start-up by the first event, later by whichever event changes.
 */
namespace Duskwharf.LevelEdit;

/// <summary>A level's music: one piece for each state of its events, or without events the first.</summary>
public sealed class BGMPlayer : BackGroundObject
{
    /// <summary>Ids of Audio rows.</summary>
    [RefersTo<AudioDefine>] public List<int> BGMIDList = [];

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) =>
        ChangeBGM((int)ObjectStateAsset.Map<ObjectState_BGMPlayer>(evtState));

    public void ChangeBGM(int index)
    {
        // With two pieces, index 2 is logged and plays entry 0; an empty list passes 0 to
        // PlayMusic.
        var isKnown = index >= 0 && index < BGMIDList.Count;
        if (!isKnown)
            Debugger.LogError("BGMModel Index is out of range ! Will play defalut BGM: state0 if BGMList.count > 0");
        AudioManager.Instance?.PlayMusic(BGMIDList.ElementAtOrDefault(isKnown ? index : 0));
    }

    /// <summary>
    /// The base start-up comes here only if there is an event, so [0] exists.
    /// </summary>
    protected override void LoadDataFromEvent() => ChangeBGM(StateChangeIDs[0] < 1 ? 0 : (int)LoadedState<ObjectState_BGMPlayer>());

    protected override void OnStartup()
    {
        base.OnStartup();
        // Without events the base loads no state, so the first piece is started here, once no
        // movie runs.
        if (StateChangeIDs is [])
            RunNow(WaitforMovieEnd());
    }

    private IEnumerator WaitforMovieEnd()
    {
        while (MovieScenesManager.IsInMovie)
            yield return null;
        ChangeBGM(0);
    }
}
