/*
 * Plays the yard balance with the mouse, and checks that things put on the pans stay for a moment
 * once the beam is level and then return to their places.
 */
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
        // The number appears when the beam is level, so both waits are counted from there: after
        // 0.6 seconds the things are still on the pans, after 1.2 they are back.
        hand.Until(() => hand.Find("Element/Sardines/Num").Active);
        hand.Wait(0.6);
        Assert.True(hand.Find("LeftPan/Five").Active && hand.Find("RightPan/Sardines").Active);
        hand.Wait(0.6);
        Assert.True(hand.Find("Element/Five/Picture").Active && hand.Find("Element/Sardines/Picture").Active);
    }

    /// <summary>Also when it levels the beam, and the pans have been emptied before the second click counts.</summary>
    [Fact]
    public void ADoubleClickPutsOneThingOnce()
    {
        using var e = Open(YardBalance, out _);
        var hand = new Hand(e, hasMouse: true);
        string[] things = ["Five", "Eight", "Sardines"];
        foreach (var thing in things)
            e.ClickQuickly(hand.Find($"Element/{thing}/Pitch/ClickRect")).RunSeconds(0.5);
        // Long enough for the pans to empty, so a second click that counted would show as a
        // missing picture.
        hand.Wait(1.5);
        Assert.True(hand.Find("Element/Sardines/Num").Active);
        Assert.All(things, thing => Assert.True(hand.Find($"Element/{thing}/Picture").Active));
    }
}
