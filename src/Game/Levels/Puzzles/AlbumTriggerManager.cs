namespace Duskwharf.LevelEdit;

/// <summary>A shelf of albums that have to be opened in one order. A wrong one closes them all.</summary>
[NeedsStates("", "OpenLoop")]
public sealed class AlbumTriggerManager : Component
{
    /// <summary>The albums respond while this event is in its state "Activity".</summary>
    [RefersTo<EventExDefine>] public int TriggerActiveEventID;

    public required Animator SceneObjectAnimator;
    public string SuccAnimName = "";

    /// <summary>Places on the shelf, from 1.</summary>
    public List<int> CorrectAnswers = [];

    [RefersTo<EventExDefine>] public List<int> SuccessEventIds = [];

    /// <summary>Pushed once a wrong album has closed them all.</summary>
    [RefersTo<EventExDefine>] public List<int> FailureEventIds = [];

    private readonly List<AlbumTrigger> RightTriggerList = [];
    private Debt? reward;

    public bool IsTriggerActive => !IsSolved && EventModel.Instance.GetEventState(TriggerActiveEventID) == EventState.Activity;

    private bool IsSolved => RightTriggerList.Count == CorrectAnswers.Count;

    /// <summary>An album opens. The last one may be all that was missing.</summary>
    internal void OnOpening(AlbumTrigger album)
    {
        if (RightTriggerList.Count == CorrectAnswers.Count - 1 && CorrectAnswers[^1] == album.Place)
            reward = EventTreeManager.Instance.Owe(SuccessEventIds, payer: this);
    }

    /// <summary>An album has just been opened.</summary>
    internal IEnumerator OnDataModify(AlbumTrigger album)
    {
        if (CorrectAnswers[RightTriggerList.Count] != album.Place)
        {
            var closing = album.OnAlbumClose();
            foreach (var open in Enumerable.Reverse(RightTriggerList))
                open.OnAlbumClose();
            RightTriggerList.Clear();
            yield return closing;
            NewEventListener.PushAll(FailureEventIds);
            yield break;
        }
        RightTriggerList.Add(album);
        if (!IsSolved)
            yield break;
        yield return AnimatorUtil.WaitForAnimPlayOver(SceneObjectAnimator, SuccAnimName);
        reward?.Pay();
    }

    // Only a right beginning may stay open. A save can hold another one, if it was made before an album was judged.
    protected override void OnStartup()
    {
        var open = Object.AllBelow<AlbumTrigger>(inactiveToo: true).FindAll(album => album.WasLeftOpen);
        var beginning = CorrectAnswers.Take(open.Count).Select(place => open.Find(album => album.Place == place)).OfType<AlbumTrigger>().ToList();
        if (beginning.Count != open.Count)
        {
            open.ForEach(album => album.ForgetOpening());
            return;
        }
        beginning.ForEach(album => album.OpenAtOnce());
        RightTriggerList.AddRange(beginning);
        if (IsSolved)
            SceneObjectAnimator.Play("OpenLoop");
    }
}
