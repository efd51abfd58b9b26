/*
 * Checks the promises that run on the engine's frames: when they settle, how values and failures
 * pass down a chain, and what ends them early. Callbacks write into seen. Nothing is delivered
 * until the session is stepped, so each test first builds its chain, then runs frames or seconds,
 * then compares seen and, where failures matter, the logged errors.
 */
using Duskwharf.Brask.Utilities;

namespace Duskwharf.Tests.Core;

public sealed class PromiseTests : IDisposable
{
    private readonly HeadlessSession e = Engine.Headless();
    private readonly List<object?> seen = [];

    public void Dispose() => e.Dispose();

    [Fact]
    public void OnlyTheFirstSettlingCountsAndIsDeliveredAFrameLater()
    {
        // Once resolve(1) has run, the second resolve and the reject change nothing. The value
        // waits for the next frame, even though the promise was settled before Then was called.
        new Promise<int>((Action<int> resolve, Action<object?> reject) =>
        {
            resolve(1);
            resolve(2);
            reject("late");
        }).Then(value => seen.Add(value), reason => seen.Add(reason));
        Assert.Empty(seen);
        e.Step();
        Assert.Equal([1], seen);
    }

    [Fact]
    public void AChainWaitsForPromisesAndCarriesAFailureToTheNextCatch()
    {
        // The 1 becomes 2 after a second, the next step throws "2", the step that would add
        // "skipped" is passed over, and Catch turns the failure back into a value for the last
        // Then.
        Promise<int>.Resolve(1)
            .Then(value => Promise<object>.Wait(Wait.Seconds(1)).Then(() => value + 1))
            .Then(int (int value) => throw new IOException($"{value}"))
            .Then(() => seen.Add("skipped"))
            .Catch(reason => ((Exception)reason!).Message)
            .Then(message => seen.Add(message));
        e.RunSeconds(0.9);
        Assert.Empty(seen);
        e.RunSeconds(1);
        Assert.Equal(["2"], seen);
        // A failure that was caught must not be logged as well.
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void AllKeepsTheOrderOfItsInputsAndRaceTakesTheFirst()
    {
        // The first input takes half a second and the second is ready. Race gives "quick" at once,
        // while All waits and keeps the order of the inputs: "slow quick".
        Promise[] inputs = [Promise<object>.Wait(Wait.Seconds(0.5f)).Then(() => "slow"), Promise<string>.Resolve("quick")];
        Promise<object[]>.All(inputs).Then(values => seen.Add(string.Join(' ', values)));
        Promise<string>.Race(inputs).Then(value => seen.Add(value));
        e.RunSeconds(1);
        Assert.Equal(["quick", "slow quick"], seen);
    }

    [Fact]
    public void AnUncaughtRejectionIsLoggedOnce()
    {
        Promise<int>.Reject("no").Then(() => seen.Add("skipped"));
        // Ten frames give a repeated report time to show up. The Then before it does not count as
        // a catch.
        e.Run(10);
        Assert.Equal(["Uncaught rejected state in promise\nno"], e.Errors());
        Assert.Empty(seen);
    }

    [Fact]
    public void NothingRunsOnceTheBoundObjectIsGone()
    {
        var view = new SceneObject("view");
        Promise<object>.Wait(Wait.Seconds(0.2f), view).Then(() => seen.Add("late"));
        // The object goes before the 0.2 seconds are over, so the wait ends without calling Then.
        view.Destroy();
        e.RunSeconds(1);
        Assert.Empty(seen);
    }
}
