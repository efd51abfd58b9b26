namespace Duskwharf.LevelEdit;

/// <summary>
/// A picture that is held up to the player for as long as the hint is read that its event opens. The first time she also
/// takes a photograph of it.
/// </summary>
public sealed class PictureInfoObject : BackGroundObject
{
    private const float PatienceForHint = 1;

    public string TurnOnAniName = "", TakePictureAniName = "", TurnOffAniName = "";

    /// <summary>For content that wants to name the still states as well; nothing here plays them.</summary>
    public string TurnOnHoldAniName = "", TurnOffHoldAniName = "";

    /// <summary>Pushed when it has been put away; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int PushEventID;

    public bool NeedTakePicture = true;

    private readonly Slot InputTask = new();
    private bool NeedEnd;

    public override LevelObjectModel MyDataModel => MyModel;

    public PictureInfoModel MyModel { get; } = new();

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (ObjectStateAsset.Map<ObjectState_PictureInfo>(evtState) == ObjectState_PictureInfo.TurnOn)
            TurnOn();
    }

    public void TurnOn()
    {
        if (InputTask.Running)
            return;
        InputControl.TakeControl(InputTask.Routine = GameRoutines.RunUntilReset(InputListen(), this));
        EventTreeManager.Instance.Await(InputTask.Routine, story => story.EventList.Add(PushEventID));
    }

    protected override void OnListen() => Listen(GameEvent.HintView.OnHintViewClose, () => NeedEnd = true);

    protected override void LoadDataFromEvent() { }

    private IEnumerator InputListen()
    {
        (NeedEnd, MyModel.IsTurnOn) = (false, true);
        PlayState(TurnOnAniName);
        yield return null;
        yield return WaitForHint();
        if (NeedTakePicture && EventModel.Instance.GetEventTriggerCount(StateChangeIDs[0]) == 1)
            yield return AnimatorUtil.WaitForAnimPlayOver(MyAnimator, TakePictureAniName);
        yield return AnimatorUtil.WaitForAnimPlayOver(MyAnimator, TurnOffAniName);

        NewEventListener.PushIfAny(PushEventID);
        MyModel.IsTurnOn = false;
        if (!KeepState(ObjectState_PictureInfo.TurnOff))
            Debugger.LogError($"No state of an event turns {Object.Name} off, so it keeps its state.");
    }

    // A hint that has never come would hold her for good.
    private IEnumerator WaitForHint()
    {
        for (var waited = 0f; !NeedEnd; waited = InputControl.IsNormalInput() ? waited + Clock.Step : 0)
        {
            if (waited > PatienceForHint)
            {
                Debugger.LogError($"{Object.Name} is shown, and no hint has come with it.");
                yield break;
            }
            yield return null;
        }
    }

    public sealed class PictureInfoModel : LevelObjectModel
    {
        public bool IsTurnOn;
    }
}
