/*
 * Runs a puzzle in which teeth are picked by keys or pointer and pushed back into the jaw. Keys
 * move the focus or press the focused tooth, and a pointer press reaches the game through the
 * tooth's host reference; both end in OnToothClicked. That starts one of two coroutines, which
 * hold IsLoseControl while they run, so presses can't overlap. The teeth keep their own drawn-back
 * state, while the game counts right presses and compares the count with the length of the answer.
 */
namespace Duskwharf;

/// <summary>Two rows of five teeth. The right ones, pressed in one go and in any order, open the mouth; a wrong one brings all out again.</summary>
public sealed class MonkeyToothGame : BaseLittleGame
{
    /// <summary>Has the states "Chin_Right" and "Chin_Wrong".</summary>
    public required Animator GameAnimator;

    /// <summary>Has the state "Wrong_Right".</summary>
    public required Animator EyesAnimator;

    public AudioSource? AudioToothSelect;

    /// <summary>
    /// List each tooth once: RightNum is compared with the count, and a drawn-back tooth can't be
    /// pressed again to make up for a duplicate.
    /// </summary>
    public List<MonkeyTooth> CorrectAnswer = [];

    private const int RowLength = 5;
    private const float RightSeconds = 0.45f, WrongSeconds = 0.6f, ShutSeconds = 0.35f, EndSeconds = 1.2f;

    private List<MonkeyTooth> ToothList = [];
    private int RightNum, focus;

    // Passes over teeth that are drawn back.
    private int ToothIndex
    {
        get => focus;
        set
        {
            if (value != focus)
            {
                ToothList[focus].ToothStatus = MonkeyTooth.Status.Normal;
                // The direction comes from the value before it is wrapped, so a step right from
                // the last tooth still searches to the right. With 4 and 5 drawn back, a step from
                // 3 starts at 4 and stops at 6.
                var (step, first) = (value > focus ? 1 : -1, Wrap(value));
                for (focus = first; ToothList[focus].IsContractive;)
                {
                    focus = Wrap(focus + step);
                    // Back at the first candidate, all teeth are drawn back; without this the
                    // search would not end.
                    if (focus == first)
                        break;
                }
            }
            ShowFocus();
        }
    }

    public void OnToothClicked(MonkeyTooth tooth)
    {
        if (IsLoseControl)
            return;
        if (tooth.IsContractive)
        {
            PuzzleSounds.Wrong();
            return;
        }
        ToothIndex = ToothList.IndexOf(tooth);
        RunNow(CorrectAnswer.Contains(tooth) ? OnClickRight(tooth) : OnClickWrong(tooth));
    }

    protected override void GameInitialize()
    {
        // The order of the list is the layout: indexes 0 to 4 are the upper row, 5 to 9 the lower
        // one.
        ToothList = Object.AllBelow<MonkeyTooth>();
        ToothList.ForEach(tooth => tooth.HostGame = this);
    }

    protected override void OnGameStarted()
    {
        ShowFocus();
    }

    protected override void GameInputHandle()
    {
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            ToothIndex--;
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            ToothIndex++;
        else if (InputControl.GetUpAxisSingleTimeInGamePlaySystem() && ToothIndex >= RowLength)
            ToothIndex -= RowLength;
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem() && ToothIndex < RowLength)
            ToothIndex += RowLength;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            OnToothClicked(ToothList[ToothIndex]);
    }

    protected override void OnGameReset()
    {
        BringOut();
        ShowFocus();
    }

    private void ShowFocus() => ToothList[focus].ToothStatus = MonkeyTooth.Status.Focus;

    private void BringOut()
    {
        ToothList.ForEach(drawn => drawn.ComeOut());
        RightNum = 0;
    }

    private int Wrap(int index) => ToothList.Wrap(index);

    private IEnumerator OnClickRight(MonkeyTooth tooth)
    {
        IsLoseControl = true;
        RightNum++;
        tooth.DrawBack();
        yield return Wait.Seconds(RightSeconds);
        // Control comes back only while teeth are missing. With three in the answer, the first two
        // presses return it and the third leaves it locked through the opening.
        if (RightNum < CorrectAnswer.Count)
        {
            IsLoseControl = false;
            yield break;
        }
        Solve(Open());
    }

    private IEnumerator Open()
    {
        GameAnimator.Play("Chin_Right");
        EyesAnimator.Play("Wrong_Right");
        yield return Wait.Seconds(EndSeconds);
    }

    private IEnumerator OnClickWrong(MonkeyTooth tooth)
    {
        IsLoseControl = true;
        // DrawBack takes the focus look away as well, so ShowFocus has to restore it at the end,
        // which plays the select sound again.
        tooth.DrawBack();
        yield return Wait.Seconds(WrongSeconds);
        BringOut();
        GameAnimator.PlayFromStart("Chin_Wrong");
        yield return Wait.Seconds(ShutSeconds);
        ShowFocus();
        IsLoseControl = false;
    }
}

public sealed class MonkeyTooth : Component, IPointerDown
{
    /// <summary>Has the states "P1", back into the jaw, and "P2", out again.</summary>
    public required Animator ToothAnimator;

    public required SpriteRenderer TargetGraphic;
    public Sprite? NormalSprite, FocusSprite;

    public enum Status
    {
        Normal,
        Focus,
    }

    [NotData]
    public MonkeyToothGame? HostGame { get; set; }

    public bool IsContractive { get; private set; }

    [NotData]
    public Status ToothStatus
    {
        get;
        set
        {
            // Compared before the field is overwritten, so showing the focus on a tooth that
            // already has it stays silent.
            if (value == Status.Focus && field != value)
                HostGame?.AudioToothSelect?.Play();
            field = value;
            TargetGraphic.Sprite = value == Status.Focus ? FocusSprite : NormalSprite;
        }
    }

    public void DrawBack()
    {
        ToothStatus = Status.Normal;
        IsContractive = true;
        ToothAnimator.Play("P1");
    }

    public void ComeOut()
    {
        // BringOut calls this for all teeth, and those that never went in must not play "P2".
        if (!IsContractive)
            return;
        IsContractive = false;
        ToothAnimator.Play("P2");
    }

    public void OnPointerDown(PointerInfo pointer) => HostGame?.OnToothClicked(this);
}
