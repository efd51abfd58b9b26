/*
 * Pins down how EventDispatcher delivers an event by name: to whom, in which order, with which
 * signature, and what a failing handler does. Handlers write into heard, and the tests compare
 * that list after the raises. The dispatcher is reached by static calls, so each test opens its
 * own headless session first and disposes of it at the end.
 */
namespace Duskwharf.Tests.Core;

public sealed class BusTests : IDisposable
{
    private readonly HeadlessSession e = Engine.Headless();
    private readonly List<string> heard = [];

    public void Dispose() => e.Dispose();

    [Fact]
    public void ARaiseReachesThoseWhoListenedWhenItBeganInTheirOrder()
    {
        Action second = () => heard.Add("second");
        // The first handler removes the second and adds another in the middle of the raise. That
        // raise still reaches the second and not the late one. The next raise reaches the late one
        // once, as the copy added during it has to wait again.
        EventDispatcher.RegEventListener("bell", () =>
        {
            heard.Add("first");
            EventDispatcher.UnRegEventListener("bell", second);
            EventDispatcher.RegEventListener("bell", () => heard.Add("late"));
        });
        EventDispatcher.RegEventListener("bell", second);
        EventDispatcher.TriggerEvent("bell");
        EventDispatcher.TriggerEvent("bell");
        Assert.Equal(["first", "second", "first", "late"], heard);
    }

    [Fact]
    public void ANameKeepsItsSignatureUntilItsLastHandlerHasGone()
    {
        Action<string> note = heard.Add;
        EventDispatcher.RegEventListener("bell", note);
        Assert.Throws<EventException>(() => EventDispatcher.RegEventListener("bell", () => { }));
        Assert.Throws<EventException>(() => EventDispatcher.TriggerEvent("bell", 1));
        // The signature goes by the type argument, so object does not match a handler of string
        // even though the value is a string.
        Assert.Throws<EventException>(() => EventDispatcher.TriggerEvent<object>("bell", "one"));

        // With its last handler gone the name is free, and may be used with an int and a string.
        EventDispatcher.UnRegEventListener("bell", note);
        EventDispatcher.RegEventListener("bell", (int a, string b) => heard.Add(a + b));
        EventDispatcher.TriggerEvent("bell", 2, " long");
        Assert.Equal(["2 long"], heard);
    }

    [Fact]
    public void AFailingHandlerEndsTheRaise()
    {
        EventDispatcher.RegEventListener<string>("bell", _ => throw new IOException("cracked"));
        EventDispatcher.RegEventListener<string>("bell", heard.Add);
        // Throws wants exactly Exception, so the IOException arrives as a plain one with its
        // message kept. The second handler is not reached.
        Assert.Equal("cracked", Assert.Throws<Exception>(() => EventDispatcher.TriggerEvent("bell", "x")).Message);
        Assert.Empty(heard);
    }

    [Fact]
    public void RaisingMakesNoGarbage()
    {
        var sum = 0;
        for (var i = 0; i < 3; i++)
            EventDispatcher.RegEventListener("bell", (int a, int b) => sum += a + b);
        // The first raise takes whatever is allocated only once, so that the measured one shows
        // the steady cost. Three handlers add 2 each, in two raises: 12.
        EventDispatcher.TriggerEvent("bell", 1, 1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        EventDispatcher.TriggerEvent("bell", 1, 1);
        Assert.Equal((0, 12), (GC.GetAllocatedBytesForCurrentThread() - before, sum));
    }
}
