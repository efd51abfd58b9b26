/*
 * Checks two rules of the padlock: a pin that is drawn to the line by mouse locks there, and one
 * that is lifted again after locking lets the others drop and their lamps go out. Both tests open
 * the game, read its lines and then advance time themselves.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class SpringLockTests
{
    private const int Padlock = 12002900;

    [Fact]
    public void APinThatIsPulledToTheLineStaysThere()
    {
        using var e = Start(Controls.Mouse).In(MailQuay);
        LittleGameManager.Instance.OpenGame(Padlock);
        e.ReadLines().RunSeconds(1);
        var padlock = Scene.FindAny("LittleGames")!.GetBelow<SpringLock>()!;
        var (pin, pick) = (padlock.SlotList[1], padlock.Handler);
        // The pin must rise until its lower part reaches the line. With the line at 100, a height
        // of 30 and a start at 10, that is 60.
        var (hand, way) = (Hand.PlaceOf(pin.Object.Need("DownModule")), pick.SuccessY - pin.LowerPinHeight - pin.MinY);
        e.Mouse.MoveTo(hand);
        e.Run(2);
        e.Mouse.Down();
        // Ten equal parts with two frames each make a steady pull, and the tenth ends at the full
        // way.
        for (var part = 1; part <= 10; part++)
        {
            e.Mouse.MoveTo(hand + new Vector2(0, way * part / 10));
            e.Run(2);
        }
        // The button is still down, so the pin is held at the line while it locks.
        e.RunSeconds(4);
        Assert.True(pin.IsLock);
    }

    [Fact]
    public void AnEarlierPinLiftedTooFarPutsOutTheLampsOfAllThatDrop()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Padlock);
        e.ReadLines().RunSeconds(1);
        var padlock = Scene.FindAny("LittleGames")!.GetBelow<SpringLock>()!;
        var (pins, pick) = (padlock.SlotList, padlock.Handler);
        foreach (var pin in pins.Take(3))
        {
            while (!pin.IsLock)
            {
                // The height is set anew before each step, which keeps the pick at the line until
                // the pin locks.
                pick.HandlerYPos = pick.SuccessY - pin.LowerPinHeight;
                e.Step();
            }
        }
        Assert.Equal(3, Lit());

        // The first pin is chosen again and lifted by key until it is no longer locked.
        padlock.CurrentSlot = pins[0];
        e.Keys.Hold("up");
        while (pins[0].IsLock)
            e.Step();
        e.Keys.Release("up");
        e.RunSeconds(pick.LockTime + 1);
        Assert.Equal(0, Lit());

        // Lamps count from 1 and pins from 0, so pins[0] belongs to Ani1.
        int Lit() => Enumerable.Range(1, pins.Count).Count(number => padlock.Object.Need<Animator>($"Root/RightAni/Ani{number}").IsIn("Open"));
    }
}
