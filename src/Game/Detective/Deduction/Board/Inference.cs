/*
 * Handles the pieces that come out of a combination: their completion, and the taking back of
 * inferences. When a result is just got, CheckIsIncomplete sets the defect mark and, if nothing is
 * lacking, starts a routine that plays an animation and then brings the dialog line and the event.
 * An Inference can be held: BeginRevoke starts a routine that ends in OnFactorRevoke unless
 * BreakRevoke stops it first. A complete Conclusion sets IsFinalResultGetted, which locks the
 * board. Initialize comes before all this, as it finds the objects that CheckIsIncomplete
 * switches.
 */
namespace Duskwharf.ReasoningSystem;

/// <summary>What others make together. It says what it is once it is complete, and then tells the story.</summary>
public abstract class ResultCard : ReasoningFactor
{
    private readonly Slot celebrating = new();

    // What it has yet to tell; 0 for nothing.
    private int line, next;

    /// <summary>It has just been completed, and has yet to tell the story.</summary>
    public bool IsCelebrated => celebrating.Running;

    /// <summary>Marks one that lacks something.</summary>
    protected SceneObject _GraphicDefect { get; set; } = null!;

    protected abstract string _PerfectAnimName { get; }

    /// <summary>
    /// Kept apart from IsIncomplete, so that a kind can go without the mark and still count as
    /// incomplete. The words show whenever this is false.
    /// </summary>
    protected virtual bool ShowsDefect => IsIncomplete;

    protected override void OnStatusIntoJustGet()
    {
        base.OnStatusIntoJustGet();
        Manager.DetailView.HideReasoningTipText();
        if (IsDeselect)
            Select();
        CheckIsIncomplete(isCelebrated: true);
    }

    protected void CheckIsIncomplete(bool isCelebrated)
    {
        _GraphicDefect.Active = ShowsDefect;
        ShowWords(!ShowsDefect);
        if (IsIncomplete)
            return;
        // The panel may still hold the incomplete description, so it is filled again.
        if (BelongToGraph.FocusFactor == this)
            Manager.DetailView.SetDetailInfo(this);
        if (!isCelebrated)
            return;
        // Both are taken before the routine starts, so that NoteRest can name them from the first
        // moment.
        TakeOnce(ref line, ConfigDataDefine.DialogID);
        TakeOnce(ref next, ConfigDataDefine.EventID);
        celebrating.Routine = Routines.Run(PlayCorrectAnim(), this);
        EventTreeManager.Instance.Await(celebrating.Routine, NoteRest);
    }

    // Each comes once for each board.
    private void TakeOnce(ref int due, int id)
    {
        // Lines and events share this list, so an ID must not serve as both: the line, taken
        // first, would keep the event from coming.
        var told = BelongToGraph.ArchiveData.ExecuteEvents;
        if (id == 0 || told.Contains(id))
            return;
        // Noted when it becomes due, not when it is told. A second check during the animation
        // finds it here and leaves it alone; NoteRest covers what is still untold.
        told.Add(id);
        due = id;
    }

    // After a load she says it in the level: she may have no reason to open the board again.
    private void NoteRest(StoryToCome story)
    {
        story.EventList.Add(next);
        if (line != 0)
            ConversationManager.Note(story, line, line);
    }

    private IEnumerator PlayCorrectAnim()
    {
        Play(_PerfectAnimName);
        yield return Anim.WaitEnd(Animator, _PerfectAnimName);
        // The perfect animation has replaced the one for the focus, and Select brings that back.
        if (BelongToGraph.FocusFactor == this)
            CurrentStatus = Status.Select;
        if (line != 0)
            Manager.OpenDialog(line);
        NewEventListener.PushIfAny(next);
        // Cleared last, because until here NoteRest must still find them.
        line = next = 0;
    }
}

/// <summary>What follows from a pair. A sound one can be taken back by holding a key on it; a wrong one only bears a cross.</summary>
public sealed class Inference : ResultCard
{
    private readonly Slot revoking = new();
    private SceneObject _IconRightObject = null!;
    private List<Image> IconList = [];

    public override FactorType Type => FactorType.Inference;

    public bool IsNegative => ConfigDataDefine.Type == GameDef.FactorType.NegativeInference;

