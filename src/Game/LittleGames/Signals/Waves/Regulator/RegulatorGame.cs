namespace Duskwharf;

/// <summary>
/// A signal regulator. It warms up when the first one is opened; it lacks two chips; and when these are in, its waves can be
/// tuned. Both regulators of the town keep the same record.
/// </summary>
public abstract class RegulatorGame : TuningGame
{
    public const int FIRST_CHIP_EVENT_ID = 200161, SECOND_CHIP_EVENT_ID = 200162, REQUIRED_CHIPS_COUNT = 2;

    public required SceneObject RepairView;

    /// <summary>Has the state "WaverLoading".</summary>
    public required Animator LoadingAnimator;

    /// <summary>Each has the states "Ready" and "Repaired".</summary>
    public required Animator FirstChipAnimator, SecondChipAnimator;

    /// <summary>Shows when both chips are in.</summary>
    public required CanvasGroup RepairedIcon;

    /// <summary>Shown while chips are missing.</summary>
    public SceneObject? RepaireViewTip;

    public enum GameDialogState
    {
        FIRST_INTO_REPAIRE_VIEW,
        CHIP_REPAIRE_FINISHED,
        FIRST_INTO_OSCILLOGRAM_VIEW,
        GAME_PASSED,
    }

    protected enum ChipLoadStatu
    {
        NotGet,
        JustGet,
        LoadAlready,
    }

    protected static RegulatorGameData ArchiveData => PlayerSys.Instance.Archive!.RegulatorGame ??= new();

    private static bool IsChipAssembled => ArchiveData.ItemSetupEventIds.Count == REQUIRED_CHIPS_COUNT;

    /// <summary>Not before it is repaired.</summary>
    public override bool AsksBeforeLeaving => !RepairView.Active && base.AsksBeforeLeaving;

    protected override void Open() => RunNow(LoadViewByGameStatus());

    /// <summary>The repair view has been seen for the first time, and its line read.</summary>
    protected virtual void OnFirstVisitOver() { }

    /// <summary>Called when a visit finds the chips in these states.</summary>
    protected virtual void OnChipsLoaded(ChipLoadStatu processor, ChipLoadStatu decoder) { }

    /// <summary>The chips are in; whether the tuning view has a line of its own this time.</summary>
    protected abstract bool TakeFirstLook();

    /// <summary>Goes on at once where the row has no such line.</summary>
    protected void DisplayDialog(GameDialogState state, Action? then)
    {
        if (Config.DialogTextList.ElementAtOrDefault((int)state) is > 0 and var line)
            ShowLine(line, then);
        else
            then?.Invoke();
    }

    protected void SetChips() => OnChipsLoaded(SetChip(FIRST_CHIP_EVENT_ID), SetChip(SECOND_CHIP_EVENT_ID));

    private IEnumerator LoadViewByGameStatus()
    {
        if (PlayerSys.Instance.Archive is not { } archive)
            yield break;
        if (archive.RegulatorGame is null)
        {
            EnableBtn(false);
            LoadingAnimator.Object.Active = true;
            yield return AnimatorUtil.WaitForAnimPlayOver(LoadingAnimator, "WaverLoading");
            LoadingAnimator.Object.Active = false;
            archive.RegulatorGame = new();
            EnableBtn(true);
        }
        if (!IsChipAssembled)
        {
            OpenRepairView();
            yield break;
        }
        FirstChipAnimator.Play("Ready");
        SecondChipAnimator.Play("Ready");
        OpenTuningView(isJustRepaired: false);
    }

    private void OpenRepairView()
    {
        RepairView.Active = true;
        RepaireViewTip?.Active = true;
        if (ArchiveData.IsRepairViewEntered)
        {
            SetChips();
            return;
        }
        ArchiveData.IsRepairViewEntered = true;
        DisplayDialog(GameDialogState.FIRST_INTO_REPAIRE_VIEW, OnFirstVisitOver);
    }

    private ChipLoadStatu SetChip(int chip)
    {
        if (ArchiveData.ItemSetupEventIds.Contains(chip))
        {
            AnimatorOf(chip).Play("Ready");
            return ChipLoadStatu.LoadAlready;
        }
        if (EventModel.Instance.GetEventState(chip) != EventState.Activity)
            return ChipLoadStatu.NotGet;
        RunNow(PlayChipLoadAnim(chip));
        return ChipLoadStatu.JustGet;
    }

    private IEnumerator PlayChipLoadAnim(int chip)
    {
        var other = chip == FIRST_CHIP_EVENT_ID ? SECOND_CHIP_EVENT_ID : FIRST_CHIP_EVENT_ID;
        yield return AnimatorUtil.WaitForAnimPlayOver(AnimatorOf(chip), "Repaired");
        ArchiveData.ItemSetupEventIds.Add(chip);
        if (IsChipAssembled)
        {
            RepairedIcon.Alpha = 1;
            RepaireViewTip?.Active = false;
            DisplayDialog(GameDialogState.CHIP_REPAIRE_FINISHED, () => OpenTuningView(isJustRepaired: true));
        }
        else if (EventModel.Instance.GetEventState(other) != EventState.Activity)
        {
            OnChipsLoaded(Loaded(FIRST_CHIP_EVENT_ID), Loaded(SECOND_CHIP_EVENT_ID));
        }

        static ChipLoadStatu Loaded(int chip) => ArchiveData.ItemSetupEventIds.Contains(chip) ? ChipLoadStatu.LoadAlready : ChipLoadStatu.NotGet;
    }

    private Animator AnimatorOf(int chip) => chip == FIRST_CHIP_EVENT_ID ? FirstChipAnimator : SecondChipAnimator;

    private void OpenTuningView(bool isJustRepaired)
    {
        RepairView.Active = false;
        _GamePlayView.Display();
        if (isJustRepaired && TakeFirstLook())
            DisplayDialog(GameDialogState.FIRST_INTO_OSCILLOGRAM_VIEW, () => _GamePlayView.IsGameQuiescing = false);
        else
            _GamePlayView.IsGameQuiescing = false;
    }
}
