/*
 * Shows the results of combining, lets an inference be joined further or taken back, and shows the
 * conclusion. ResultCard picks the picture, and its subclasses add their own animations for each
 * status. Revoking runs from OnFrame through BeginRevoke to WaitForCancel, which hands the piece
 * to the board when its animation ends. Until then IsRevoking and the routine in the slot must be
 * cleared together, as BreakRevoke and OnDeselected do.
 */
namespace Duskwharf.EarlierBoard;

/// <summary>A result whose picture shows whether something is lacking.</summary>
public abstract class ResultCard : BaseFactor
{
    private Sprite? SpriteDef;
    private Image IconDefect = null!;
    private bool IsInit = true;

    protected override void InitFactorByDataDefine()
    {
        base.InitFactorByDataDefine();
        (Icon, IconDefect) = (Object.Need<Image>("Icon/IconType"), Object.Need<Image>("Icon/IconDefect"));
        // Taken before any status is set, since OnStatuUpdated overwrites the icon.
        SpriteDef = Icon.Sprite;
    }

    protected virtual Sprite? Picture => IsIncompelete ? IconDefect.Sprite : SpriteDef;

    protected override void OnStatuUpdated()
    {
        // The picture is chosen at the first status, and again at FRESH, which the board sets
        // after joining a piece to an existing result, when it may have become complete.
        if (IsInit || VisionStatu == FactorStatu.FRESH)
        {
            Icon.Sprite = Picture;
            ShowWords(Icon.Sprite != IconDefect.Sprite);
        }
        IsInit = false;
        if (VisionStatu == FactorStatu.FRESH)
            Select();
        else if (VisionStatu == FactorStatu.SELECTED)
            Routines.Run(PlaySelectAnim(), this);
    }
}

/// <summary>What follows from a pair. Any can be taken back with the mouse, and a sound one also by a key, held for a while.</summary>
public sealed class Inference : ResultCard
{
    private readonly Slot revoking = new();
    private Image IconError = null!;

    public bool IsPositive => DataDefine.Type == FactorType.PositiveInference;

    public bool IsRevoking { get; private set; }

    protected override string _SelectAnimName => "InferencesChoiceOpen";
    protected override string _SelectLoopAnimName => "InferencesChoiceLoop";
    protected override string _DeselectAnimName => "InferencesChoiceClose";
    protected override string _UncomposableAnimName => "InferencesNot";

    /// <summary>
    /// A wrong inference shows its error picture whether or not it is complete.
    /// </summary>
    protected override Sprite? Picture => IsPositive ? base.Picture : IconError.Sprite;

    public override bool OnClicked()
    {
        if (!IsPositive)
            return false;
        // After the refusal the next test returns false as well, since this status is neither of
        // the two it lets through.
        if (ActualStatu == FactorStatu.UNCOMPOSABLE)
            Refuse();
        if (ActualStatu != FactorStatu.SELECTED && !(ActualStatu == FactorStatu.ALREADY_COMBINED && Board.LacksSomething(AnswerFactorID)))
            return false;
        Play("InferencesPress");
        return true;
    }

    public void BeginRevoke()
    {
        // A second start would replace the routine in the slot, and the first could no longer be
        // stopped.
        if (IsRevoking || Board.IsPassed)
            return;
        IsRevoking = true;
        SetIconAlph(1);
        revoking.Routine = Routines.Run(WaitForCancel(), this);
    }

    /// <summary>It was let go too early.</summary>
    public void BreakRevoke()
    {
        if (!IsRevoking)
            return;
        IsRevoking = false;
        revoking.Stop();
        // Only a piece that is still selected goes back to its loop.
        if (!IsDeselect)
            Play(_SelectLoopAnimName);
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        IsRevoking = false;
        revoking.Stop();
    }

    public override void OnPointerClick(PointerInfo pointer)
    {
        // A click during the hold must not also count as a press.
        if (!IsRevoking)
            base.OnPointerClick(pointer);
    }

