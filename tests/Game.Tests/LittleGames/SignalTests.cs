using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

public sealed class SignalTests
{
    [Fact]
    public void WhatIsThoughtOfAMessageIsSaidAlsoBackInTheList()
    {
        const int LevsPhone = 12006900;
        using var e = Start().In(MailQuay).Settle();
        LittleGameManager.Instance.OpenGame(LevsPhone);
        var hand = new Hand(e.ReadLines(), hasMouse: true);
        hand.Click("List/Item2");
        hand.Click("Pages/Page2/Back");
        e.RunSeconds(3);
        Assert.True(LittleGameDialogManager.Instance!.GameDialogView.Object.Active);
        e.ReadLines();
        Assert.True(hand.Board.Need<PhoneGame>().CloseBtn!.Interactable);
    }

    [Fact]
    public void ASwitchBoxWithoutALastLinePaysOnce()
    {
        const int Box = 900032, Pay = 12000820;
        using var e = Start().In(MailQuay).Settle();
        DataConfigContainer.Tables.LittleGame.Add(new() { ID = Box, Type = LittleGameType.Game_SwitchBox, DialogTextList = { 12000810 }, SuccTriggerEvent = { Pay } });
        DataConfigContainer.AnalyzeConfig(TableFile.Write(DataConfigContainer.Tables));
        LittleGameManager.Instance.OpenGame(Box);
        Solution.Of(12000800).Play(new(e.ReadLines(), hasMouse: true));
        e.RunSeconds(3);
        Assert.Equal((true, 1), (LittleGameViewEx.Instance!.Playing is null, Triggers(Pay)));
    }
}
