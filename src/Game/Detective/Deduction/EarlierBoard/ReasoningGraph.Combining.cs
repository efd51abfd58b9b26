namespace Duskwharf.EarlierBoard;

// Two pieces pressed one after the other make a result, complete one, or are refused.
public sealed partial class ReasoningGraph
{
    private BaseFactor? AnotherCompositeFactor;

    /// <summary>The first of a pair: a piece, or a clue's chosen reading.</summary>
    [NotData]
    public BaseFactor? FirstCompositeFactor { get; private set; }

    /// <summary>What has been joined into each result. The lists are those of the record.</summary>
    public Dictionary<int, List<int>> AcquiredAnswers { get; } = [];

    public int LastReasonOutID { get; private set; } = DeductionRecords.None;

    /// <summary>The result of that number is on the board, and not complete.</summary>
    public bool LacksSomething(int resultId) => AcquiredFactorDic.TryGetValue(resultId, out var result) && result.IsIncompelete;

    /// <summary>Takes the focused piece into the combination.</summary>
    public void OnFactorClicked()
    {
        var focus = CurrentFocusFactor!;
        if (FirstCompositeFactor is not { } first)
        {
            FirstCompositeFactor = focus.ActualFactor;
            focus.ActualStatu = FactorStatu.COMPOSITE;
            return;
        }
        var second = AnotherCompositeFactor = focus.ActualFactor;
        LastReasonOutID = first is Inference && first.DataDefine.FactorList.Contains(second.ID) ? first.ID
            : second is Inference && second.DataDefine.FactorList.Contains(first.ID) ? second.ID
            : first is Inference { IsIncompelete: true } || second is Inference { IsIncompelete: true } ? DeductionRecords.None
            : Data.QueryComposite(first.ID, second.ID);
        if (LastReasonOutID != DeductionRecords.None)
            Join(LastReasonOutID, first, second);
        second.TryCombinedCallBack(LastReasonOutID != DeductionRecords.None);
    }

    /// <summary>Draws the threads and shows the result, in the next frame.</summary>
    public void OnFactorReasonOut() => Routines.Run(ReasonOutTask(), this);

    /// <summary>Takes a result back, and then what was built on it.</summary>
    public void OnInferenceCancel(BaseFactor inference)
    {
        CancelingInference = null;
        if (FirstCompositeFactor == inference)
            FirstCompositeFactor = null;
        var first = AcquiredAnswers.GetValueOrDefault(inference.ID)?.FirstOrDefault() ?? 0;
        for (var result = inference; AcquiredAnswers.ContainsKey(result.ID);)
        {
            var builtOn = result.AnswerFactorID;
            DoRevoke(result);

            // What was freed long ago may still name a result that is no longer there.
            if (!AcquiredAnswers.ContainsKey(builtOn))
                break;
            result = AcquiredFactorDic[builtOn];
        }
        AcquiredFactorDic.GetValueOrDefault(first)?.Select();
    }

    private void DoRevoke(BaseFactor result)
    {
        RevocationLine(result.DataDefine);
        result.Settle(FactorStatu.NONE);
        result.Object.Active = false;
        AcquiredAnswers.Remove(result.ID, out var joined);
        foreach (var id in joined!)
        {
            AcquiredFactorDic[id].AnswerFactorID = 0;
            AcquiredFactorDic[id].Free();
        }
        Data.OnFactorRemoved(result.ID);
        AcquiredFactorCount--;
    }

    private void Join(int resultId, BaseFactor first, BaseFactor second)
    {
        if (!AcquiredAnswers.TryGetValue(resultId, out var joined))
        {
            var answer = new ReasoningAnswerStruct { AnswerID = resultId };
            answer.Composites.AddRange([first.Owner.ID, second.Owner.ID]);
            AcquiredAnswers[resultId] = answer.Composites;
            Data.OnNewFactorGetted(resultId, answer, isSwitch: 0);
            return;
        }
        foreach (var piece in (ReadOnlySpan<BaseFactor>)[first.Owner, second.Owner])
        {
            if (piece.ID != resultId && !joined.Contains(piece.ID))
                joined.Add(piece.ID);
        }
        if (first.ID == resultId)
        {
            // Completed from itself, it is free for the next choice.
            FirstCompositeFactor = null;
            first.ActualStatu = FactorStatu.UNSELECTED;
        }
        var result = AcquiredFactorDic[resultId];
        result.VisionStatu = FactorStatu.FRESH;
        EndIfComplete(result);
    }

    private void EndIfComplete(BaseFactor piece)
    {
        if (IsPassed || piece is not Conclusion { IsIncompelete: false })
            return;
        IsPassed = true;
        var screen = ReasoningManager.Instance!;
        Routines.Run(PuzzleEnding.Answer(screen.ViewObject, piece.DataDefine.DialogID, screen.CloseReasoningGraph), this);
    }

    private IEnumerator ReasonOutTask()
    {
        var answer = DataConfigContainer.Tables.GetReasoningFactorByID(LastReasonOutID)!;
        foreach (var factor in (BaseFactor?[])[FirstCompositeFactor, AnotherCompositeFactor])
        {
            if (factor is null || factor.ID == answer.ID)
                continue;
            factor.AnswerFactorID = answer.ID;
            if (answer.LineAnimName.ElementAtOrDefault(answer.FactorList.IndexOf(factor.ID)) is not { } line || Record.LineList.Contains(line))
                continue;
            layout.OpenLine(line);
            Record.LineList.Add(line);
        }
        FirstCompositeFactor = AnotherCompositeFactor = null;
        if (answer.LineAnimName is [])
            yield return null;
        LoadNewlyFactor();
    }

    private void RevocationLine(ReasoningFactorDefine answer)
    {
        foreach (var line in answer.LineAnimName)
        {
            layout.CloseLine(line);
            Record.LineList.Remove(line);
        }
    }

    // At each opening of the board, too. What has been put to better use since then is left alone.
    private void RecheckFactorStatu(ReasoningFactorDefine wrong)
    {
        RevocationLine(wrong);
        foreach (var piece in AcquiredAnswers[wrong.ID].Select(id => AcquiredFactorDic[id]).Where(piece => piece.ActualStatu == FactorStatu.ALREADY_COMBINED && piece.AnswerFactorID == wrong.ID))
        {
            var isOfUse = Data.HasMoreComposite(piece.ID, wrong.ID);
            if (piece is Clew { HasReadings: true } clue)
            {
                if (clue.SelectedAnalyze is { } reading && !Data.HasMoreComposite(reading.ID, wrong.ID))
                    reading.Settle(FactorStatu.UNCOMPOSABLE);
                isOfUse = true;
            }
            if (isOfUse)
                piece.SetIconAlph(1);
            piece.Settle(isOfUse ? FactorStatu.UNSELECTED : FactorStatu.UNCOMPOSABLE);
        }
    }
}
