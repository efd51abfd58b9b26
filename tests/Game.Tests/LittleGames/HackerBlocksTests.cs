/*
 * Plays the block puzzle of a terminal through its keys and checks how moves are counted, when a
 * level is lost and when the reward comes. The tests open it with Open, send keys through Press,
 * and read the result from the HackerRoot in the scene, mostly from the digit picture that shows
 * the moves left.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class HackerBlocksTests
{
    private const int Terminal = 12000600, Answered = 12000620;

    private static HackerRoot Root => Scene.FindAny("LittleGames")!.GetBelow<HackerRoot>()!;

    [Fact]
    public void LettingGoWithoutAMoveLeftLosesTheLevelAndNothingElse()
    {
        using var e = Open();
        Press(e, "e", "e", "right");

        // However far a block goes, it is one move. The first level has two.
        Press(e, "e", "up", "down", "e", "e", "e", "e", "up");
        // Up and down with one block cost one of the two moves, and the last up costs the other.
        Assert.Equal("digit_0", Moves);
        Press(e, "e", "e");
        // Losing deals the same level again, with index 0 and both moves back.
        Assert.Equal(("digit_2", 0), (Moves, Root.NormalLevelIndex));
    }

    [Fact]
    public void BackFromTheSuccessGivesTheRewardToo()
    {
        using var e = Open();
        // The levels are skipped, since what matters is leaving by escape from the page of
        // success.
        Root.ChangeToSuccess();
        Press(e, "escape");
        e.RunUntilEnded().Settle();

        Assert.Null(LittleGameViewEx.Instance!.Playing);
        Assert.Equal(1, Triggers(Answered));
    }

    /// <summary>It takes another block, with no move left, and says so.</summary>
    [Fact]
    public void ADoubleClickLeavesThePageOpenThatItHasBrought()
    {
        using var e = Open();
        Press(e, "e", "e", "right", "e", "up", "down", "e", "e", "up");
        Assert.Equal("digit_0", Moves);
        var level = Root.Object.GetBelow<HackerLevel>()!;
        // A block other than the focused one is needed, so that the click takes a new block with
        // no move left. The second click must not dismiss the page this brings.
        e.ClickQuickly(level.MyBlockList.Find(block => block != level.FocusBlock)!.Object).RunSeconds(1);
        Assert.Equal(HackerLevel.HackerLevelType.Faild, Root.Object.GetBelow<HackerLevel>()!.MyLevelType);
    }

    private static string Moves => Root.Object.GetBelow<NumberField>()!.NumberImages[0].Sprite!.Name;

    private static HeadlessSession Open()
    {
        var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Terminal);
        return e.ReadLines();
    }

    /// <summary>
    /// Waits before each key as well as after the last, so that the animation of one step does not
    /// swallow the next.
    /// </summary>
    private static void Press(HeadlessSession e, params string[] keys)
    {
        foreach (var key in keys)
        {
            e.RunSeconds(0.4);
            e.Press(key);
        }
        e.RunSeconds(0.4);
    }
}
