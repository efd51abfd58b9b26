/*
 * Tests the picture viewer in a headless game session: a thing is set in the level, examined, and
 * then read, leafed through, given an item or put away by keys, mouse, pad or the story. LookAt
 * brings a session to the point where a picture is open and takes input, and CloseAndBeFree closes
 * it again and checks that none is left. Results are read from the game's singletons, such as the
 * viewer's page index, event states and trigger counts, so a session must be running before they
 * are touched. Waits between input and check are part of the tests, since turning, using and
 * closing take game time.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Detective;

public sealed class PictureTests
{
    /// <summary>
    /// Stub is an item id, the other two are event ids. StubUsed turns to Activity when the stub is
    /// used on the seat receipt, and Draught is triggered when the last page of the barge papers
    /// has been reached.
    /// </summary>
    private const int Stub = 11067001, StubUsed = 11067110, Draught = 11027010;

    /// <summary>
    /// Looked up at each use instead of being kept, so that a test never holds on to the viewer of
    /// another session.
    /// </summary>
    private static ImageTextHintManager View => ImageTextHintManager.Instance!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheKeyThatGoesOnAndAClickOnThePaperTurnThePagesAndPutTheBookAwayAfterTheLast(bool hasMouse)
    {
        using var e = LookAt("things/barge_papers/thing");
        var book = View.CurOpenImage!;
        var pages = new List<int>();
        // Each round notes the page and goes on once, and the half second lets the viewer react
        // before its input is tested again. With three pages the third round acts on index 2,
        // which puts the book away and ends the loop.
        for (; View.IsInputEnable; e.RunSeconds(0.5))
        {
            pages.Add(book.CurrentInfoIndex);
            // Checked before going on, so it is the showing of the last page that triggers the
            // event and not the closing: the count is 0 on pages 0 and 1, and 1 on page 2.
            Assert.Equal(book.CurrentInfoIndex == book.MaxIndex ? 1 : 0, Triggers(Draught));
            if (hasMouse)
                e.Click(Need("View/Book").FindDeep("Spread")!);
            else
                e.Press("e");
        }
        Assert.Equal([0, 1, 2], pages);
        Assert.Null(View.CurOpenImage);
    }

    [Theory]
    [InlineData("wreck_photograph", 2)]
    [InlineData("wreck_photograph", 3)]
    [InlineData("barge_papers", 2)]
    [InlineData("barge_papers", 3)]
    public void QuickClicksHoldAThingUpAndNeitherPutItAwayNorTurnItsPages(string thing, int clicks)
    {
        using var e = LookAt($"things/{thing}/thing");
        // LookAt has already opened the picture with Examine, so it is closed first and the clicks
        // below have to open it themselves.
        CloseAndBeFree(e);
        e.ClickQuickly(Shown<UIImageTrigger>().Last().Object.Need("Seen"), clicks).RunSeconds(1);
        // The first click is enough to open it. The one or two left over must have no effect, or
        // the page would be 1 or the viewer closed.
        Assert.Equal((true, 0), (View.IsInputEnable, View.CurOpenImage!.CurrentInfoIndex));
        CloseAndBeFree(e);
    }

    /// <summary>The story has opened it, so nobody can take it up again.</summary>
    [Fact]
    public void WhatFollowsAPictureFollowsASaveWhileItIsHeldUp()
    {
        const int WhatStandsOnItsBack = 11124040, AndThen = 900001;
        using var e = Start().In(Museum);
        // The event needs a row of its own before a thing is placed that names it in
        // closeEventIds.
        AddRows(new EventExDefine { ID = AndThen });
        e.Place($"<use template='things/photograph/thing'><set path='UIImageObject' closeEventIds='{AndThen}'/></use>");
        e.Run(2);
        e.Push(WhatStandsOnItsBack).RunSeconds(1);
        Assert.NotNull(View.CurOpenImage);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        // The level goes while the picture is still up, so nobody has closed it by hand. Its close
        // event must come all the same, and only once.
        e.LoseLevel(isReload: true);
        Assert.Equal(1, Triggers(AndThen));
    }

    [Fact]
    public void ABookIsLeafedThroughRoundAndRound()
    {
        using var e = LookAt("things/barge_papers/thing");
        var book = View.CurOpenImage!;
        // The index wraps at both ends: left from 0 gives 2, and right from 2 gives 0. The number
        // shown counts from one, so index 2 reads "3 / 3".
        foreach (var (key, page) in ((string, int)[])[("left", 2), ("right", 0), ("right", 1), ("right", 2), ("right", 0)])
        {
            e.Press(key);
            Assert.Equal((page, $"{page + 1} / 3"), (book.CurrentInfoIndex, View.PageNumber.Content));
            // Comparing the whole list of active children also fails if the former page stays
            // visible beside the new one.
            Assert.Equal([$"Page{page + 1}"], Need("View/Book").FindDeep("Image")!.Children.Where(one => one.Active).Select(one => one.Name));
        }

        // Only leafing on has shown her something, and what a page sets off comes once.
        Assert.Equal([0, 1, 2], book.CheckedGraphics);
        // The last page was shown twice, once by left and once by right, yet the count stays at 1.
        Assert.Equal(1, Triggers(Draught));
        CloseAndBeFree(e);
    }

    [Fact]
    public void OnlyTheRightThingOpensASpecialPicture()
    {
        using var e = Start().In(MailQuay);
        ItemManager.Instance.GainItem(Stub, 1);
        LookAt(e, "things/seat_receipt/thing").Press("e");
        // The list is already open here. The mouse is put on the second slot before q closes the
        // list and e opens it again, so that it opens under a resting mouse.
        e.Mouse.MoveTo(Need("Pictures/View/Items/UseItemList").FindDeep("Slot2")!);
        e.Press("q", "e");
        Assert.True(View.ItemView.IsOpen);

        // The form that she always carries comes first, wherever the mouse rests.
        e.Press("e");
        e.RunSeconds(0.5);
        Assert.True(IsShown("Items/UseTips"));
        e.RunSeconds(1);
        // A refused form leaves the list usable, so one step to the right reaches the stub. Using
        // that turns to index 1, sets the event to Activity and takes the stub out of the bag.
        e.Press("right", "e");
        e.RunSeconds(0.6);
        Assert.Equal((1, EventState.Activity), (View.CurOpenImage!.CurrentInfoIndex, StateOf(StubUsed)));
        Assert.False(Has(Stub));
        CloseAndBeFree(e);
    }

    [Fact]
    public void AFullBagStillOffersWhatFitsAndOnePageIsNotLeafedThrough()
    {
        using var e = Start().In(MailQuay);
        // Twelve other visible items go in first. The stub is left out of them so that it is
        // gained last and the list must still find room to offer it.
        foreach (var item in DataConfigContainer.Tables.Item.Where(static item => item is { IsHide: false, ID: not Stub }).Take(12))
            ItemModel.Instance.GainItem(item.ID, 1);
        ItemManager.Instance.GainItem(Stub, 1);
        LookAt(e, "things/seat_receipt/thing").Press("e").UseItem(Stub).RunSeconds(0.6);
        Assert.Equal((1, EventState.Activity), (View.CurOpenImage!.CurrentInfoIndex, StateOf(StubUsed)));
        CloseAndBeFree(e);

        e.Do("Examine").RunSeconds(0.4);
        // Examined again after the stub was used, the picture opens at index 1 straight away, and
        // the button that goes on is hidden because there is nothing to leaf to.
        Assert.Equal((1, ImageTextIcon.Status.Hide), (View.CurOpenImage!.CurrentInfoIndex, View.GotoNextGraphicBtn.IconStatus));
        CloseAndBeFree(e);
    }

    [Fact]
    public void APictureThatSomethingOpensCountsAllItsPages()
    {
        using var e = Start().In(MailQuay);
        e.AddFile("templates/folded.xml", """<template><object name="Folded"><object name="Page1"/><object name="Page2"/><object name="Page3"/></object></template>""");
        // The same receipt, but with its trigger's graphicTemplate set to the three pages above.
        e.AddFile("templates/letter.xml", """<template><use template="things/seat_receipt/thing"><set path="UIImageTrigger" graphicTemplate="folded"/></use></template>""");
        ItemManager.Instance.GainItem(Stub, 1);
        LookAt(e, "letter").Press("e").UseItem(Stub).RunSeconds(0.6);
        // Using the stub leads to index 1, the second page, and the total must count all three.
        // Each number is checked before the key is pressed, so right goes from 2 to 3 and then
        // round to 1.
        foreach (var number in (string[])["2 / 3", "3 / 3", "1 / 3"])
        {
            Assert.Equal(number, View.PageNumber.Content);
            e.Press("right");
        }
    }

    [Fact]
    public void WhoeverClosesAsTheThingIsUsedUpStillLearnsWhatItShows()
    {
        const int WhoPaidForTheSeat = 11067111;
        using var e = Start().In(MailQuay);
        ItemManager.Instance.GainItem(Stub, 1);
        ArchiveData? closed = null;
        // Runs at each step and saves at the first one where the stub counts as used. The null
        // check keeps later steps from replacing that archive with a later one.
        e.Stepped += () =>
        {
            if (closed is not null || StateOf(StubUsed) != EventState.Activity)
                return;
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            closed = ArchiveManager.Instance.GetArchiveData(0);
        };
        LookAt(e, "things/seat_receipt/thing").Press("e").UseItem(Stub).RunSeconds(0.6);
        // Loads the archive caught at the moment of use. What the use leads to must then have been
        // triggered exactly once.
        Main.Instance!.LoadLastArchive(closed);
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal(1, Triggers(WhoPaidForTheSeat));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void MouseAloneAndPadAloneHoldTheRightThingToIt(bool hasMouse)
    {
        using var e = Start().In(MailQuay);
        var pad = e.Pad();
        ItemManager.Instance.GainItem(Stub, 1);
        LookAt(e, "things/seat_receipt/thing");
        Do(() => Need("Pictures/View/Special").FindDeep("Tip")!, "A");
        // The mouse clicks the second slot directly, while the pad starts on the first and needs a
        // step to the right before A.
        Do(() => Need("Pictures/View/Items/UseItemList").FindDeep("Slot2")!, "DPadRight", "A");
        Assert.Equal((1, EventState.Activity), (View.CurOpenImage!.CurrentInfoIndex, StateOf(StubUsed)));
        Do(() => Need("Pictures/View/Close"), "B");
        e.Settle();
        Assert.Null(View.CurOpenImage);

        // Does one action with one device only: with the mouse the list of buttons is empty, with
        // the pad nothing is clicked. The target is passed as a function so that it is looked up
        // at the moment of the click, when earlier actions have brought it up.
        void Do(Func<SceneObject> clicked, params string[] buttons)
        {
            if (hasMouse)
                e.Click(clicked());
            foreach (var button in hasMouse ? [] : buttons)
            {
                pad.Press(button);
                e.Run(4);
            }
            e.RunSeconds(0.8);
        }
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Gestures)]
    [InlineData(Controls.Buttons)]
    public void TheWayBackClosesTheListBeforeThePicture(Controls controls)
    {
        using var e = Start(controls).In(MailQuay);
        LookAt(e, "things/seat_receipt/thing").Work(Need("Pictures/View/Special").FindDeep("Tip")!, "e").RunSeconds(0.5);
        Assert.True(View.ItemView.IsOpen);
        // This escape closes only the list and gives input back to the picture. The one in
        // CloseAndBeFree then closes the picture.
        e.Press("escape").RunSeconds(0.5);
        Assert.Equal((false, true), (View.ItemView.IsOpen, View.IsInputEnable));
        CloseAndBeFree(e);
    }

    [Fact]
    public void OneThingIsFramedWhenSheIsAskedAgain()
    {
        using var e = Start().In(MailQuay);
        ItemManager.Instance.GainItem(Stub, 1);
        LookAt(e, "things/seat_receipt/thing").Press("e", "right");
        // A second framed slot would fail this too, as the whole list is compared. After q and e
        // the list starts at the first slot again and does not remember the second.
        Assert.Equal(["Slot2"], Focused("Pictures/View/Items"));
        e.Press("q", "e");
        Assert.Equal(["Slot1"], Focused("Pictures/View/Items"));
        e.Press("q");
        CloseAndBeFree(e);
    }

    [Fact]
    public void WhoeverThinksBetterOfItInTimeUsesNothing()
    {
        using var e = Start().In(MailQuay);
        ItemManager.Instance.GainItem(Stub, 1);
        // The first e opens the list, right reaches the stub, the second e chooses it, and q
        // follows with no wait, before the use takes effect. A second later the page and the event
        // must be unchanged.
        LookAt(e, "things/seat_receipt/thing").Press("e", "right", "e", "q").RunSeconds(1);
        Assert.Equal((0, EventState.InActivity), (View.CurOpenImage!.CurrentInfoIndex, StateOf(StubUsed)));
        CloseAndBeFree(e);
    }

    [Fact]
    public void TheStoryHoldsAPictureUpAndPutsItAway()
    {
        const int PhotographIsWhole = 11124040;
        using var e = Start().In(MailQuay);
        Templates.Make(Resources.Load<Template>("things/photograph/thing")!, LevelManager.Instance.GetNowLevel()!);
        e.Run(2);
        // Nobody examines the thing here: the event alone opens the picture by going to Activity
        // and closes it by going back to InActivity.
        e.Tell(PhotographIsWhole, EventState.Activity);
        Assert.True(View.IsInputEnable);
        e.Tell(PhotographIsWhole, EventState.InActivity);
        e.RunSeconds(0.3);
        Assert.Equal((null, true), (View.CurOpenImage, IsFree));
    }

    [Fact]
    public void NoNoticeCoversAPageAndOneThatWasCutShortComesAgain()
    {
        using var e = LookAt("things/barge_papers/thing");
        TipsManager.Instance.AddAchievementInfo(21);
        e.RunSeconds(2);
        Assert.False(IsShown("Notices/Achievement"));
        // The notice held back so far comes once the picture is closed. Examining again cuts it
        // short, so it must come a second time, and six seconds later it is gone for good.
        e.Press("escape").Settle().UntilShown("Notices/Achievement");

        e.Do("Examine").RunSeconds(0.5);
        Assert.False(IsShown("Notices/Achievement"));
        e.Press("escape").Settle().UntilShown("Notices/Achievement").RunSeconds(6);
        Assert.False(IsShown("Notices/Achievement"));
    }

    [Fact]
    public void TheWayBackIsNotMarkedAgainOnceAClickOnItHasPutAPictureAway()
    {
        using var e = LookAt("things/light_postcard/thing");
        // Examine opens the picture again with no mouse movement after the click, so the close
        // button must show its plain sprite.
        e.ClickQuickly(View.CloseGraphicBtn.Object, times: 1).Settle().Do("Examine").RunSeconds(1);
        Assert.Equal("button", View.CloseGraphicBtn.TargetGraphic.Sprite!.Name);
    }

    [Fact]
    public void AReloadTakesThePictureAway()
    {
        using var e = LookAt("things/light_postcard/thing");
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        // The save must be finished before loading, or the load would not find it.
        e.UntilSaved();
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.Null(View.CurOpenImage);
    }

    private static HeadlessSession LookAt(string thing) => LookAt(Start().In(MailQuay), thing);

    /// <summary>
    /// The session must already be in a level. The thing is made at x = 2 and she walks there from
    /// 1, so that Examine is within reach. The check at the end makes a picture that did not open
    /// fail here and not later in a test.
    /// </summary>
    private static HeadlessSession LookAt(HeadlessSession e, string thing)
    {
        Templates.Make(Resources.Load<Template>(thing)!, LevelManager.Instance.GetNowLevel()!).Position = new(2, 0, 0);
        e.At(1).WalkTo(2).Do("Examine").RunSeconds(0.4);
        Assert.True(View.IsInputEnable);
        return e;
    }

    /// <summary>
    /// Sends a single escape, which would close only the item list if that were open, so callers
    /// close the list beforehand.
    /// </summary>
    private static void CloseAndBeFree(HeadlessSession e)
    {
        e.Press("escape").Settle();
        Assert.Null(View.CurOpenImage);
    }
}