    protected override void InitFactorByDataDefine()
    {
        base.InitFactorByDataDefine();
        IconError = Object.Need<Image>("Icon/IconError");
    }

    protected override void OnStatuUpdated()
    {
        // The base may select the piece, so the tests below read whatever status stands after it.
        base.OnStatuUpdated();
        if (VisionStatu == FactorStatu.COMPOSITE)
            Play(IsDeselect ? "InferencesChoiceOk2" : "InferencesChoiceOk");
        else if (VisionStatu == FactorStatu.UNCOMPOSABLE || (VisionStatu == FactorStatu.UNSELECTED && !IsPositive))
            Play("InferencesDef");
        else if (VisionStatu is FactorStatu.UNSELECTED or FactorStatu.ALREADY_COMBINED)
            Play("InferencesLoop");
    }

    // The result that has just been completed keeps the focus; one that was joined into another is used up.
    protected override void OnCombinedSuccesss()
    {
        // They are equal when this piece is itself the result being added to. It then stays
        // unused, and only the first piece is settled as combined.
        if (Board.LastReasonOutID != ID)
        {
            base.OnCombinedSuccesss();
            return;
        }
        Board.FirstCompositeFactor?.Owner.Settle(FactorStatu.ALREADY_COMBINED);
        Routines.Run(PlaySelectAnim(), this);
        Board.OnFactorReasonOut();
    }

    protected override void OnFrame()
    {
        if (Board.CurrentFocusFactor != this)
            return;
        // Button 1 has two uses: over this piece with no first choice waiting it starts the
        // revoking, otherwise it steps back. IsLoseFocus is set only for a press outside the
        // piece.
        if (Mouse.Down(1) && IsUnderPointer && Board.FirstCompositeFactor is null)
            BeginRevoke();
        else if (Mouse.Down(1))
            OnBKeyDown(Board.IsLoseFocus = !IsUnderPointer);
        else if (InputControl.GetChapterUIQuitKeyDown())
            OnBKeyDown(isLoseFocus: false);
        if (Mouse.Up(1))
            BreakRevoke();
    }

    private void OnBKeyDown(bool isLoseFocus)
    {
        // Stepping back goes one stage at a time: a waiting first choice is dropped before the
        // board can be closed.
        if (Board.FirstCompositeFactor is not null)
            Board.CancelFirstChoice(isLoseFocus);
        else if (!IsRevoking)
            ReasoningManager.Instance!.CloseReasoningGraph();
    }

    private IEnumerator WaitForCancel()
    {
        // It may just have been selected.
        yield return Anim.WaitEnd(VisionAnimator, _SelectAnimName);
        Play("InferencesRevoke");
        yield return Anim.WaitEnd(VisionAnimator);
        // Cleared before the board acts, so that letting the button go afterwards does nothing in
        // BreakRevoke.
        IsRevoking = false;
        Settle(FactorStatu.NONE);
        Board.OnInferenceCancel(this);
    }
}

/// <summary>The answer to the case. It is never pressed.</summary>
public sealed class Conclusion : ResultCard
{
    protected override string _SelectAnimName => "ConclusionsChoiceOpen";
    protected override string _SelectLoopAnimName => "ConclusionsChoiceDef";
    protected override string _DeselectAnimName => "ConclusionsChoiceClose";
    /// <summary>
    /// The empty name makes a refusal play nothing.
    /// </summary>
    protected override string _UncomposableAnimName => "";

    public override bool OnClicked() => false;

    protected override void OnStatuUpdated()
    {
        // The base handles FRESH and SELECTED; the other statuses not named below change no
        // animation.
        base.OnStatuUpdated();
        if (VisionStatu is FactorStatu.UNSELECTED or FactorStatu.UNCOMPOSABLE)
            Play("ConclusionsDef");
    }
}
