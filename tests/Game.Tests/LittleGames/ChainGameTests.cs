/*
 * Checks the chain hoist: it is solved by keys or by quick clicks, stays solved when it is built
 * anew, closes once and survives a reload. Each test hangs a hoist in the current level with Hang
 * and then pushes Opens, which shows its view, so the hoist has to be there before the event. Pull
 * holds the key presses of the solution except for the wait after the last one.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class ChainGameTests
{
    private const int Solved = 12009020, Opens = 12009021, IsOpen = 12009022, IsSolved = 12009024;

    [Fact]
    public void TheHooksReachTheirMarksByKeysAndTheHoistStaysSolved()
    {
        using var e = Start().In(MailQuay);
        var hoist = Hang(e);
        NewEventListener.Push(Opens);
        e.RunSeconds(0.5);
        Assert.True(hoist.Need("View").Active);

        // Pull returns while the hooks still move, so the wait for the last movement is added
        // here, and the hint is looked for after it.
        Pull(e).RunSeconds(2.5);
        Assert.True(IsShown("Hint(Clone)"));
        e.Settle();
        Assert.Equal((false, 1, EventState.Complate), (hoist.Need("View").Active, Triggers(Solved), Sleuth.StateOf(IsSolved)));
        Assert.Equal([1.4f, 0.7f, 0, 0.35f, 1.05f], hoist.Need("Frame/Hooks").Children.Select(hook => MathF.Round(hook.LocalPosition.Y, 2)));

        // A second hoist, made after the solution, must start with the same chain lengths that the
        // first one ended with.
        var hooks = hoist.AllBelow<Chains>(inactiveToo: true).ConvertAll(chain => chain.CurrentLength);
        Assert.Equal(hooks, Hang(e).AllBelow<Chains>(inactiveToo: true).ConvertAll(chain => chain.CurrentLength));
    }

    [Fact]
    public void QuickClicksCountOnceTheChainsHangStill()
    {
        using var e = Start().In(MailQuay);
        var buttons = Hang(e).AllBelow<ChainsCtrlButton>(inactiveToo: true);
        NewEventListener.Push(Opens);
        e.RunSeconds(0.5);
        // The same presses as in Pull: three on the first button, three on the second and one each
        // on the last two, but without waiting for the chains in between.
        foreach (var (button, times) in ((int, int)[])[(0, 3), (1, 3), (2, 1), (3, 1)])
            e.ClickQuickly(buttons[button].Object, times);
        e.RunSeconds(20);
        e.Settle();
        Assert.Equal(1, Triggers(Solved));
    }

    [Fact]
    public void ItClosesOnce()
    {
        using var e = Start().In(MailQuay);
        var hoist = Hang(e).Need<ChainGame>();
        NewEventListener.Push(Opens);
        e.RunSeconds(0.5);
        hoist.CloseGame();
        e.Settle();
        // The second call meets a game that is already closed and must leave both the event and
        // her freedom as they are.
        hoist.CloseGame();
        Assert.Equal((EventState.InActivity, true), (Sleuth.StateOf(IsOpen), Sleuth.IsFree));
    }

    [Fact]
    public void AReloadInItsMiddleSetsHerFree()
    {
        using var e = Start().In(MailQuay);
        Hang(e);
        NewEventListener.Push(Opens);
        e.RunSeconds(0.5);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
    }

    /// <summary>Up to the last press: the hooks still move.</summary>
    internal static HeadlessSession Pull(HeadlessSession e)
    {
        // Each pull on a chain gets 2.5 seconds to come to rest before the next key, while a step
        // to the next button needs no wait.
        foreach (var key in (string[])["e", "e", "e", "right", "e", "e", "e", "right", "e", "right"])
            e.Press(key).RunSeconds(key == "e" ? 2.5 : 0);
        return e.Press("e");
    }

    private static SceneObject Hang(HeadlessSession e)
    {
        var hoist = Templates.Make(Resources.Load<Template>("puzzles/chains/thing")!);
        hoist.SetParent(LevelManager.Instance.GetNowLevel());
        e.Run(2);
        return hoist;
    }
}
