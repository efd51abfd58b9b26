namespace Duskwharf.LevelEdit;

/// <summary>A row of lights, one for each child. It is solved when they show the answer, and the save keeps what they show.</summary>
public sealed class SignalDataProcessor : Component
{
    /// <summary>Its key in the save. Two rows with one key show the same.</summary>
    public int ID;

    /// <summary>The lights respond while this event is in its state "Activity"; with 0 always.</summary>
    [RefersTo<EventExDefine>] public int ActiveStateEventID;

    public Animator? BindingAnimator;
    public string SuccAnimName = "";
    [RefersTo<EventExDefine>] public List<int> SuccessEventIds = [];

    /// <summary>A value for each light. With none there is no solving it.</summary>
    public List<int> CorrectAnswers = [];

    private List<SignalLightTrigger> Triggers = [];

    // The list in the save itself, so that every press is in the working game state at once.
    private List<int> CurrentAnswers = [];

    public bool IsTriggerActive =>
        !IsAnswersCorrect && (ActiveStateEventID == 0 || EventModel.Instance.GetEventState(ActiveStateEventID) == EventState.Activity);

    public bool IsAnswersCorrect => CorrectAnswers is not [] && CurrentAnswers.SequenceEqual(CorrectAnswers);

    public void OnDataModified(SignalLightTrigger light, int value)
    {
        CurrentAnswers[Triggers.IndexOf(light)] = value;

        if (IsAnswersCorrect)
            InputControl.TakeControl(GameRoutines.RunUntilReset(OnDataCorrect(EventTreeManager.Instance.Owe(SuccessEventIds, payer: this)), this));
    }

    protected override void OnCreate()
    {
        Triggers = [.. Object.Children.Select(child => child.Get<SignalLightTrigger>()).OfType<SignalLightTrigger>()];
        var saved = (PlayerSys.Instance.Archive!.SignalLightData ??= new()).SignalLightList;
        if (saved.FindLast(row => row.ID == ID) is not { } mine)
            saved.Add(mine = new() { ID = ID });
        CurrentAnswers = mine.CurrentAnswers;
        foreach (var (index, light) in Triggers.Index())
        {
            // Lights that were added since the save begin as in a new game.
            if (index == CurrentAnswers.Count)
                CurrentAnswers.Add(light.CurrentDataIndex);
            CurrentAnswers[index] = light.InitCurrentValue(CurrentAnswers[index]);
        }
    }

    private IEnumerator OnDataCorrect(Debt reward)
    {
        Triggers.ForEach(light => light.ShowOperationTips(false));
        yield return AnimatorUtil.WaitForAnimPlayOver(BindingAnimator, SuccAnimName);
        reward.Pay();
    }
}
