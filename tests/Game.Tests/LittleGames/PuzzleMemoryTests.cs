using static Duskwharf.Tests.Playing;

namespace Duskwharf.Tests;

public sealed class PuzzleMemoryTests
{
    [Fact]
    public void OpeningAndLeavingAHundredTimesLeavesTheMemoryWhereItWas()
    {
        using var e = Start().In(MailQuay).Settle();
        OpenAndLeave(10);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        OpenAndLeave(100);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 1 << 20);

        void OpenAndLeave(int times)
        {
            for (var i = 0; i < times; i++)
            {
                LittleGameManager.Instance.OpenGame(12002900);
                e.Run(3);
                EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnComplateLittleGame);
                e.Run(3);
            }
        }
    }
}
