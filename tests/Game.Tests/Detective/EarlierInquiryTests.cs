/*
 * Plays an inquiry, a picture in which places are searched for clues, and checks the ticks, the
 * closing and the reward. Pushing AtTheCorpse opens it; Point brings the cursor to a place, Press
 * acts there, and Read gets through the lines that follow. Lines must be read before the next
 * place is tried. FindAll does all of this for other tests and passes over what has already been
 * found.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Detective;

public sealed class EarlierInquiryTests
{
    private const int AtTheCorpse = 11127021, Rewarded = 11127020;

    private static InquiryGameManager Manager => InquiryGameManager.Instance!;

    private static SceneObject Place(string name) => Manager.Object.FindDeep(name)!;

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void APressFindsWhatIsSoughtAndWithTheLastOfItThePictureCloses(Controls controls)
    {
        using var e = Start(controls).In(MailQuay).Push(AtTheCorpse);
        var hasMouse = Player.Of(e).HasMouse;
        Read(e);
        // The number is how many ticks are shown after that place. Darts leaves it at 2, since it
        // isn't among the things sought, and Landlady brings the third, which ends the search.
        foreach (var (place, ticks) in (ReadOnlySpan<(string, int)>)[("Clock", 1), ("Payer", 2), ("Darts", 2), ("Landlady", 3)])
        {
            Point(e, place, hasMouse);
            Press(e, hasMouse);
            Assert.Equal(ticks, Manager.Ticks.Count(static tick => tick.Active));
            Read(e);
        }
        e.RunUntil(static () => LittleGameDialogManager.Instance!.GameDialogView.Object.Active);
        Read(e);
        e.Settle();
        Assert.Equal((false, 1), (Manager.IsOpening, Triggers(Rewarded)));

        // It is as she left it, pays no second time, and asks nothing of whoever goes.
        e.Push(AtTheCorpse).RunSeconds(0.5);
        // The count comes from the record, as nothing has been pressed since the picture was
        // opened again.
        Assert.Equal(3, Manager.AcquiredClewCount);
        e.Press("escape").Settle();
        Assert.Equal((false, 1), (Manager.IsOpening, Triggers(Rewarded)));
    }

    /// <summary>A clue could be found and not counted, if the game was ended during its line.</summary>
    [Fact]
    public void WhoeverHasFoundAllOfItIsToldSoWhenSheComesBack()
    {
        using var e = Start().In(MailQuay);
        // Builds the broken state directly: three clues acquired, but a count of 2. Opening the
        // picture must see that all are found, say so, close and pay once.
        PlayerSys.Instance.Archive!.InquiryGameData = new() { InquiryList = { new() { Id = 11127000, ClewCount = 2, AcquiredList = { 2, 3, 4 } } } };
        e.Push(AtTheCorpse).RunUntil(static () => LittleGameDialogManager.Instance!.GameDialogView.Object.Active);
        Read(e);
        e.Settle();
        Assert.Equal((false, 1), (Manager.IsOpening, Triggers(Rewarded)));
    }

    /// <summary>
    /// The session is handed back open, for the helper to close and compare. Read stands at the
    /// head of the loop, so the line of Landlady, the last clue, is still unread at that point.
    /// </summary>
    [Fact]
    public void ClosingDuringTheLineOfTheLastClueKeepsWhatReadingItWouldHave() => Story.Closing.AssertLikeLeaving(static data =>
    {
        var e = Start(Controls.Mouse, data).In(MailQuay).Push(AtTheCorpse);
        foreach (var place in (string[])["Clock", "Payer", "Landlady"])
        {
            Read(e);
            Point(e, place, hasMouse: true);
            Press(e, hasMouse: true);
        }
        return e;
    }, isSavedBefore: true);

    [Fact]
    public void LeavingTakesTheClueOutOfHerHand()
    {
        using var e = Start(Controls.Mouse).In(MailQuay).Push(AtTheCorpse);
        Read(e);
        Point(e, "Clock", hasMouse: true);
        e.Mouse.Down();
        e.RunSeconds(0.2);
        // Escape comes while the button is still down. Letting it go after the picture has closed
        // must not count as finding the clock.
        e.Keys.Press("escape");
        e.RunSeconds(1);
        e.Mouse.Up();
        e.RunSeconds(1);
        Assert.False(Manager.IsOpening);
        Assert.False(Place("Clock").Need<InquiryAreaTrigger>().IsClewGetted);
    }

    [Fact]
    public void AReloadInTheMiddleLeavesHerFree()
    {
        using var e = Start().In(MailQuay).Push(AtTheCorpse).LoseLevel(isReload: true);
        Assert.True(IsFree);
    }

    /// <summary>
    /// Can be called when part of the search is done, as found places are skipped. A miss is
    /// reported at once with the positions of cursor and place, and the last Read is for what is
    /// said when the picture ends.
    /// </summary>
    internal static void FindAll(HeadlessSession e)
    {
        var hasMouse = Player.Of(e).HasMouse;
        Read(e.Push(AtTheCorpse));
        foreach (var place in (string[])["Clock", "Payer", "Darts", "Landlady"])
        {
            // She may have come back to it.
            if (Place(place).Need<InquiryAreaTrigger>().IsClewGetted)
                continue;
            Point(e, place, hasMouse);
            Press(e, hasMouse);
            Assert.True(Place(place).Need<InquiryAreaTrigger>().IsClewGetted, $"\"{place}\" is not found from {Manager.Cursor.Object.Position}, but lies at {Place(place).Position}.");
            Read(e);
        }
        e.RunSeconds(1);
        Read(e);
    }

    private static void Point(HeadlessSession e, string place, bool hasMouse)
    {
        var target = Place(place).Position.XY;
        if (hasMouse)
        {
            e.Mouse.MoveTo(target);
            return;
        }

        // From beside its field, the first key brings it into the middle.
        var cursor = Manager.Cursor.Object;
        e.Press("left");
        // Measured after the first key press, because that press moves the cursor.
        var way = target - cursor.Position.XY;
        // The product is the distance still to go, whichever way it lies. From 100 to 40, way.X is
        // -60 and its sign -1, so it starts at 60, and the key is released once the cursor is
        // below 46. An overshoot is negative and ends it too, and with no way to go the product is
        // 0.
        e.Hold(way.X < 0 ? "left" : "right", () => (target.X - cursor.Position.X) * Math.Sign(way.X) < 6);
        e.Hold(way.Y < 0 ? "down" : "up", () => (target.Y - cursor.Position.Y) * Math.Sign(way.Y) < 6);
    }

    private static void Press(HeadlessSession e, bool hasMouse)
    {
        if (hasMouse)
            e.Mouse.Click();
        else
            e.Press("e");
        e.RunSeconds(1.4);
    }

    /// <summary>
    /// The short wait comes first, since a line may not have appeared yet and ReadLines would find
    /// nothing to read.
    /// </summary>
    private static void Read(HeadlessSession e)
    {
        e.RunSeconds(0.3);
        e.ReadLines().RunSeconds(0.5);
    }
}
