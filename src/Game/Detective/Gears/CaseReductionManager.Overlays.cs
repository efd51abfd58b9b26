using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

// The guide, the way out, the hints, and the ending.
public sealed partial class CaseReductionManager
{
    public required LittleGameTipView OperTipView;
    public required CustomUIButton CloseButton;
    public required GearGuideButton GuideButton;
    public required GearDetailView GearDetailView;
    public required InquirySystemTip SystemTip;

    /// <summary>Shown while the board lacks gears.</summary>
    public required SceneObject GearNotEnoughTip;

    /// <summary>The keys of the board, shown a moment after it has opened.</summary>
    public required SceneObject OperationTip, OperViewRoot;

    /// <summary>Covers the screen when a case is solved.</summary>
    public required Image CGMask;

    /// <summary>Lies below the hands. What a case has shown passes there.</summary>
    public required FilmScreen Crystal;

    public required FilmSkip CrystalSkip;

    /// <summary>The camera's: "Away", and "Near" for the film.</summary>
    public required Animator Nearer;

    private const float StepSeconds = 0.333f, ClockSeconds = 3.175f, FadeSpeed = 2.575f, AfterRewardSeconds = 1;

    private readonly Slot ending = new(), film = new();
    private Action? stopListeningToOverlays;

    /// <summary>The guide lies over the board.</summary>
    [NotData]
    public bool IsUIOpen { get; private set; }

    public void OnUIOpen()
    {
        (IsUIOpen, CloseButton.IsLoseControl) = (true, true);
    }

    public void OnUIClosed()
    {
        if (!GamePlayViewRoot.Active)
            return;
        UnderwayCaseView?.IsInputDisable = false;
        (IsUIOpen, CloseButton.IsLoseControl) = (false, false);
    }

    public void ShowTipView()
    {
        // Under the card of a new gear it would get the keys, and the card none.
        if (TipsView.Object.Active)
        {
            Later(HintAfterSeconds, ShowTipView);
            return;
        }
        OperTipView.Open();
        OnUIOpen();
    }

    /// <summary>The ending of a solved case. It belongs to the bench, since its events may bring the next board.</summary>
    public void PlayEnding(CaseReductionView board)
    {
        // Solved before its events run: they may give the first gear of the next case, or save.
        board.MarkAsPassed();
        var row = board.ConfigDataDefine;
        ending.Routine = Routines.Run(MaskLayerFadeIn(EventTreeManager.Instance.Owe(row.SuccEventIds, story => story.CaseID = row.ID)), this);
        PlayerSys.Instance.SaveInPassing(isSafe: false);
    }

    /// <summary>Shows again what a save has interrupted.</summary>
    public void ShowEnding(int caseId)
    {
        Data.ArchiveData.CurrentGraphID = caseId;
        OpenUnderwayGraph();
        if (GamePlayViewRoot.Active)
            UnderwayCaseView!.OnCasePassed();
        else
            NewEventListener.PushAll(DataConfigContainer.Tables.GetGearReasoningGraphByID(caseId)?.SuccEventIds ?? []);
    }

    /// <summary>The train turns, and nobody knows yet whether it is the right one.</summary>
    public bool IsAtAMove => !ending.Running && UnderwayCaseView is { IsInTransmission: true };

    // The gears stay where they are, so there is nothing to ask her.
    private void PutAway()
    {
        if (!TakesPress() || (UnderwayCaseView?.LetGo() == true && Pointers.IsKey))
            return;
        UnderwayCaseView?.IsInputDisable = true;
        CloseUnderwayGraph();
    }

    private void ListenToOverlays()
    {
        StopListeningToOverlays();
        stopListeningToOverlays = EventDispatcher.Lend(OnTipViewClosed, OnUIClosed) + EventDispatcher.Lend(OnDialogViewClose, OnUIClosed);
    }

    private void StopListeningToOverlays()
    {
        stopListeningToOverlays?.Invoke();
        stopListeningToOverlays = null;
    }

    private void HideOverlays()
    {
        IsUIOpen = OperTipView.Object.Active = GearDetailView.Object.Active = SystemTip.Object.Active = false;
    }

    private void ShowOperationTip() => OperationTip.Active = OperViewRoot.Active = true;

    private void HideOperationTip() => OperationTip.Active = OperViewRoot.Active = false;

    private IEnumerator PassBelowTheCrystal(string board)
    {
        if (Resources.Load<Film>($"gears/{board}/film") is not { } shown)
            yield break;
        Nearer.PlayFromStart("Near");
        PassClock.PlayFromStart(board);
        CrystalSkip.Begin();
        Crystal.Place = 0;
        film.Routine = RunNow(Crystal.Show(shown));
        while (film.Running && !CrystalSkip.IsSkipped)
            yield return null;
        film.Stop();
    }

    private void ClearMask()
    {
        film.Stop();
        CrystalSkip.End();
        Crystal.Clear();
        Nearer.Play("Away");
        CGMask.Color = CGMask.Color with { A = 0 };
        CGMask.Object.Active = false;
    }

    private IEnumerator MaskLayerFadeIn(Debt owed)
    {
        (ReductionButton.Object.Active, GuideButton.Object.Active, CloseButton.Object.Active) = (false, false, false);
        PassClock.Play("ClockRotation");
        yield return Wait.Seconds(ClockSeconds);
        yield return PassBelowTheCrystal(UnderwayCaseView!.ConfigDataDefine.TemplateName);
        for (CGMask.Object.Active = true; CGMask.Color.A < 1 && GamePlayViewRoot.Active; CGMask.Color = CGMask.Color with { A = Math.Min(1, CGMask.Color.A + FadeSpeed * Clock.Step) })
            yield return null;

        owed.Pay();
        yield return Wait.Seconds(AfterRewardSeconds);
        while (TipsView.Object.Active)
            yield return null;
        if (GamePlayViewRoot.Active)
            CloseUnderwayGraph();
    }
}
