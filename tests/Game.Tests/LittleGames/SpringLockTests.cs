using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class SpringLockTests
{
    [Fact]
    public void AnEarlierPinLiftedTooFarPutsOutTheLampsOfAllThatDrop()
    {
        const int Padlock = 12002900;
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Padlock);
        e.ReadLines().RunSeconds(1);
        var padlock = Scene.FindAny("LittleGames")!.GetBelow<SpringLock>()!;
        var (pins, pick) = (padlock.SlotList, padlock.Handler);
        foreach (var pin in pins.Take(3))
        {
            while (!pin.IsLock)
            {
                pick.HandlerYPos = pick.SuccessY - pin.LowerPinHeight;
                e.Step();
            }
        }
        Assert.Equal(3, Lit());

        padlock.CurrentSlot = pins[0];
        e.Keys.Hold("up");
        while (pins[0].IsLock)
            e.Step();
        e.Keys.Release("up");
        e.RunSeconds(pick.LockTime + 1);
        Assert.Equal(0, Lit());

        int Lit() => Enumerable.Range(1, pins.Count).Count(number => padlock.Object.Need<Animator>($"Root/RightAni/Ani{number}").IsIn("Open"));
    }
}
