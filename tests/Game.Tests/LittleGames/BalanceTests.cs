namespace Duskwharf.Tests.LittleGames;

public sealed class BalanceTests : PuzzleTests
{
    private const int YardBalance = 12000700;

    [Fact]
    public void WhatHangsLevelStaysOnThePansForALookWithItsWeightBelow()
    {
        using var e = Open(YardBalance, out _);
        var hand = new Hand(e, hasMouse: true);
        foreach (var thing in (string[])["Five", "Eight", "Sardines"])
        {
            hand.Click($"Element/{thing}/Pitch/ClickRect");
            hand.Wait(0.3);
        }
        hand.Until(() => hand.Find("Element/Sardines/Num").Active);
        hand.Wait(0.6);
        Assert.True(hand.Find("LeftPan/Five").Active && hand.Find("RightPan/Sardines").Active);
        hand.Wait(0.6);
        Assert.True(hand.Find("Element/Five/Picture").Active && hand.Find("Element/Sardines/Picture").Active);
    }
}
