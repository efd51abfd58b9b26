namespace Duskwharf;

/// <summary>
/// A clock whose hands are set by the hour. Each of the wanted times has its own consequence and is met once; only when all have
/// been met is the game solved.
/// </summary>
public sealed class ClockAdjustGame : BaseLittleGame
{
    /// <summary>Active once the first line has been said. 0 to say it every time.</summary>
    [RefersTo<EventExDefine>] public int GameStatusEventID;

    public AudioSource? CompleteAudio, RotateAudio, AudioChoose;
    public List<ClockResult> ResultConfig = [];
    public LittleGameMouseOperButton? changeBtn, leftRotationBtn, rightRotationBtn;

    /// <summary>Tells of the first time that has not been met.</summary>
    public UILocalizer? Aim;

    /// <summary>One for each hand: shows which the buttons turn.</summary>
    public List<SpriteSetter> pointerList = [];

    public int pointIndex;

    private List<ClockAdjustButton> AdjustButtonList = [];

    [NotData]
    public ClockAdjustButton? CurFocusButton
    {
        get;
        set
        {
            field?.SelectedTips?.Active = false;
            field = value;
            if (value is null)
                return;
            value.SelectedTips?.Active = true;
            ChangePointIndex(AdjustButtonList.IndexOf(value));
        }
    }

    /// <summary>The hand that is chosen goes there by the shorter way.</summary>
    public void TurnTo(int hour) => AdjustButtonList[pointIndex].TurnTo(hour);

    /// <summary>Called by a hand that has arrived.</summary>
    public void OnClockUpdated()
    {
        if (ResultConfig.Find(result => !IsAchieved(result) && result.IsShownBy(AdjustButtonList.Select(hand => hand.PointerValue))) is not { } met)
        {
            IsLoseControl = false;
            return;
        }
        EventModel.SetIfAny(met.IsPassedEventID, EventState.Activity);
        CurFocusButton = null;
        CompleteAudio?.Play();
        Solve(events: [met.PushEventID, .. ResultConfig.TrueForAll(result => result == met || IsAchieved(result)) ? Config.SuccTriggerEvent : []]);
    }

    protected override void GameInitialize()
    {
        AdjustButtonList = Object.AllBelow<ClockAdjustButton>(inactiveToo: true);
        AdjustButtonList.ForEach(hand => hand.Initialize(this));

        // The hands stay where the last time has left them.
        foreach (var (hand, hour) in AdjustButtonList.Zip(ResultConfig.Find(IsAchieved)?.Result ?? []))
            hand.Show(hour);
        ChangePointIndex(pointIndex);
        if (ResultConfig.Find(static result => !IsAchieved(result)) is { Aim: not 0 } next)
            Aim?.Apply(next.Aim);
        changeBtn?.OnClickAction = () =>
        {
            if (IsLoseControl)
                return;
            ChangePointIndex(pointIndex + 1);
            AudioChoose?.Play();
        };
        leftRotationBtn?.OnClickAction = () => AdjustButtonList[pointIndex].DownPointer?.OnClicked();
        rightRotationBtn?.OnClickAction = () => AdjustButtonList[pointIndex].UpPointer?.OnClicked();
    }

    protected override void DisplayStartDialog(Action dialogCloseCallback)
    {
        if (GameStatusEventID != 0 && EventModel.Instance.GetEventState(GameStatusEventID) != EventState.InActivity)
        {
            DisplayDialog(0, dialogCloseCallback);
            return;
        }
        EventModel.SetIfAny(GameStatusEventID, EventState.Activity);
        base.DisplayStartDialog(dialogCloseCallback);
    }

    protected override void GameInputHandle()
    {
        if (InputControl.GetAKeyDownInGamePlaySystem())
            Press(changeBtn);
        else if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            Press(leftRotationBtn);
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            Press(rightRotationBtn);

        static void Press(LittleGameMouseOperButton? button) => button?.OnClicked();
    }

    protected override void OnGameReset() { }

    private static bool IsAchieved(ClockResult result) =>
        result.IsPassedEventID != 0 && EventModel.Instance.GetEventState(result.IsPassedEventID) != EventState.InActivity;

    private void ChangePointIndex(int index)
    {
        if (pointerList is [])
            return;
        pointerList[pointIndex].CurrentState = SpriteSetter.State.Normal;
        pointIndex = pointerList.Wrap(index);
        pointerList[pointIndex].CurrentState = SpriteSetter.State.High;
    }
}

/// <summary>A time that the hands can show.</summary>
public sealed class ClockResult
{
    /// <summary>Active once it has been met. 0 to meet it again each time.</summary>
    [RefersTo<EventExDefine>] public int IsPassedEventID { get; set; }

    /// <summary>What happens then.</summary>
    [RefersTo<EventExDefine>] public int PushEventID { get; set; }

    /// <summary>What the puzzle asks for while this one is next; 0 for nothing new.</summary>
    [RefersTo<LocalizationDefineDefine>] public int Aim { get; set; }

    /// <summary>Hours, whichever hand shows them. One that is listed twice needs two hands.</summary>
    public List<int> Result { get; set; } = [];

    public bool IsShownBy(IEnumerable<int> hands)
    {
        var left = hands.ToList();
        return Result.TrueForAll(left.Remove);
    }
}
