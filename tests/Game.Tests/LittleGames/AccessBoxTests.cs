using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class AccessBoxTests
{
    // The way comes in on the left of the first piece and leaves on the right of the last. | and - are straight, and the
    // letters bends: r leads right and down, 7 left and down, J left and up, L right and up.
    [Theory]
    [InlineData("---7 |||| |||| |||L", true)]
    [InlineData("7||| L7|| |L7| ||L-", true)]
    [InlineData("|--7 |||| |||| |||L", false)] // It does not begin where it must,
    [InlineData("-|-7 |||| |||| |||L", false)] // has a gap,
    [InlineData("---- |||| |||| ----", false)] // leaves too early,
    [InlineData("---7 |||| |||| ||||", false)] // or on the wrong side.
    public void AWayIsOpenWhenItLeadsFromTheStartToTheEnd(string pieces, bool isOpen)
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(12001700);
        e.ReadLines();
        var box = Scene.FindAny("LittleGames")!.GetBelow<AccessBox>()!;
        var rows = pieces.Split(' ');
        foreach (var block in box.BlockParent.AllBelow<AccessBoxBlock>())
        {
            block.Object.LocalAngle = 0;
            (block.Direction1, block.Direction2) = rows[block.ABPos.Y][block.ABPos.X] switch
            {
                '|' => (Direction.Up, Direction.Down),
                '-' => (Direction.Right, Direction.Left),
                'r' => (Direction.Right, Direction.Down),
                '7' => (Direction.Left, Direction.Down),
                'J' => (Direction.Left, Direction.Up),
                _ => (Direction.Right, Direction.Up),
            };
        }

        Assert.Equal(isOpen, box.Check());
    }
}
