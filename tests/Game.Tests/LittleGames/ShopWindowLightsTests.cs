/*
 * Plays the puzzle of the lit shop windows in TramStreet through a headless session. Each test
 * walks to the switch, presses Examine and lets game time run, then reads the state of the first
 * window from the scene: whether its glow shows and which color index it has reached. Leaving goes
 * through the exit view, whose positive button confirms it. The last test solves the puzzle and
 * changes level and back.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.LittleGames;

public sealed class ShopWindowLightsTests
{
    private const int ToThePowerHouse = 11040033, ToTramStreet = 11040031;
    private const float AtTheSwitch = 19.25f;

    /// <summary>
    /// Looked up anew at each use, so it also holds after a level has been loaded again.
    /// </summary>
    private static ShopWindow First => Need("SistersLights/Red").Need<ShopWindow>();

    private static bool Shines => First.Object.Need<SpriteRenderer>("Glow").Color.A > 0.5f;

    [Fact]
    public void ThePressThatOpensItStopsNoWindow()
    {
        // The same 0.6 seconds darken the window after a real click.
        using var e = Start().In(TramStreet).At(AtTheSwitch).Do("Examine");
        e.RunSeconds(0.6);
        Assert.True(Shines);
    }

    [Fact]
    public void AClickOnTheWindowsStopsOne()
    {
        using var e = Start().In(TramStreet).At(AtTheSwitch).Do("Examine");
        e.RunSeconds(1);
        e.Mouse.MoveTo(Camera.Main!.ToScreen(First.Object.Position));
        e.Run(2);
        Assert.True(Shines);
        e.Mouse.Click();
        e.RunSeconds(0.6);
        Assert.False(Shines);
    }

    [Fact]
    public void ItStandsWhileSheIsAskedAndBeginsAnewAfterSheHasLeft()
    {
        using var e = Start().In(TramStreet).At(AtTheSwitch).Do("Examine");
        e.RunSeconds(1.2);
        e.Press("m", "escape").RunSeconds(0.5);
        var color = First.CurColorIndex;
        e.RunSeconds(4);
        // Two checks in one: the index was 1 when she was asked, and four seconds later it still
        // is.
        Assert.Equal((1, color), (color, First.CurColorIndex));

        e.Click(CommonlyUseExitView.Instance!.PositiveButton.Object);
        e.Settle();
        Assert.Equal((0, false, true), (First.CurColorIndex, Shines, AutoSaveArchive.CanSave()));

        // It counts from 0 again: 2.2 seconds lead to index 2, as 1.2 led to 1 before.
        e.At(AtTheSwitch - 2).At(AtTheSwitch).Do("Examine").RunSeconds(2.2);
        Assert.Equal((2, true), (First.CurColorIndex, Shines));
    }

    [Fact]
    public void ATalkOverThemDoesNotLetHerWalkAway()
    {
        using var e = Start().In(TramStreet).At(AtTheSwitch).Do("Examine");
        e.Push(HelpPageTests.QuistSpeaks).ReadLines();
        var x = Ida.GetPosition().X;
        e.Press("right").RunSeconds(0.5);
        Assert.Equal(x, Ida.GetPosition().X);
        e.Press("escape").RunSeconds(0.5);
        Assert.True(CommonlyUseExitView.Instance!.IsOpening);
    }

    [Fact]
    public void TheSistersKeepTheirLights()
    {
        using var e = Start().In(TramStreet).Push(12009321);
        e.Solve(Solution.Of(12009321));
        e.Push(ToThePowerHouse).RunSeconds(1);
        e.UntilLevelIsSeen().Settle().Push(ToTramStreet).RunSeconds(1);
        e.UntilLevelIsSeen().Settle().At(AtTheSwitch);
        // Solved, the lights stand in order, the first window is inactive and the switch offers no
        // prompt.
        Assert.Equal((true, false, null), (IsShown("SistersLights/InOrder"), First.Object.Active, Prompt));
    }
}
