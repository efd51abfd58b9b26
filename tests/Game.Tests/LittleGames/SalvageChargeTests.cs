using static Duskwharf.Tests.Playing;
using static Duskwharf.Tests.Sleuth;

namespace Duskwharf.Tests;

public sealed class SalvageChargeTests
{
    private const int Safe = 12005520, GoneOff = 12005522;

    [Fact]
    public void AWrongCutSetsItOffWithinSeconds()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(12005500);
        e.ReadLines();
        var charge = Scene.FindAny("LittleGames")!.GetBelow<BombDisposal>()!.Object;
        var last = Enumerable.Range(1, 4).MaxBy(wire => int.Parse(charge.Need<KeywardToImage>($"Root/View3/Digit{wire}").Key));
        e.Click(charge.Need($"Root/View1/Wire{last}"));
        e.RunSeconds(7);

        Assert.Null(LittleGameViewEx.Instance!.Playing);
        Assert.Equal((0, 1), (Triggers(Safe), Triggers(GoneOff)));
    }
}
