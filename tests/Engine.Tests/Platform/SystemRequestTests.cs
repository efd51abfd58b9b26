using System.Diagnostics;

namespace Engine2D.Tests;

public sealed class SystemRequestTests : EngineTest
{
    [Theory]
    [InlineData("TERM")]
    [InlineData("HUP")]
    [InlineData("INT")]
    public void ASignalToEndQuitsTheGame(string signal)
    {
        if (OperatingSystem.IsWindows())
            return;
        using var requests = new SystemRequests(() => { });
        Process.Start("sh", ["-c", $"kill -{signal} {Environment.ProcessId}"]).WaitForExit();
        while (!App.IsQuitting)
            e.Step();
    }

    [Fact]
    public void TheGameMayKeepItsWindowForAWhile()
    {
        var (isBusy, told) = (true, 0);
        using var game = Engine.Headless(Options with { MayQuit = () => !isBusy });
        game.Make("<object><Probe/></object>").Need<Probe>().On["Quit"] = () => told++;
        App.Quit();
        game.Run(3);
        Assert.Equal((false, 1), (App.IsQuitting, told));
        isBusy = false;
        game.Step();
        game.Dispose();
        Assert.Equal(1, told);
    }
}
