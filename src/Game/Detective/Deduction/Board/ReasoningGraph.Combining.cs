/*
 * Keeps which pieces are joined into which result, and opens and closes the lines between them.
 * OnPositiveKeyDown holds a first piece in BasicFactor and, on the second, asks WhatTheyMake for a
 * result's number. TryReasoningCallback then refuses the pair or records it and brings the result
 * up. Revoke goes the other way, and climbs on to results that were built on the one taken back.
 * The joined lists and the line names are those of the saved record, so changing them here changes
 * what is saved.
 */
namespace Duskwharf.ReasoningSystem;

// Two pieces chosen one after the other make a result, complete one, or are refused.
public sealed partial class ReasoningGraph
{
    private const float WrongSeconds = 0.65f;

    /// <summary>
    /// Lines of a wrong result during its wait. If the board is deactivated meanwhile, OnDeactivate
    /// hides them at once.
    /// </summary>
    private readonly List<string> _ToBeRevokeLineList = [];
    private ReasoningFactor? CompositeFactor;
    private int _LastReasonOutId = DeductionRecords.None;

    /// <summary>The first of a pair.</summary>
    [NotData]
    public ReasoningFactor? BasicFactor { get; private set; }

    /// <summary>What has been joined into each result. The lists are those of the record.</summary>
    private Dictionary<int, List<int>> AcquiredResultsDic { get; } = [];

    private List<string> _AppearedLineList => ArchiveData.LineList;

    /// <summary>
    /// A piece with no entry, such as a clue, counts as not incomplete. With two joined out of a
    /// FactorList of three, this is true.
    /// </summary>
    public bool IsIncompleteResult(ReasoningFactor piece) =>
        AcquiredResultsDic.TryGetValue(piece.ID, out var joined) && joined.Count < piece.ConfigDataDefine.FactorList.Count;

    /// <summary>The result of that number is on the board, and not complete.</summary>
    public bool LacksSomething(int resultId) => AcquiredFactorCacheDic.TryGetValue(resultId, out var result) && IsIncompleteResult(result);

    public void OnPointerDrop(ReasoningFactor first, ReasoningFactor second)
    {
        if (BasicFactor != first)
            Choose(first);
        // The second piece is tried only if the first was really taken; otherwise it would become
        // the first of a new pair.
        if (BasicFactor == first)
            Choose(second);

        static void Choose(ReasoningFactor piece)
        {
            piece.Select();
            piece.Act();
        }
    }

    /// <summary>Takes the focused piece into the combination.</summary>
    public void OnPositiveKeyDown()
    {
        if (IsLoseControl || FocusFactor?.ActualChoice is not { } chosen)
            return;
        // A reading stands for its clue: the clue goes into the pair, and its reading is looked up
        // again through ActualChoice.
        if (chosen is Analyze)
            chosen = FocusFactor;
        if (BasicFactor is not { } first)
        {
            (BasicFactor = chosen).CurrentStatus = Status.Composite;
            return;
        }
        CompositeFactor = chosen;
        if (chosen == first)
            return;

        _LastReasonOutId = WhatTheyMake(first, chosen, out var isExtending);
        // Being in the cache doesn't prove that a result is on the board, since one taken back
        // stays there; RestoreStatus decides whether it must be acquired again. A wrong result
        // already known is refused.
        if (AcquiredFactorCacheDic.TryGetValue(_LastReasonOutId, out var known))
        {
            if (known is Inference { IsNegative: true })
                _LastReasonOutId = DeductionRecords.None;
            else
                isExtending |= known.RestoreStatus > Status.JustGet;
        }
        TryReasoningCallback(isNew: !isExtending);
    }

    /// <inheritdoc cref="ReasoningFactor.OnFactorRevoke"/>
    public void Revoke(ReasoningFactor result, bool focusFirst)
    {
        // Read now, because AnswerID is cleared below and the climb at the end needs it.
        var builtOn = result.ArchiveData!.AnswerID;
        result.CurrentStatus = Status.Reset;
        result.Object.Active = false;
        // LoadQueuedFactor goes on in FactorList from this count, so it must shrink along with the
        // list or a later result would be skipped.
        AcquiredFactorCount--;
        RevocationOfLines(result.ConfigDataDefine);
        foreach (var (place, id) in (AcquiredResultsDic.GetValueOrDefault(result.ID) ?? []).ToArray().Index())
            Free(AcquiredFactorCacheDic[id], takesFocus: focusFirst && place == 0);
        if (result == BasicFactor)
            BasicFactor = null;
        AcquiredResultsDic.Remove(result.ID);
        _ReasoningDataModule.OnFactorRemove(result.ID);
        result.ArchiveData.AnswerID = 0;
        // If A was joined into B and B into C, taking back A takes back B, then C. A wrong result
        // ends the climb and stays.
        if (AcquiredResultsDic.ContainsKey(builtOn) && AcquiredFactorCacheDic[builtOn] is not Inference { IsNegative: true } and var next)
            Revoke(next, focusFirst: false);
    }

