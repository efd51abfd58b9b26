/*
 * Checks the help page of the puzzles and the other things that can lie over one: a talk, a paper
 * held up, and the question whether to leave. The tests open a puzzle by its number, press keys
 * for a few frames, and look at which of these layers is open. The common rule is that a key press
 * is used up by the layer on top and does nothing further to what lies below.
 */
using System.Text.RegularExpressions;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class HelpPageTests
{
    internal const int QuistSpeaks = 12002330;

    private const int SpringLock = 12002900, StationRoutes = 12003300;

    /// <summary>
    /// The words in Latin letters must start at a word boundary, so that they are not found inside
    /// others. The alternatives in other scripts stand outside that group, as their words need not
    /// be set apart by spaces.
    /// </summary>
    private static readonly Regex device = new(
        @"\b(click|drag|tap (a|to|the)\b|mouse|klick|maus|cliqu|clic\b|souris|arrastr|ratón)|クリック|ドラッグ|タップ|マウス|클릭|드래그|마우스|点击|鼠标|拖|點擊|滑鼠", RegexOptions.IgnoreCase);

    /// <summary>It is read with a pad, too, and with a finger.</summary>
    [Fact]
    public void ItNamesNoDevice()
    {
        using var world = Bare();
        var pages = DataConfigContainer.Tables.LittleGame.SelectMany(static row => row.HelpContentID).Distinct().ToList();
        var found = new List<string>();
        foreach (var language in Enum.GetValues<GameLanguage>())
        {
            // The language must be set before the texts are fetched, and AddRange fetches them
            // before the loop turns to the next one.
            LocalizationManager.Instance.CurLanguage = language;
            found.AddRange(pages.ConvertAll(LocalizationManager.Instance.GetCurLocal).Where(words => device.IsMatch(words)));
        }
        // Without the check on pages, a table with no help pages would pass unread.
        Assert.True(pages is not [] && found is [], string.Join('\n', found));
    }

    [Fact]
    public void ItLiesOverThePuzzleAndConfirmClosesItForGood()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(SpringLock);
        e.ReadLines();
        new Hand(e, hasMouse: true).Click("Strip/Ways/Help");
        Assert.True(HelpPanel.IsShown);

        // The second press is the puzzle's, and not that of the button which was clicked last.
        for (var presses = 0; presses < 2; presses++)
        {
            e.Press("e").Run(8);
            Assert.False(HelpPanel.IsShown);
        }
    }

    [Fact]
    public void ATalkOverAPuzzleTakesItsKeysAndGivesThemBack()
    {
        const int BetsClock = 12004500;
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(BetsClock);
        e.ReadLines().RunSeconds(0.5);
        // Remembered to show that the talk hands back the same input plan that it found.
        var plan = InputControl.InputPlan;
        // The talk is on top, so this escape must not raise the question that the same key raises
        // once the talk has been read.
        e.Push(QuistSpeaks).Press("escape").Run(8);
        Assert.False(CommonlyUseExitView.Instance!.IsOpening);
        e.ReadLines();
        Assert.Equal(plan, InputControl.InputPlan);
        e.Touch().Press("escape").Run(8);
        Assert.True(CommonlyUseExitView.Instance.IsOpening);
    }

    [Fact]
    public void TheKeyThatClosesItDoesNotAskWhetherToLeave()
    {
        const int BrassHand = 12005700;
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(BrassHand);
        e.ReadLines().Press("h").Run(10);
        Assert.True(HelpPanel.IsShown);
        // One escape closes the help. Were it passed on to the puzzle as well, the question would
        // be open now.
        e.Press("escape").Run(10);
        Assert.Equal((false, false), (HelpPanel.IsShown, CommonlyUseExitView.Instance!.IsOpening));
    }

    [Fact]
    public void WhoStillPressesWhenAPuzzleHasClosedDoesNotBeginItAgain()
    {
        using var e = Start().In(TramStreet).At(20.15f);
        // The key that starts the puzzle from the level is also the one that is pressed on after
        // it closes.
        var prompt = Sleuth.Prompt!;
        e.Do(prompt).ReadLines();
        LittleGameViewEx.ClosePuzzle();
        // Ten presses, 0.15 seconds apart, go on for 1.5 seconds, and none of them may start the
        // puzzle.
        for (var presses = 0; presses < 10; presses++)
        {
            e.Press("e").RunSeconds(0.15);
            Assert.Null(LittleGameViewEx.Instance!.Playing);
        }
        // After a rest without presses the prompt has to be offered again, so the puzzle is not
        // blocked for good.
        e.RunSeconds(0.6);
        Assert.Equal(prompt, Sleuth.Prompt);
    }

    [Theory]
    [InlineData(12004500)]
    [InlineData(12004600)]
    [InlineData(12006800)]
    public void TheKeyThatAnswersNoDoesNotAskAgain(int puzzle)
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(puzzle);
        e.ReadLines().RunSeconds(3);
        e.ReadLines().Touch();
        // Runs twice: the first escape opens the question and the second answers it with no. The
        // key is held for six frames, so a puzzle that looks at the held key, after the question
        // has closed, would ask again and fail the second round.
        for (var isAsked = true; ; isAsked = false)
        {
            e.Keys.Hold("escape");
            e.Run(6);
            e.Keys.Release("escape");
            e.RunSeconds(0.5);
            Assert.Equal(isAsked, CommonlyUseExitView.Instance!.IsOpening);
            if (!isAsked)
                return;
        }
    }

    [Fact]
    public void APaperIsHeldUpByItsKeyAndPutBackWithoutLeaving()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(StationRoutes);
        e.ReadLines();
        var rule = new Hand(e, hasMouse: false).Board.GetBelow<LittleGameTip>()!;
        // Held rather than pressed, for 80 frames in all, with a look at the line after the first
        // 20.
        e.Keys.Hold("r");
        e.Run(20);
        Assert.False(rule.LineAnimator.Object.Active);
        e.Run(60);
        e.Keys.Release("r");
        // The paper stays up after its key is let go, so it takes the escape below to put it back.
        Assert.True(rule.IsOpen);
        e.Press("escape").Run(60);
        Assert.Equal((false, false), (rule.IsOpen, CommonlyUseExitView.Instance is { IsOpening: true }));
    }
}
