/*
 * Checks deduction boards from both sides. Run takes the rows as people wrote them, so that a
 * report lands on the element to edit, and looks up a piece's board in the loaded tables. For a
 * row that is a board, CheckCards compares each of its lists with the cards in its template.
 */
namespace Duskwharf.Building;

/// <summary>Every piece of a deduction board is on one of its board's lists, and has a card there. Else she would find a clue and never see it.</summary>
internal static class CheckDeductions
{
    public static void Run(SourceFolder source)
    {
        foreach (var (row, element) in new TableSource(source).Rows)
        {
            // A piece whose BelongsID finds no board is passed over here.
            if (row is ReasoningFactorDefine { Type: not FactorType.Analyze } piece && DataConfigContainer.Tables.GetReasoningGraphByID(piece.BelongsID) is { } home
                && !home.ClewList.Concat(home.InferenceList).Concat(home.ConlusionList).Contains(piece.ID))
                element.Report(nameof(piece.BelongsID), $"leads to a board none of whose lists has {piece.ID}");
            if (row is ReasoningGraphDefine board)
                CheckCards(source, board, element);
        }
    }

    private static void CheckCards(SourceFolder source, ReasoningGraphDefine board, Markup row)
    {
        // Holders go by their path, or by their name if they have none. A key that is absent gives
        // an empty group, so a missing template or holder counts as 0 cards.
        var parts = source.Markups($"templates/ReasoningSystem/{board.TemplateName}.xml").SelectMany(static file => file.AndAllBelow()).ToLookup(static part => part["path"] ?? part["name"]);
        (string List, int Pieces, string Cards)[] lists =
        [
            (nameof(board.ClewList), board.ClewList.Count, DeductionLayout.CLEW_PATH_NAME),
            (nameof(board.InferenceList), board.InferenceList.Count, DeductionLayout.INFERENCE_PATH_NAME),
            (nameof(board.ConlusionList), board.ConlusionList.Count, DeductionLayout.CONCLUSION_PATH_NAME),
        ];
        foreach (var (list, pieces, cards) in lists)
        {
            // Only direct children count, added up over holders of the same path: two with 2 cards
            // each against 5 entries give 4, and a report. Spare cards are no problem.
            if (parts[cards].Sum(static holder => holder.Children.Count) is var there && there < pieces)
                row.Report(list, $"has {pieces} entries, and \"{cards}\" of {board.TemplateName}.xml only {there} cards");
        }
    }
}