    // It no longer belongs to a result, or a later one would be taken back through it.
    private static void Free(ReasoningFactor piece, bool takesFocus)
    {
        piece.ArchiveData!.AnswerID = 0;
        if (piece.RestoreStatus < Status.Select && !takesFocus)
            return;
        if (!takesFocus)
            piece.CurrentStatus = Status.Reset;
        piece.RestoreStatus = Status.Deselect;
        if (takesFocus)
            piece.Select();
    }

    /// <summary>
    /// Completing a result is tried both ways round before a new one is sought. An incomplete
    /// result can't go into anything new, so that gives None.
    /// </summary>
    private int WhatTheyMake(ReasoningFactor first, ReasoningFactor second, out bool isExtending)
    {
        isExtending = true;
        if (IsCanMakeResultComplete(first, second))
            return first.ID;
        if (IsCanMakeResultComplete(second, first))
            return second.ID;
        isExtending = false;
        return first.IsIncomplete || second.IsIncomplete ? DeductionRecords.None : _ReasoningDataModule.QueryComposite(first.ActualChoice!.ID, second.ActualChoice!.ID);
    }

    /// <summary>
    /// The two checks use different numbers: joined holds pieces, FactorList holds readings. For
    /// clue 5 with reading 51 chosen, joined is searched for 5 and FactorList for 51.
    /// </summary>
    private bool IsCanMakeResultComplete(ReasoningFactor result, ReasoningFactor factor) =>
        AcquiredResultsDic.TryGetValue(result.ID, out var joined) && !joined.Contains(factor.ID) && result.ConfigDataDefine.FactorList.Contains(factor.ActualChoice!.ID);

    private void TryReasoningCallback(bool isNew)
    {
        if (_LastReasonOutId == DeductionRecords.None)
        {
            CompositeFactor!.OnFactorUncomposable();
            return;
        }
        // Both are joined before the result is loaded, because loading asks whether a conclusion
        // is complete, and a wrong result's recheck looks up its entry here.
        SaveResultInfo(_LastReasonOutId, BasicFactor!);
        SaveResultInfo(_LastReasonOutId, CompositeFactor!);
        BasicFactor = CompositeFactor = null;
        if (isNew)
            _ReasoningDataModule.OnFactorAcquire(_LastReasonOutId);
        if (AcquiredFactorCacheDic.GetValueOrDefault(_LastReasonOutId) is { CurrentStatus: not Status.Reset } shown)
        {
            shown.RestoreStatus = Status.Deselect;
            shown.CurrentStatus = Status.JustGet;
        }
        else
        {
            LoadQueuedFactor();
        }
    }

    private void SaveResultInfo(int resultId, ReasoningFactor factor)
    {
        if (!AcquiredResultsDic.TryGetValue(resultId, out var joined))
        {
            var answer = new ReasoningAnswerStruct { AnswerID = resultId };
            ArchiveData.AcquiredAnswers.Add(answer);
            AcquiredResultsDic[resultId] = joined = answer.Composites;
        }
        // When a result is being completed, it is itself one of the pair, and must not be joined
        // into itself.
        if (factor.ID == resultId)
            return;
        if (joined.Contains(factor.ID))
        {
            factor.CurrentStatus = Status.AlreadyCombiend;
            return;
        }
        PlayLineAnim(resultId, factor);
        joined.Add(factor.ID);
    }

    private void PlayLineAnim(int resultId, ReasoningFactor factor)
    {
        var row = DataConfigContainer.Tables.GetReasoningFactorByID(resultId)!;
        var part = factor.ActualChoice!.ID;
        // LineAnimName runs parallel to FactorList: a part at index 1 gets the second line. A part
        // or name that is missing gives "", which is logged, yet the piece still counts as joined.
        var line = row.LineAnimName.ElementAtOrDefault(row.FactorList.IndexOf(part)) ?? "";
        if (_AppearedLineList.Contains(line))
            return;
        // Revoke follows this number to the result built on the piece.
        factor.ArchiveData!.AnswerID = resultId;
        factor.CurrentStatus = Status.AlreadyCombiend;
        if (line == "")
        {
            Debugger.LogError($"没有查找到ID为\"{part}\"的推理因素对应的连线动画");
            return;
        }
        _AppearedLineList.Add(line);
        layout.OpenLine(line);
    }

    private void RevocationOfLines(ReasoningFactorDefine result)
    {
        foreach (var line in result.LineAnimName)
        {
            layout.CloseLine(line);
            // Taken out of the record too, or OnCreate would show the line again after a load.
            _AppearedLineList.Remove(line);
            _ToBeRevokeLineList.Remove(line);
        }
    }

    // A wrong deduction stays up with its cross. Its threads go after a moment, and what made it is free for better uses.
    private IEnumerator RecheckNegativeComposites(ReasoningFactorDefine wrong)
    {
        _ToBeRevokeLineList.AddRange(wrong.LineAnimName);
        yield return Wait.Seconds(WrongSeconds);
        RevocationOfLines(wrong);
        foreach (var id in AcquiredResultsDic[wrong.ID].ToArray())
            AcquiredFactorCacheDic[id].OnStatusRecheck(wrong.ID);
    }
}
