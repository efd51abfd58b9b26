/*
 * Turns plates by the step list of the pressed button and waits until they all rest before judging
 * the result. OnAdjustButtonClicked sets the two counters and starts the turns. Each plate takes
 * control away as it starts and reports to OnPlateUpdate as it ends. The last report either gives
 * control back or solves the game.
 */
namespace Duskwharf;

/// <summary>Buttons turn several plates at once. After a press, every plate has to stand within its interval.</summary>
public sealed class IntervalDialPlateGame : AdjustConsole
{
    private List<IntervalDialPlate> DialPlateList = [];
    /// <summary>
    /// Both belong to the current press: how many plates it turns, and how many of them have come
    /// to rest.
    /// </summary>
    private int NeedUpdatePlateNum, UpdatedPlateNum;

    public bool IsGamePassed => DialPlateList.TrueForAll(plate => plate.IsInCorrectInterval);

    public void OnAdjustButtonClicked(DialPlateAdjustButton button)
    {
        button.TargetAnimator?.PlayFromStart("Button_R");
        var steps = button.DialPlateChangeConfig;
        if (steps.Count > DialPlateList.Count)
            Log.WarnOnce($"{button} turns {steps.Count} plates, and there are {DialPlateList.Count}.", button);
        // Pairs plates and steps by position, and Zip drops what is left over on either side.
        // Steps of 1, 0 and -2 turn the first and third plates, so two reports are awaited.
        var turned = DialPlateList.Zip(steps).Where(pair => pair.Second != 0).ToList();
        (UpdatedPlateNum, NeedUpdatePlateNum) = (0, turned.Count);
        turned.ForEach(pair => pair.First.OnValueChanged(pair.Second));
    }

    /// <summary>A plate has come to rest.</summary>
    public void OnPlateUpdate()
    {
        // Plates can finish at different times, so only the last one goes on from here.
        if (++UpdatedPlateNum != NeedUpdatePlateNum)
            return;
        if (!IsGamePassed)
        {
            IsLoseControl = false;
            return;
        }
        SelectButton?.ButtonStatus = AdjustButton.Status.Normal;
        Solve();
    }

    protected override void GameInitialize()
    {
        base.GameInitialize();
        DialPlateList = Object.AllBelow<IntervalDialPlate>();
        DialPlateList.ForEach(plate => plate.Initialize(this));
    }

    protected override void Navigate()
    {
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            SelectButtonIndex--;
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            SelectButtonIndex++;
    }
}

/// <summary>Acts as soon as it is pressed.</summary>
public sealed class DialPlateAdjustButton : AdjustButton
{
    /// <summary>Has the state "Button_R".</summary>
    public Animator? TargetAnimator;

    /// <summary>For each plate the steps that it turns clockwise; 0 leaves it alone.</summary>
    public List<int> DialPlateChangeConfig = [];

    public override void Press()
    {
        // Control is off while plates turn, so a press in that time is ignored and cannot reset
        // the counters.
        if (CanBeUsed && ButtonStatus == Status.Selected)
            OnClicked();
    }

    /// <summary>It may be selected while the plates turn.</summary>
    public override void OnPointerEnter(PointerInfo pointer) => HostGame?.SelectButtonIndex = Object.SiblingIndex;

    /// <summary>
    /// The cast demands that this button sits on an IntervalDialPlateGame.
    /// </summary>
    protected override void OnClicked() => ((IntervalDialPlateGame)HostGame!).OnAdjustButtonClicked(this);
}

public sealed class IntervalDialPlate : Component
{
    public required SceneObject PlateIndicator;

    /// <summary>For each turn, however far.</summary>
    public float SingleRotationTime = 0.5f;

    public int TotalScaleNum = 8;
    public int InitScale;

    /// <summary>Both belong to it.</summary>
    public int CorrectIntervalMinValue, CorrectIntervalMaxValue;

    private IntervalDialPlateGame? HostGame;
    private bool isTurning;
    private int LevelValue;

    public bool IsInCorrectInterval => CorrectIntervalMinValue <= LevelValue && LevelValue <= CorrectIntervalMaxValue;

    /// <summary>
    /// Whole degrees by integer division: 8 marks give 45 each. A count that divides 360 keeps the
    /// marks even all round.
    /// </summary>
    private int SingLevelRotateValue => 360 / TotalScaleNum;

    public void Initialize(IntervalDialPlateGame host)
    {
        (HostGame, LevelValue) = (host, InitScale);
        // Clockwise is negative, so mark 3 of 8 stands at -135.
        PlateIndicator.LocalAngle = -SingLevelRotateValue * LevelValue;
    }

    public void OnValueChanged(int steps)
    {
        // A turn refused here sends no report, so the caller must count only plates that really
        // turn.
        if (steps != 0 && !isTurning)
            RunNow(UpdateIndicator(steps));
    }

    private IEnumerator UpdateIndicator(int steps)
    {
        (isTurning, HostGame!.IsLoseControl) = (true, true);
        // Taken before the level changes, as the turn has to start from the old mark.
        var from = -SingLevelRotateValue * LevelValue;
        // The second remainder keeps the level from 0 to TotalScaleNum - 1 for backward steps too.
        // From 1 by -3 with 8 marks, the first gives -2, adding 8 gives 6, and 6 stays.
        LevelValue = ((LevelValue + steps) % TotalScaleNum + TotalScaleNum) % TotalScaleNum;
        PlateIndicator.LocalAngle = from;
        // Turns by the steps and not to the new level, so passing zero does not send the hand back
        // the long way. From mark 7, two steps go from -315 on by 90 degrees, and the next line
        // writes -45 for mark 1, the same direction.
        yield return Tween.Turn(PlateIndicator, PlateIndicator.LocalAngle - SingLevelRotateValue * steps, SingleRotationTime, Ease.Smooth);
        PlateIndicator.LocalAngle = -SingLevelRotateValue * LevelValue;
        // Cleared before the report, which may give control back and so allow the next turn.
        isTurning = false;
        HostGame.OnPlateUpdate();
    }
}
