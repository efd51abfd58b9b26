namespace Duskwharf;

/// <summary>
/// One row of bottles. Green ones go only towards its end and red ones only towards its start: into an empty slot beside them,
/// or over one bottle into the slot behind it. Nothing is kept, so it begins anew each time it is opened.
/// </summary>
public sealed class SwapWinebottleGame : BaseLittleGame, IPointerDrop<CellaretSlotPosition, CellaretSlotPosition>
{
    /// <summary>Shown at the start: what the row should become.</summary>
    public required Animator TargetAnimator;

    public required InquirySystemTip GameTip;
    public required AudioSource AudioChoose;

    /// <summary>What each slot must hold in the end.</summary>
    public List<BottleCategory> CorrectAnswer = [];

    private const int CannotMoveText = 114104;
    private const int FramesToStart = 2;
    private const float TargetSeconds = 4.2f, TakeSeconds = 0.517f, PutSeconds = 0.5f;

    private readonly Slot BottlePosSwapTask = new();
    private List<CellaretSlotPosition> SlotPostionList = [];

    public enum BottleCategory
    {
        None,
        Green,
        Red,
    }

    /// <summary>The selected slot. It goes round at both ends of the row.</summary>
    [NotData]
    public int SlotPositionIndex
    {
        get;
        set
        {
            SelectedSlotPostion.CurStatus = CellaretSlotPosition.Status.Normal;
            field = SlotPostionList.Wrap(value);
            SelectedSlotPostion.CurStatus = CellaretSlotPosition.Status.Focus;
            AudioChoose.Play();
        }
    }

    private CellaretSlotPosition SelectedSlotPostion => SlotPostionList[SlotPositionIndex];

    private bool IsCorrect => SlotPostionList.Select(slot => slot.BottleCategory).SequenceEqual(CorrectAnswer);

    /// <summary>Where the bottle of a slot can go; null when it has to stay.</summary>
    public static int? FindTarget(IReadOnlyList<BottleCategory> row, int index)
    {
        var step = row[index] == BottleCategory.Green ? 1 : -1;
        return IsEmpty(index + step) ? index + step : IsEmpty(index + 2 * step) ? index + 2 * step : null;

        bool IsEmpty(int place) => place >= 0 && place < row.Count && row[place] == BottleCategory.None;
    }

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        SetUp(def, templateId);
        Routines.Run(ShowTarget(), this);
    }

    public void OnPosistionSelect(int index)
    {
        if (!IsLoseControl)
            SlotPositionIndex = index;
    }

    public void OnPosistionClicked(int index)
    {
        if (!IsLoseControl && index == SlotPositionIndex)
            TrySwapBottle();
    }

    /// <summary>A bottle can go to one slot at most, so that a drag anywhere else is refused.</summary>
    public void OnPointerDrop(CellaretSlotPosition from, CellaretSlotPosition to)
    {
        if (!IsLoseControl && from == SelectedSlotPostion)
            TrySwapBottle(SlotPostionList.IndexOf(to));
    }

    /// <summary>The pointer has let go, wherever it is now.</summary>
    public void OnPointerReleased() => SelectedSlotPostion.CurStatus = CellaretSlotPosition.Status.Normal;

    // It explains itself on a page of its own board.
    protected override void InstallHelp() { }

    protected override void GameInitialize()
    {
        SlotPostionList = [.. Object.AllBelow<CellaretSlotPosition>().Where(slot => slot.Object.Active)];
        SlotPostionList.ForEach(slot => slot.Initialize(this));
    }

    protected override void MouseOperViewInitialize()
    {
        base.MouseOperViewInitialize();
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Reset, Reset);
    }

    protected override void OnGameStarted() => SelectedSlotPostion.CurStatus = CellaretSlotPosition.Status.Normal;

    protected override void GameInputHandle() { }

    protected override void OnGameReset() => _MouseOperView?.OnButtonClicked(MouseOperKeyMap.Reset);

    private void TrySwapBottle(int? wanted = null)
    {
        if (SelectedSlotPostion.BottleCategory == BottleCategory.None)
            return;
        if (FindTarget([.. SlotPostionList.Select(slot => slot.BottleCategory)], SlotPositionIndex) is { } target && (wanted ?? target) == target)
            BottlePosSwapTask.Routine = RunNow(MoveBottleToTargetPostion(target));
        else
            GameTip.Show(CannotMoveText);
    }

    // The key flashes first, and a bottle may have set off meanwhile.
    private void Reset()
    {
        if (IsLoseControl)
            return;
        SlotPostionList.ForEach(slot => slot.DoReset());
        SlotPositionIndex = 0;
        SelectedSlotPostion.CurStatus = CellaretSlotPosition.Status.Normal;
    }

    private IEnumerator ShowTarget()
    {
        for (var i = 0; i < FramesToStart; i++)
            yield return null;
        IsLoseControl = true;
        TargetAnimator.Object.Active = true;
        yield return Wait.Seconds(TargetSeconds);
        DisplayStartDialog(OnGameStarted);
    }

    private IEnumerator MoveBottleToTargetPostion(int target)
    {
        IsLoseControl = true;
        var from = SelectedSlotPostion;
        from.CurStatus = CellaretSlotPosition.Status.Normal;
        from.PlayInAnim();
        yield return Wait.Seconds(TakeSeconds);

        var bottle = from.BottleCategory;
        from.BottleCategory = BottleCategory.None;
        SlotPositionIndex = target;
        SelectedSlotPostion.CurStatus = CellaretSlotPosition.Status.Normal;
        SelectedSlotPostion.BottleCategory = bottle;
        SelectedSlotPostion.PlayOutAnim();
        yield return Wait.Seconds(PutSeconds);

        if (!IsCorrect)
        {
            IsLoseControl = false;
            yield break;
        }
        Solve();
    }
}
