/*
 * Checks how the game comes to its end: by a signal from the system, by disposal and by its own
 * request. The Quit hook of a Probe shows who is told, and frames are run until or while the game
 * may still go on.
 */
using System.Diagnostics;

namespace Engine2D.Tests;

public sealed class SystemRequestTests : EngineTest
{
    [Theory]
    [InlineData("TERM", 15)]
    [InlineData("HUP", 1)]
    [InlineData("INT", 2)]
    public void ASignalToEndQuitsTheGame(string signal, int number)
    {
        // IsIgnored tests bit number - 1 of the process's SigIgn mask, so 15 means a shift by 14;
        // outside Linux it is false.
        if (OperatingSystem.IsWindows() || IsIgnored(number))
            return;
        // Must exist before the signal is sent, because the default action would end the test
        // process.
        using var requests = new SystemRequests(() => { });
        Process.Start("sh", ["-c", $"kill -{signal} {Environment.ProcessId}"]).WaitForExit();
        while (!App.IsQuitting)
            e.Step();
    }

    // A shell has some ignored for good in what it starts in the background.
    private static bool IsIgnored(int signal) => OperatingSystem.IsLinux()
        && (Convert.ToUInt64(File.ReadLines("/proc/self/status").First(static line => line.StartsWith("SigIgn:", StringComparison.Ordinal))[7..].Trim(), 16) >> (signal - 1) & 1) != 0;

    [Fact]
    public void WhoIsToldOfTheEndMayBringSomethingToItsEndFirst()
    {
        var frames = 0;
        using var game = Engine.Headless(Options);
        var probe = game.Make("<object><Probe/></object>").Need<Probe>();
        probe.On["Frame"] = () => frames++;
        probe.On["Quit"] = () => App.GoOnUnseen(() => frames == 3, longest: 1);
        // No frame ran before, so all three counted frames run inside this call.
        game.Dispose();
        Assert.Equal(3, frames);
    }

    [Fact]
    public void TheGameMayKeepItsWindowForAWhile()
    {
        var (isBusy, told) = (true, 0);
        using var game = Engine.Headless(Options with { MayQuit = () => !isBusy });
        game.Make("<object><Probe/></object>").Need<Probe>().On["Quit"] = () => told++;
        App.Quit();
        game.Run(3);
        // Refused for three frames, the request has still told the Probe once, and the later end
        // does not tell it again.
        Assert.Equal((false, 1), (App.IsQuitting, told));
        isBusy = false;
        game.Step();
        game.Dispose();
        Assert.Equal(1, told);
    }
}
