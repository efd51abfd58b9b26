/*
 * Plays the number puzzle at MailQuay with real input. The board shows a number of two digits, and
 * a console takes it through three knobs and a lever. ReadBoard waits for a number, Dial turns it
 * into knob stops, sets them and pulls the lever, and the tests then look at the state of
 * Examination and at how often Passed and Failed were triggered. The board has to be read again
 * after the first console, since a number that was already taken is refused.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.LittleGames;

public sealed class NumberPromptTests
{
    private const int Examination = 11018000, CanRing = 11018030, Begins = 12009422, Passed = 12009420, Failed = 12009423, Quick = 5;
    private const float RoundX = -4.28f, SquareX = -1.48f, BellX = -2.44f;

    // What a stop of each knob is worth, from the left.
    private static readonly int[] round = [5, 25, 1], square = [25, 1, 5];

    private static SceneObject Puzzle => Need("NumberPrompt");

    /// <summary>
    /// Dial reaches the widgets by different ways with mouse and keys, so the whole run is made
    /// with both.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItIsPassedWithOneNumberOnEachConsole(bool hasMouse)
    {
        using var e = Start().In(MailQuay);
        e.Tell(CanRing, EventState.Activity);
        e.At(BellX).Do("Ring").Settle();
        var first = ReadBoard(e);
        e.At(RoundX).Do("Dial");
        Dial(e, "Round", round, first, hasMouse);
        e.Settle();
        // With the first number as the one to pass over, the wait goes on until the board has
        // changed; otherwise the old number could be read twice.
        var second = ReadBoard(e, after: first);
        e.At(SquareX).Do("Dial");

        // A number is taken once.
        Dial(e, "Square", square, first, hasMouse);
        // A console closes once its number is accepted, so a view still open after the lever means
        // a refusal.
        Assert.True(View("Square").Active);
        Dial(e, "Square", square, second, hasMouse);
        e.Settle();

        Assert.Equal((EventState.Complate, 1, true), (StateOf(Examination), Triggers(Passed), AchievementManager.Instance.IsGetAchieve(Quick)));
        e.At(RoundX);
        Assert.NotEqual("Dial", Prompt);
    }

    [Fact]
    public void ItFailsWhenTheTimeIsUpAndThenBeginsAnew()
    {
        using var e = Start().In(MailQuay).Push(Begins);
        var first = ReadBoard(e);
        e.At(RoundX).Do("Dial");
        Dial(e, "Round", round, first, hasMouse: false);
        // Nothing is dialled at the second console, so the time runs out with one of the two
        // numbers already given.
        e.Settle().At(SquareX).Do("Dial").RunUntil(() => Triggers(Failed) > 0, maxFrames: 20_000);
        e.Settle();
        Assert.Equal((EventState.InActivity, false), (StateOf(Examination), View("Square").Active));

        DialBothNumbers(e.At(BellX));
        e.Settle();
        Assert.Equal((EventState.Complate, 1, 1), (StateOf(Examination), Triggers(Passed), Triggers(Failed)));
    }

    /// <summary>
    /// Examination is completed from outside while a console is open. The long run afterwards gives
    /// a clock that was left running the time to trigger Failed.
    /// </summary>
    [Fact]
    public void WhenTheStoryPassesHerTheOpenConsoleCloses()
    {
        using var e = Start().In(MailQuay).Push(Begins).At(RoundX).Do("Dial");
        e.Tell(Examination, EventState.Complate);
        e.Settle();
        Assert.False(View("Round").Active);
        e.RunSeconds(200);
        Assert.Equal(0, Triggers(Failed));
    }

    /// <summary>
    /// There is no assertion here: the test rests on the waits after the reload coming to their
    /// end.
    /// </summary>
    [Fact]
    public void AReloadInItsMiddleSetsHerFree()
    {
        using var e = Start().In(MailQuay).Push(Begins).At(RoundX).Do("Dial");
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
    }

    /// <summary>
    /// Consoles already lit are skipped, so this can also finish a puzzle that was left halfway.
    /// The last reading is carried from one console to the next; while it is 0, the first number
    /// shown is taken.
    /// </summary>
    internal static void DialBothNumbers(HeadlessSession e)
    {
        var number = 0;

        // She may have come back to it. Begun once more, it would only go on faster.
        if (StateOf(Examination) != EventState.Activity)
            e.Push(Begins);
        foreach (var (console, x, worth) in ((string, float, int[])[])[("Square", SquareX, square), ("Round", RoundX, round)])
        {
            if (Puzzle.Need($"{console}/Lit").Active)
                continue;
            number = ReadBoard(e.Settle(), after: number);
            e.At(x).Do("Dial");
            Dial(e, console, worth, number, hasMouse: false);
        }
    }

    private static SceneObject View(string console) => Puzzle.Need($"{console}/View");

    /// <summary>
    /// Zero stands for an empty board, so the wait ends only at a number that is shown and differs
    /// from the one to pass over.
    /// </summary>
    private static int ReadBoard(HeadlessSession e, int after = 0)
    {
        var number = 0;
        e.RunUntil(() => (number = Shown()) != 0 && number != after, maxFrames: 8000);
        return number;

        static int Shown() => Puzzle.Need("Board").Children.FirstOrDefault(child => child.Active && child.Name[0] == 'N') is { } shown
            ? Digit(shown, "Tens") * 10 + Digit(shown, "Ones") : 0;

        // The digit is the last character of the sprite's name: a name ending in 7 gives '7' - '0'
        // = 7.
        static int Digit(SceneObject number, string place) => number.Need<SpriteRenderer>(place).Sprite!.Name[^1] - '0';
    }

    // Whatever the knobs stand at, five clicks of one bring it round. So each is clicked until the needle is right.
    private static void Dial(HeadlessSession e, string console, int[] worth, int number, bool hasMouse)
    {
        var view = View(console);
        // Each knob holds one digit in base five. For 38 the round console, worth 5, 25 and 1,
        // needs 38 / 5 % 5 = 2, 38 / 25 % 5 = 1 and 38 % 5 = 3; together 10 + 25 + 3 = 38.
        int[] wanted = [.. worth.Select(value => number / value % 5)];
        for (var knob = 0; knob < worth.Length; knob++)
        {
            while (view.Need<StopDial>($"Case/Knob{knob + 1}").Stop != wanted[knob])
                Use($"Case/Knob{knob + 1}");
            // Keys act on the selected widget, so the selection moves on after each knob and
            // stands on the lever after the third.
            if (!hasMouse)
                e.Press("right");
        }
        e.RunSeconds(0.5);
        Use("Case/Lever");
        e.RunSeconds(0.5);
        // After a refusal the console stays open, and the next Dial expects the selection on the
        // first knob again.
        if (!hasMouse && view.Active)
            e.Press("right", "right");

        void Use(string widget)
        {
            if (hasMouse)
                e.Click(view.Need(widget));
            else
                e.Press("e");
            // The caller's loop reads the knob's stop straight after this, so the click needs
            // frames to take effect.
            e.Run(2);
        }
    }
}