    /// <summary>The key is held on it.</summary>
    public bool IsRevoking { get; private set; }

    /// <summary>
    /// These have to match the states of the animator letter for letter, odd spellings included.
    /// </summary>
    protected override string _OpenAnimName => "InferencesChoiceOpen";
    protected override string _OpenCompositeAnimName => "InferenceTipOpenGreen";
    protected override string _OpenUncomposableAnimName => "InferencesNotComChiceOpen";
    protected override string _SelectAnimName => "InferencesChoiceLoop";
    protected override string _IncompleteSelectAnimName => "InferencesIncompleteDef";
    protected override string _SelectUncomposableAnimName => "InferencesNotComChoice";
    protected override string _DefAnimName => "InferencesDef";
    protected override string _IncompleteDefAnimName => "InferencesIncomplete";
    protected override string _CompositeDefAnimName => "InferencesChoiceOk";
    protected override string _IncompleteCompositeDefAnimName => "InferencesIncompleteChoiceOk";
    protected override string _CompositeDeselectAnimName => "InferencesChoiceOk2";
    protected override string _IncompleteCompositeDeselectAnimName => "InferencesIncompleteChoiceOk2";
    protected override string _CantReasoningAnimName => "InferencesNot";
    protected override string _UncomposableAnimName => "InferencesNotCombination";
    protected override string _AlreadyCombiendAnimName => "InferencesLoop";
    protected override string _PerfectAnimName => "InferencesPerfect";

    // A wrong one bears a cross instead.
    protected override bool ShowsDefect => IsIncomplete && !IsNegative;

    /// <summary>
    /// The board has one FocusFactor, so a press is handled by one inference, not by all of them.
    /// </summary>
    private bool IsFocused => !BelongToGraph.IsLoseControl && BelongToGraph.FocusFactor == this && InputControl.HasKeys(Object);

    public override void Initialize(ReasoningGraph board, ReasoningFactorDefine row, ReasoningFactorStruct? record)
    {
        // The base finds _GraphicDefect, so it goes first. An inference that is loaded complete
        // only gets its mark and words; the story waits for the status JustGet.
        base.Initialize(board, row, record);
        CheckIsIncomplete(isCelebrated: false);
    }

    public override void OnFactorAppear()
    {
        base.OnFactorAppear();
        _IconRightObject.Active = !IsNegative;
        Object.Need("Icon/IconEff").Active = !IsNegative;
        Object.Need("Icon/Error").Active = IsNegative;
    }

    /// <summary>
    /// True lets Act go on to the combination. A sound inference may be chosen up to Select (3),
    /// and at AlreadyCombiend (6) only while the result in its AnswerID lacks something. Composite
    /// (4), Uncomposable (5) and all wrong inferences are refused.
    /// </summary>
    public override bool OnClick()
    {
        if (!IsNegative && RestoreStatus <= Status.Select)
            return true;
        if (!IsNegative && RestoreStatus == Status.AlreadyCombiend)
            return BelongToGraph.LacksSomething(ArchiveData!.AnswerID);
        OnFactorUncomposable();
        return false;
    }

    public override void OnDeselected()
    {
        // During a hold the loss is only noted. The base would plan a RecheckFocus, which could
        // cut into the revoke animation.
        if (IsRevoking)
            IsDeselect = true;
        else
            base.OnDeselected();
    }

    public override void OnPointerClick(PointerInfo pointer)
    {
        if (!IsRevoking)
            base.OnPointerClick(pointer);
    }

    /// <summary>The key has gone down on it.</summary>
    public void BeginRevoke()
    {
        if (BelongToGraph.IsFinalResultGetted || IsNegative || IsRevoking)
            return;
        IsRevoking = true;
        revoking.Routine = Routines.Run(WaitForRevokeDone(), this);
    }

    /// <summary>It was let go too early.</summary>
    public void BreakRevoke()
    {
        // OnFrame comes here on every release of the button, with or without a hold.
        if (!IsRevoking)
            return;
        IsRevoking = false;
        revoking.Stop();
        Play(_OpenAnimName);
        // Makes up for OnDeselected, which only set the flag during the hold.
        if (IsDeselect)
            Select();
        else
            OnStatusUpdate();
    }

