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
    public void TheMuseumsCorpseIsLookedInto(Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        FindAll(e);
        Assert.Equal((3, true), (Manager.AcquiredClewCount, Manager.CurrentInquiryArchive!.IsPassed));
        Leave(e);
        Assert.Equal(1, Triggers(Rewarded));

        // It is as she left it, and pays no second time.
        e.Push(AtTheCorpse).RunSeconds(0.5);
        Assert.Equal(3, Manager.AcquiredClewCount);
        Leave(e);
        Assert.Equal(1, Triggers(Rewarded));
    }

    /// <summary>A clue could be found and not counted, if the game was ended during its line.</summary>
    [Fact]
    public void WhoeverHasFoundAllOfItIsToldSoWhenSheComesBack()
    {
        using var e = Start().In(MailQuay);
        PlayerSys.Instance.Archive!.InquiryGameData = new() { InquiryList = { new() { Id = 11127000, ClewCount = 2, AcquiredList = { 2, 3, 4 } } } };
        e.Push(AtTheCorpse).RunSeconds(1);
        Read(e);
        Leave(e);
        Assert.Equal(1, Triggers(Rewarded));
    }

    [Fact]
    public void ClosingDuringTheLineOfTheLastClueKeepsWhatReadingItWouldHave() => Story.Closing.AssertLikeLeaving(static data =>
    {
        var e = Start(Controls.Mouse, data).In(MailQuay).Push(AtTheCorpse);
        foreach (var place in (string[])["Clock", "Payer", "Landlady"])
        {
            Read(e);
            Point(e, place, hasMouse: true);
            Hold(e, hasMouse: true, 0.6);
            e.RunSeconds(0.8);
        }
        return e;
    }, isSavedBefore: true);

    [Fact]
    public void AskingToLeaveTakesTheClueOutOfHerHand()
    {
        using var e = Start(Controls.Mouse).In(MailQuay).Push(AtTheCorpse);
        Read(e);
        Point(e, "Clock", hasMouse: true);
        e.Mouse.Down();
        e.RunSeconds(0.2);
        e.Keys.Press("escape");
        e.RunSeconds(1);
        e.Mouse.Up();
        e.Run(3);
        e.Click(Manager.ExitView.PositiveButton!.Object);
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
            Hold(e, hasMouse, 0.2);
            Assert.False(Place(place).Need<InquiryAreaTrigger>().IsClewGetted);
            Hold(e, hasMouse, 0.6);
            e.RunSeconds(0.8);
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
        var cursor = Manager.Cursor.Object;
        var way = target - cursor.Position.XY;
        e.Hold(way.X < 0 ? "left" : "right", () => (target.X - cursor.Position.X) * Math.Sign(way.X) < 6);
        e.Hold(way.Y < 0 ? "down" : "up", () => (target.Y - cursor.Position.Y) * Math.Sign(way.Y) < 6);
    }

    private static void Hold(HeadlessSession e, bool hasMouse, double seconds)
    {
        if (hasMouse)
            e.Mouse.Down();
        else
            e.Keys.Hold("e");
        e.RunSeconds(seconds);
        if (hasMouse)
            e.Mouse.Up();
        else
            e.Keys.Release("e");
        e.Run(3);
    }

    private static void Read(HeadlessSession e)
    {
        e.RunSeconds(0.3);
        e.ReadLines().RunSeconds(0.5);
    }

    private static void Leave(HeadlessSession e)
    {
        e.Press("escape");
        e.RunSeconds(0.4);
        e.Click(Manager.ExitView.PositiveButton!.Object);
        e.RunSeconds(1);
        e.Settle();
        Assert.False(Manager.IsOpening);
    }
}
