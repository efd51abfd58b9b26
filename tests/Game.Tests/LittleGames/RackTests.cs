using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class RackTests : PuzzleTests
{
    /// <summary>It takes a bottle, and leaves its card open; and it puts one, and leaves it there.</summary>
    [Fact]
    public void ADoubleClickIsOne()
    {
        using var e = Open(12004700, out _, controls: Controls.Mouse);
        e.RunSeconds(1);
        var hand = new Hand(e, hasMouse: true);
        var cell = hand.Find("Rack/Cells/Left");
        e.ClickQuickly(hand.Find("Bag/Slot0")).RunSeconds(1);
        Assert.False(InputControl.IsOnTop(hand.Board));
        while (!InputControl.IsOnTop(hand.Board))
            e.Press("escape").RunSeconds(0.6);
        e.ClickQuickly(cell).RunSeconds(1);
        Assert.True(cell.Get<DragItem>()!.BindData is not null && InputControl.IsOnTop(hand.Board));
    }

    /// <summary>The bar moves up when a bottle has left it, and its last place is free for any that comes back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABottleGoesBackToTheEmptyPlaceOfTheBar(bool byClicks)
    {
        using var e = Open(12004700, out _, controls: Controls.Mouse);
        e.RunSeconds(1);
        var hand = new Hand(e, hasMouse: true);
        var (cell, empty) = (hand.Find("Rack/Cells/Left"), Hand.PlaceOf(hand.Find("Bag/Slot3")));
        hand.Drag(hand.Find("Bag/Slot0"), cell);
        e.RunSeconds(2);
        Assert.NotNull(cell.Get<DragItem>()!.BindData);
        e.Mouse.MoveTo(Hand.PlaceOf(cell));
        e.Run(3);
        if (byClicks)
        {
            e.Mouse.Click();
            e.RunSeconds(1);

            // Its card is put away beside it.
            for (e.Mouse.MoveTo(new Vector2(1900, 1060)); !InputControl.IsOnTop(hand.Board); e.RunSeconds(0.6))
                e.Mouse.Click();
            e.Mouse.MoveTo(empty);
            e.Run(3);
            e.Mouse.Click();
        }
        else
        {
            e.Mouse.Down();
            for (var step = 1; step <= 10; step++)
            {
                e.Mouse.MoveTo(Vector2.Lerp(Hand.PlaceOf(cell), empty, step / 10f));
                e.Run(2);
            }
            e.Mouse.Up();
        }
        e.RunSeconds(1);
        Assert.Null(cell.Get<DragItem>()!.BindData);
    }
}
