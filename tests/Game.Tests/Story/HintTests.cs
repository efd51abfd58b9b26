/*
 * Checks hints, the texts that take control from her until they are read: how presses lead through
 * them, and how they get along with the menu, talks, cards and event rows. The tests open one
 * through HintManager, then look at the screen, the keys and the count of AfterReading, the event
 * that the notice board's hint pushes once it is read to its end.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

public sealed class HintTests : IDisposable
{
    private const int NoticeBoard = 11010002, AfterReading = 21;

    private readonly HeadlessSession e = Start().ToLevel();

    public void Dispose() => e.Dispose();

    /// <summary>
    /// After 0.9 seconds 11 letters are typed, the length of "Mail boat: ". The first press
    /// completes the text, which makes Typed null. Two more lead to the next text, which must be
    /// there and not passed over. The click pushes nothing yet; the press after it closes the hint
    /// and pushes AfterReading.
    /// </summary>
    [Fact]
    public void ALoopTypesEachTextWhichAPressCompletesAndNeverSkips()
    {
        HintManager.Instance!.OpenHint(NoticeBoard);
        e.RunSeconds(0.9);
        var text = Need("Hints/Hint(Clone)/Text").Need<Text>();
        Assert.Equal(("Mail boat: ".Length, false, true), (text.Typed, IsShown("Hint(Clone)/Next"), InputControl.ForceLoseControl));
        e.Press("e");
        Assert.Null(text.Typed);
        e.Press("e", "e").RunSeconds(0.5);
        Assert.StartsWith("Miss", TextAt("Hint(Clone)/Text"));

        e.Click(Need("Hint(Clone)"));
        Assert.Equal(0, Triggers(AfterReading));
        e.Press("e").RunSeconds(0.4);
        Assert.Equal((1, false, false), (Triggers(AfterReading), IsShown("Hint(Clone)"), InputControl.ForceLoseControl));
    }

    /// <summary>
    /// The presses after CloseHint must find no hint to read on, or AfterReading would be counted.
    /// </summary>
    [Fact]
    public void OneThatIsClosedFromOutsideFreesHerAndPushesNothing()
    {
        HintManager.Instance!.OpenHint(NoticeBoard);
        e.RunSeconds(0.5);
        HintManager.Instance.CloseHint();
        e.Press("e", "e").RunSeconds(1);
        Assert.Equal((0, true, false), (Triggers(AfterReading), InputControl.IsNormalInput(), InputControl.ForceLoseControl));
    }

    /// <summary>
    /// Within one row the closing has to come before the opening, or it would take away the hint
    /// just opened.
    /// </summary>
    [Fact]
    public void ARowThatClosesOneAndOpensAnotherLeavesItsOwn()
    {
        HintManager.Instance!.OpenHint(NoticeBoard);
        e.RunSeconds(0.5);
        AddRows(new EventExDefine { ID = 900000, ClosenHintID = { 1 }, OpenHintID = { 11022001 } });
        e.Push(900000).RunSeconds(0.5);
        Assert.Equal((true, 11022001), (IsShown("Hint(Clone)"), Need("Hints/Hint(Clone)").Need<HintView>().Row.ID));
    }

    /// <summary>
    /// The menu opens right after the hint, which is kept back and not lost: the second tab brings
    /// it.
    /// </summary>
    [Fact]
    public void OneThatComesWithTheMenuIsReadAfterIt()
    {
        HintManager.Instance!.OpenHint(NoticeBoard);
        e.Press("tab").RunSeconds(1);
        Assert.False(IsShown("Hint(Clone)"));
        e.Press("tab").RunSeconds(1);
        Assert.True(IsShown("Hint(Clone)"));
    }

    /// <summary>
    /// CloseHint pushes nothing, so the one trigger at the end comes from the card, which was given
    /// AfterReading in its list.
    /// </summary>
    [Fact]
    public void ACardThatComesMeanwhileIsReadAfterIt()
    {
        HintManager.Instance!.OpenHint(NoticeBoard);
        e.RunSeconds(0.5);
        UserOperView.PresentItem(11000001, [AfterReading]);
        e.RunSeconds(1);
        Assert.Equal((true, false), (IsShown("Hint(Clone)"), IsShown("UserOperView/InquiryTip")));
        HintManager.Instance.CloseHint();
        e.RunSeconds(0.5);
        Assert.True(IsShown("UserOperView/InquiryTip"));
        e.Settle();
        Assert.Equal(1, Triggers(AfterReading));
    }

    /// <summary>
    /// The open menu makes the hints wait. Asked for three times, each stands in the list once, in
    /// the order of the first round. Rows without texts are left out beforehand.
    /// </summary>
    [Fact]
    public void NoneWaitsTwice()
    {
        e.Press("tab").RunSeconds(0.5);
        var all = DataConfigContainer.Tables.BackgroundDialog.Where(static row => row.TextList is not []).Select(static row => row.ID).ToList();
        for (var times = 0; times < 3; times++)
            all.ForEach(HintManager.Instance!.OpenHint);
        Assert.Equal(all, EventTreeManager.Instance.ToCome!.HintList);
        HintManager.Instance!.CloseHint();
    }

    /// <summary>
    /// The hint comes back unread, so AfterReading is pushed when Settle gets through it, and once
    /// in all. The 50 presses are a bound for the talk.
    /// </summary>
    [Fact]
    public void ATalkOverAHintGivesItBack()
    {
        HintManager.Instance!.OpenHint(NoticeBoard);
        e.RunSeconds(0.5);
        UIManager.Instance!.OpenUI(UIType.UI_DIALOG, 11010111);
        e.RunSeconds(0.5);
        Assert.False(IsShown("Hint(Clone)"));
        for (var presses = 0; Talk is not null && presses < 50; presses++)
            e.Press("e").RunSeconds(0.3);
        e.RunSeconds(0.5);
        Assert.True(IsShown("Hint(Clone)"));
        e.Settle();
        Assert.Equal(1, Triggers(AfterReading));
    }

    /// <summary>
    /// The number without a row leaves an error; the hint asked for over the menu stays hidden and
    /// leaves none.
    /// </summary>
    [Fact]
    public void NoneOpensOverAMenuOrWithoutARow()
    {
        HintManager.Instance!.OpenHint(404);
        e.Press("escape");
        HintManager.Instance.OpenHint(NoticeBoard);
        e.Run(5);
        Assert.False(IsShown("Hint(Clone)"));
        Assert.Equal(["Hint/Init() ==> return null result by dataID :404 "], e.Errors());
    }
}
