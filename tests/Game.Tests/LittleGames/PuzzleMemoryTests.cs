/*
 * Opens and leaves one puzzle a hundred times, holds the boards by weak references alone, and
 * demands that a forced collection leaves none of them alive.
 */
using System.Runtime.CompilerServices;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class PuzzleMemoryTests
{
    [Fact]
    public void NothingKeepsAPuzzleThatHasBeenLeft()
    {
        using var e = Start().In(MailQuay).Settle();
        var boards = Enumerable.Range(0, 100).Select(_ => OpenAndLeave(e)).ToList();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // Objects with finalizers outlive the first collection. Once these have run, the second
        // can free them and what they held.
        GC.Collect();
        Assert.Equal(0, boards.Count(board => board.IsAlive));
    }

    // A method of its own, so that no local variable holds the board.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference OpenAndLeave(HeadlessSession e)
    {
        LittleGameManager.Instance.OpenGame(12002900);
        e.Run(3);
        var board = new WeakReference(Scene.FindAny("LittleGames")!.GetBelow<SpringLock>()!);
        LittleGameViewEx.ClosePuzzle();
        e.Run(3);
        return board;
    }
}
