namespace Duskwharf;

/// <summary>
/// What she has solved stays solved. Which puzzles that are follows from the events that solving one pushes, and from the chapters behind her:
/// nobody gets to the end of a road without its puzzles.
/// </summary>
public static class SolvedPuzzles
{
    /// <summary>What she says in place of solving one again.</summary>
    public const int Remark = 12000096;

    /// <summary>False for 0, which stands for no puzzle.</summary>
    public static bool Has(int gameId) =>
        DataConfigContainer.Tables.GetLittleGameByID(gameId) is { OpensAgain: false, SuccTriggerEvent: not [] } game
        && (HasPaid(game) || IsBehind(game, PlayerSys.Instance.Archive?.CurrentChapterID ?? 0));

    /// <summary>Also for one that opens again: she has solved it at least once.</summary>
    public static bool HasPaid(LittleGameDefine game) => game.SuccTriggerEvent is [var solved, ..] && EventModel.Instance.GetEventTriggerCount(solved) > 0;

    /// <summary>It lies on the road of an earlier chapter than that one.</summary>
    public static bool IsBehind(LittleGameDefine game, int chapter) => game.Chapter != 0 && ChapterManager.PlaceOf(game.Chapter) < ChapterManager.PlaceOf(chapter);
}