    protected override void LoadRequiredComponent()
    {
        base.LoadRequiredComponent();
        _IconRightObject = Object.Need("Icon/Right");
        _GraphicDefect = Object.Need("Icon/Defect");
        IconList = _IconRightObject.AllBelow<Image>(inactiveToo: true);
    }

    protected override void OnFrame()
    {
        if (!IsFocused)
            return;
        // The button has two uses. Pressed on this piece, with no first choice pending, it starts
        // the hold; otherwise, and on a wrong inference, it means back, like the quit key.
        if (Mouse.Down(1) && !IsRevoking && IsUnderPointer && BelongToGraph.BasicFactor is null && !IsNegative)
            BeginRevoke();
        else if (Mouse.Down(1) || InputControl.GetChapterUIQuitKeyDown())
            OnBKeyDown();
        if (Mouse.Up(1))
            BreakRevoke();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        // BreakRevoke would also play an animation and perhaps select the piece, which makes no
        // sense while it goes inactive.
        revoking.Stop();
        IsRevoking = false;
    }

    private void OnBKeyDown()
    {
        // Back goes one step at a time: first the pending choice, then the board.
        if (BelongToGraph.BasicFactor is not null)
            BelongToGraph.CancelFirstChoice();
        else if (!IsRevoking)
            Manager.Leave();
    }

    private IEnumerator WaitForRevokeDone()
    {
        // It may just have been selected.
        yield return Anim.WaitEnd(Animator, _OpenAnimName);
        Play("InferencesRevoke");
        yield return Anim.WaitEnd(Animator);
        // The hold ends before the result is taken back, so that a loss of focus on the way
        // reaches the base again and a late release does nothing.
        IsRevoking = false;
        BelongToGraph.RevokingInference = null;
        OnFactorRevoke(focusFirst: true);

        // The animation has made them fade.
        foreach (var image in IconList)
            image.Color = image.Color with { A = 1 };
    }
}

/// <summary>The answer to the case.</summary>
public sealed class Conclusion : ResultCard
{
    public override FactorType Type => FactorType.Conclusion;

    protected override string _OpenAnimName => "ConclusionsChoiceOpen";
    protected override string _OpenCompositeAnimName => "ConclusionsChoiceOpenGreen";
    protected override string _SelectAnimName => "ConclusionsChoiceDef";
    protected override string _IncompleteSelectAnimName => "ConclusionsInChpoiceDef";
    protected override string _DefAnimName => "ConclusionsDef";
    protected override string _IncompleteDefAnimName => "ConclusionsIncomplete";
    protected override string _CompositeDefAnimName => "ConclusionsChoiceOK";
    protected override string _IncompleteCompositeDefAnimName => "ConclusionsInChpoiceOk";
    protected override string _CompositeDeselectAnimName => "ConclusionsChoiceOK2";
    protected override string _IncompleteCompositeDeselectAnimName => "ConclusionsInChpoiceOk2";
    protected override string _CantReasoningAnimName => "ConclusionsChoiceNot";
    protected override string _PerfectAnimName => "Conclusionsperfect";

    public override void Initialize(ReasoningGraph board, ReasoningFactorDefine row, ReasoningFactorStruct? record)
    {
        base.Initialize(board, row, record);
        // Unlike an inference, a complete conclusion plays its animation again whenever it is
        // initialized; TakeOnce keeps the line and the event from coming twice.
        CheckIsIncomplete(isCelebrated: true);
    }

    /// <summary>
    /// A complete conclusion ignores the press. An incomplete one goes on to the combination up to
    /// Composite (4), and from Uncomposable (5) on plays the refusal.
    /// </summary>
    public override bool OnClick()
    {
        if (IsIncomplete && RestoreStatus >= Status.Uncomposable)
            OnFactorUncomposable();
        return IsIncomplete && RestoreStatus < Status.Uncomposable;
    }

    protected override void LoadRequiredComponent()
    {
        base.LoadRequiredComponent();
        _GraphicDefect = Object.Need("Icon/IconType2");
    }

    protected override void OnStatusIntoJustGet()
    {
        base.OnStatusIntoJustGet();
        // From here on Act and BeginRevoke do nothing, and pieces stop following the pointer. An
        // incomplete conclusion leaves the board open for what it lacks.
        if (!IsIncomplete)
            BelongToGraph.IsFinalResultGetted = true;
    }
}
