namespace Duskwharf;

/// <summary>What she has solved stays solved. Which puzzles that are follows from the events that solving one pushes.</summary>
public static class SolvedPuzzles
{
    /// <summary>What she says in place of solving one again.</summary>
    public const int Remark = 12000096;

    /// <summary>False for 0, which stands for no puzzle.</summary>
    public static bool Has(int gameId) =>
        DataConfigContainer.Tables.GetLittleGameByID(gameId) is { OpensAgain: false, SuccTriggerEvent: [var solved, ..] }
        && EventModel.Instance.GetEventTriggerCount(solved) > 0;
}
