/*
 * Runs every chapter through the shared drivers of RoadTests: as written with each kind of
 * controls, with everything tried out of turn, and broken off at every errand. A chapter's class
 * supplies its road, the name of its transcript and the save points expected, and adds the cases
 * that belong to that chapter alone. The drivers and the roads hold the actual play. After the
 * chapters come games by a wanderer with a given seed, and the last morning with both of its
 * endings.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>
/// The lambda given to PlayAsWritten adds what is special to this chapter's end: she is in the
/// harbour office, the key is used up and the wick is in her bag.
/// </summary>
public sealed class ChapterOneTests : RoadTests
{
    private const int MoleKey = 11010001, BurntWick = 11030001;

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    [InlineData(Controls.Buttons)]
    [InlineData(Controls.Clicks)]
    [InlineData(Controls.Taps)]
    public void ItIsPlayedToItsEndAsWritten(Controls controls) => PlayAsWritten(new ChapterOne(), "chapter1", controls, [11010001, 11010002, 11010003], static () =>
        Assert.Equal((HarbourOffice, false, true), (LevelManager.Instance.LevelId, Has(MoleKey), Has(BurntWick))));

    [Fact]
    public void NothingThatSheTriesOutOfTurnShutsTheRoad() => TryEverythingOutOfTurn(new ChapterOne());

    /// <summary>
    /// The crate is pushed and climbed before the story has come to the key. Taking it then brings
    /// up a hint, and the bag stays without it.
    /// </summary>
    [Fact]
    public void WhoeverFindsTheKeyBeforePimHasToldHerGetsAnAnswerInPlaceOfIt()
    {
        using var e = Start().In(MailQuay).At(9);
        // She pushes until the game itself ends the pushing, so the crate's final place needn't be
        // known here.
        e.Do("Push").Hold("left", static () => Ida.StateMachine.CurrentState is not PushBoxState);
        e.WalkTo(Need("Crate").Position.X).Do("Climb on").Settle().Do("Take").UntilShown("Hint(Clone)").Settle();
        Assert.False(Has(MoleKey));

        // She is still on the crate. The same prompt now gives the key, so the early attempt has
        // spoilt nothing.
        e.Push(42).Settle().Do("Take").Settle();
        Assert.True(Has(MoleKey));
    }

    /// <summary>
    /// She stands at the lamp when the chapter ends, and "e" is also the key that would examine it.
    /// Event 71 must not be triggered by any of the presses.
    /// </summary>
    [Fact]
    public void KeysUnderTheNextChaptersCardDoNotReachTheLamp()
    {
        using var e = Start().In(KnuckleLight).At(11.2f, 2.62f).Push(75);
        // Without the limit on the clock, a level that never changes would keep the test running
        // for ever.
        while (LevelManager.Instance.LevelId == KnuckleLight && Clock.Now < 120)
            e.Press("e");
        Assert.Equal((HarbourOffice, 0), (LevelManager.Instance.LevelId, Triggers(71)));
    }
}

public sealed class BrokenOffChapterOneTests : RoadTests
{
    /// <summary>
    /// Both values go to the driver as they are. This chapter has isDone false throughout, the
    /// second and third have both, and the fourth has true alone.
    /// </summary>
    [Theory]
    [InlineData(0.1, false)]
    [InlineData(0.9, false)]
    [InlineData(2.4, false)]
    [InlineData(7, false)]
    public void TheProgramMayEndInEveryStepAndTheEndIsStillReached(double after, bool isDone) => BreakOffEveryErrand(new ChapterOne(), after, isDone);
}

/// <summary>
/// No check of its own at the end, so PlayAsWritten gets just the transcript's name and the three
/// save points.
/// </summary>
public sealed class ChapterTwoTests : RoadTests
{
    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    [InlineData(Controls.Buttons)]
    [InlineData(Controls.Clicks)]
    [InlineData(Controls.Taps)]
    public void ItIsPlayedToItsEndAsWritten(Controls controls) => PlayAsWritten(new ChapterTwo(), "chapter2", controls, [11020001, 11020002, 11020003]);

    [Fact]
    public void NothingThatSheTriesOutOfTurnShutsTheRoad() => TryEverythingOutOfTurn(new ChapterTwo());
}

public sealed class BrokenOffChapterTwoTests : RoadTests
{
    /// <summary>
    /// The delay 0.1 comes with both values of isDone, so the two ways of breaking off can be
    /// compared at the same short time.
    /// </summary>
    [Theory]
    [InlineData(0.1, false)]
    [InlineData(2.4, false)]
    [InlineData(0.1, true)]
    [InlineData(1.5, true)]
    public void TheProgramMayEndInEveryStepAndTheEndIsStillReached(double after, bool isDone) => BreakOffEveryErrand(new ChapterTwo(), after, isDone);
}

public sealed class ChapterThreeTests : RoadTests
{
    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    [InlineData(Controls.Buttons)]
    [InlineData(Controls.Clicks)]
    [InlineData(Controls.Taps)]
    public void ItIsPlayedToItsEndAsWritten(Controls controls) => PlayAsWritten(new ChapterThree(), "chapter3", controls, [11043001, 11073001, 11103001]);

    [Fact]
    public void NothingThatSheTriesOutOfTurnShutsTheRoad() => TryEverythingOutOfTurn(new ChapterThree());

    /// <summary>
    /// Either of the two times may have been set beforehand, and the talk must go well with both.
    /// </summary>
    [Theory]
    [InlineData(12004523)]
    [InlineData(12004524)]
    public void TheWatchmakerDoesNotAskForATimeThatHasBeenSet(int time)
    {
        const int AsksForBoth = 11043107;
        var road = new ChapterThree();
        using var e = road.Open();
        // Has to come before Next is read, because the road looks at the game's state to find the
        // errand that is due.
        e.Tell(time, EventState.Activity);
        // Kept in a variable, since Next moves on to another errand as soon as this one is done.
        var talk = road.Next!;
        road.Do(e, talk);
        // The errand counts as done, and the line that asks for both times isn't in the notebook,
        // so it was not spoken on the way.
        Assert.Equal((true, false), (talk.IsDone(), NoteBookSystemManager.Instance!.IsDialogAlreadySaved(AsksForBoth)));
    }
}

public sealed class BrokenOffChapterThreeTests : RoadTests
{
    [Theory]
    [InlineData(0.3, false)]
    [InlineData(4, false)]
    [InlineData(1.5, true)]
    public void TheProgramMayEndInEveryStepAndTheEndIsStillReached(double after, bool isDone) => BreakOffEveryErrand(new ChapterThree(), after, isDone);
}

public sealed class ChapterFourTests : RoadTests
{
    /// <summary>
    /// Ends with a check of the level, as the night leads over to the mail quay.
    /// </summary>
    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    [InlineData(Controls.Buttons)]
    [InlineData(Controls.Clicks)]
    [InlineData(Controls.Taps)]
    public void ItIsPlayedToItsEndAsWritten(Controls controls) => PlayAsWritten(new ChapterFour(), "chapter4", controls, [11004001, 11004002, 11004003], static () =>
        Assert.Equal(MailQuay, LevelManager.Instance.LevelId));

    [Fact]
    public void NothingThatSheTriesOutOfTurnShutsTheRoad() => TryEverythingOutOfTurn(new ChapterFour());

    [Fact]
    public void WhoeverWalksTheRoadInAnotherOrderGetsThereToo()
    {
        // Matched letter by letter with the names of the road's errands, down to the curved
        // apostrophe. Single throws if a name is missing or stands there twice.
        string[] lastFirst =
        [
            "brass hand", "photograph", "Corporal Brass", "signal book", "cupboard", "Pell’s notes",
            "Sel", "shadow machine", "saltwort", "drawers", "bench", "Tam", "who said what",
        ];
        var road = new ChapterFour();
        using var e = road.Open();
        for (var steps = 0; road.Next is { } next; steps++)
        {
            // An errand may need a second visit when something it depends on is still missing, so
            // twice the number of errands is allowed.
            Assert.True(steps < 2 * road.Errands.Count, $"She goes in circles before {next.Name}.");
            // Looked up again in every round, and by what is done in the game. An errand that
            // couldn't be finished yet is therefore tried again.
            var other = lastFirst.Select(name => road.Errands.Single(errand => errand.Name == name)).FirstOrDefault(static errand => !errand.IsDone());
            // In the memory on the old quay the road's own errand is followed, for the others lie
            // elsewhere. When all the named ones are done, the rest come in the usual order.
            road.Do(e, next.Level == OldQuay ? next : other ?? next);
        }
    }
}

public sealed class BrokenOffChapterFourTests : RoadTests
{
    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.7, true)]
    [InlineData(2.2, true)]
    public void TheProgramMayEndInEveryStepAndTheEndIsStillReached(double after, bool isDone) => BreakOffEveryErrand(new ChapterFour(), after, isDone);
}

/// <summary>A few of the many games that the story player plays.</summary>
public sealed class WandererTests
{
    /// <summary>
    /// The seed is part of the test's data, so the report of a failure names the chapter, the
    /// controls and the seed to play it again with.
    /// </summary>
    [Theory]
    [InlineData(1, Controls.Mouse, 1)]
    [InlineData(2, Controls.Pad, 2)]
    [InlineData(3, Controls.Mouse, 3)]
    [InlineData(4, Controls.Keys, 4)]
    [InlineData(2, Controls.Gestures, 300)]
    public void WhoeverIsEasilyDistractedGetsThereToo(int chapter, Controls controls, int seed) => new Wanderer(Road.To(chapter), controls, seed).Play();

    /// <summary>
    /// The result has to be at least 1. A run that comes back with 0 fails, though nothing was
    /// thrown.
    /// </summary>
    [Theory]
    [InlineData(1, Controls.Keys, 5)]
    [InlineData(2, Controls.Mouse, 12)]
    [InlineData(3, Controls.Pad, 20)]
    [InlineData(4, Controls.Mouse, 20)]
    public void SavesOnTheWayLeadToTheEnd(int chapter, Controls controls, int step) =>
        Assert.InRange(new Wanderer(Road.To(chapter), controls, seed: 1).PlayFromItsSaves(step), 1, int.MaxValue);
}

public sealed class LastChapterTests
{
    [Fact]
    public void OnTheLastMorningNobodyLimpsToTheMoleOrLooksForItsKey()
    {
        const int Limped = 67, Word = 11014043;
        using var e = new ChapterFive().Open(controls: Controls.Mouse);
        // The check comes after the word has been triggered. Made at once, it would pass before
        // the click had led to anything.
        e.ClickQuickly(Need("Lighthouse/Tower"), times: 1).RunUntil(static () => Triggers(Word) == 1, maxFrames: 1200);
        Assert.Equal(0, Triggers(Limped));
    }

    /// <summary>
    /// The choice and the last word belong together: 0 ends with Ida's line and 1 with Pell's. Each
    /// choice is tried with more than one kind of controls.
    /// </summary>
    [Theory]
    [InlineData(Controls.Keys, 0, "Ida Marl: I shall pay it, and claim it back. Expenses, other.")]
    [InlineData(Controls.Pad, 1, "Osmund Pell: It has never been used, that box. I shall have to find the stamp.")]
    [InlineData(Controls.Mouse, 1, "Osmund Pell: It has never been used, that box. I shall have to find the stamp.")]
    [InlineData(Controls.Gestures, 0, "Ida Marl: I shall pay it, and claim it back. Expenses, other.")]
    [InlineData(Controls.Buttons, 1, "Osmund Pell: It has never been used, that box. I shall have to find the stamp.")]
    public void BothWaysOfFilingTheFormEndAtTheTitle(Controls controls, int choice, string lastWord)
    {
        using var e = new ChapterFive().Open(controls: controls);
        // Looked at before anything is played, so it speaks for the state in which the chapter
        // opens.
        Assert.False(IsShown("Gangway/Water"), "The gangway has fallen once more.");
        var said = new List<string>();
        e.WalkTo(4.7f).Do("Talk").Settle(said, choice);
        Assert.Equal(lastWord, said[^1]);
        // No key is pressed during the film here, so the credits have to come by themselves.
        e.UntilShown("Credits/Root/Content");
        e.Hold("e", until: () => IsShown("Root/End/BackButton"));
        e.Work("Root/End/BackButton", "e").UntilShown("Title/LoginButtons");
        Assert.True(IsShown("Company/Friends/Tam"), "Nobody waits for her on the title.");

        // Who goes on has the whole morning before her, and the other way of filing it.
        e.ToLevel().Settle();
        // The ending must leave a game that can be entered again from the title, with her free to
        // move.
        Assert.True(IsFree);
        // 1 - choice is the answer not given the first time. The film starting again shows that
        // this way of filing leads to the end too.
        e.WalkTo(4.7f).Do("Talk").Settle(null, 1 - choice).UntilShown("Films/Player/Stage");
    }
}
