/*
 * Sets off the charge in three ways and checks that the puzzle closes with the event for failure
 * and not the one for success. The constructor opens the charge and works out the right order of
 * its wires, and the test runner builds a new instance for each test, so cuts and clock never
 * carry over.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class SalvageChargeTests : IDisposable
{
    private const int Safe = 12005520, GoneOff = 12005522;

    private readonly HeadlessSession e = Start().In(MailQuay);
    private readonly SceneObject charge;
    private readonly List<int> order;

    public SalvageChargeTests()
    {
        LittleGameManager.Instance.OpenGame(12005500);
        e.ReadLines();
        charge = Scene.FindAny("LittleGames")!.GetBelow<BombDisposal>()!.Object;
        // Wires sorted by the digit shown for them: digits 3 1 4 2 on wires 1 to 4 give the order
        // 2 4 1 3. The last entry is therefore wrong as a first cut.
        order = [.. Enumerable.Range(1, 4).OrderBy(wire => int.Parse(charge.Need<KeywardToImage>($"Root/View3/Digit{wire}").Key))];
    }

    public void Dispose() => e.Dispose();

    [Fact]
    public void AWrongCutSetsItOffWithinSeconds()
    {
        Cut(order[^1]);
        e.RunSeconds(7);
        AssertGoneOff();
    }

    [Fact]
    public void ACutThatEndsAfterTheClockComesTooLate()
    {
        order[..^1].ForEach(Cut);
        // The last wire is the right one, but 0.1 seconds run out while it is being cut.
        charge.Need<BombDisposalTimer>("Root/Time/Timer").CurTime = 0.1f;
        Cut(order[^1]);
        e.RunSeconds(3);
        AssertGoneOff();
    }

    [Fact]
    public void WhatLiesOverItGoesWithIt()
    {
        // Help and a dialog are both open when the clock ends, and both must be gone afterwards.
        HelpPanel.Show(charge.Need<BaseHelpGame>(), null);
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.DisplayDialogView, 12005510);
        e.RunSeconds(0.5);
        charge.Need<BombDisposalTimer>("Root/Time/Timer").CurTime = 0.1f;
        e.RunSeconds(4);
        AssertGoneOff();
        Assert.Equal((false, false), (HelpPanel.IsShown, LittleGameDialogManager.Instance!.GameDialogView.Object.Active));
    }

    private void Cut(int wire)
    {
        e.Click(charge.Need($"Root/View1/Wire{wire}"));
        e.RunSeconds(0.4);
    }

    private static void AssertGoneOff()
    {
        Assert.Null(LittleGameViewEx.Instance!.Playing);
        Assert.Equal((0, 1), (Triggers(Safe), Triggers(GoneOff)));
    }
}
