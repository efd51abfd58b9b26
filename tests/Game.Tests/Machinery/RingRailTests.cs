using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class RingRailTests : IDisposable
{
    private const string Machine = "machines/ring/ring";
    private const int Passed = 11085012, Points = 11085002, FirstPlace = 11085003;
    private const float Console = 33.4f;

    private readonly TempFolder data = new();

    private static TrackPlatformGame Ring => Need("RingRail").Need<TrackPlatformGame>();

    /// <summary>The number of the stop at which each platform hangs, as the save knows it and as it is seen.</summary>
    private static string Places => string.Concat(Enumerable.Range(0, 6).Select(i => Sleuth.StateOf(FirstPlace + i) - EventState.state0 + 1));

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void APlatformIsParkedWhileTheOthersGoOnUntilTheStripedOnesHangOpposite(Controls controls)
    {
        using var e = MachineHall.Enter(Machine, data).By(controls);
        Work(e, "mmms");
        Assert.Equal(("456123", EventState.Activity), (Places, Sleuth.StateOf(Points)));
        Work(e, "mmsm");
        e.Run(6);
        Assert.Equal((1, false), (Triggers(Passed), IsShown("RingRail/View")));
        Assert.True(e.Settle() is not null && Sleuth.IsFree);
    }

    [Fact]
    public void AReloadHangsEachPlatformWhereItWasAndTheShortCutStaysOpen()
    {
        using (var first = MachineHall.Enter(Machine, data))
        {
            Work(first, "ms");
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            first.UntilSaved();
        }
        using var e = MachineHall.EnterAgain(Machine, data);
        Assert.Equal("234561", Places);
        Work(e, "m");

        // The one at the second stop waits, and the last one goes from the first stop straight to the third.
        Assert.Equal("245613", Places);
        Assert.Equal(Need("Stops/Node3").Position.XY, Need("Platforms/P6").Position.XY);
    }

    [Fact]
    public void CutOffInMidMoveSheIsFree()
    {
        using var e = MachineHall.Enter(Machine, data);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        e.UntilSaved().At(Console).Do("Operate").RunSeconds(1.5);
        e.Press("right", "e").RunSeconds(0.4);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(5);
        Assert.Equal((true, "123456"), (Sleuth.IsFree, Places));
    }

    /// <summary>She can go while the platforms are still on their way, and some arrive long before others.</summary>
    [Theory]
    [InlineData(0.5)]
    [InlineData(1.4)]
    public void SavedInMidMoveNoTwoHangAtOneStop(double after)
    {
        using var e = MachineHall.Enter(Machine, data).At(Console).Do("Operate");
        e.RunSeconds(1.5);
        e.Press("right", "e").RunSeconds(after);
        e.Press("escape");
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal("123456", Places);
        Work(e, "m");
        Assert.Equal("234561", Places);
    }

    /// <summary>Up to the move that solves it, from wherever she has left it on that way.</summary>
    internal static void WorkToTheLastMove(HeadlessSession e)
    {
        // Where the platforms hang before each move.
        const string Moves = "mmmsmms";
        string[] way = ["123456", "234561", "345612", "456123", "456123", "561324", "613425", "613425"];
        var arePointsSwitched = Sleuth.StateOf(Points) == EventState.Activity;
        var done = Enumerable.Range(0, way.Length).FirstOrDefault(move => way[move] == Places && arePointsSwitched == (move is 4 or 5 or 6));
        Work(e, Moves[done..]);
    }

    /// <param name="moves">m moves the ring, s switches its points.</param>
    internal static void Work(HeadlessSession e, string moves)
    {
        if (!IsShown("RingRail/View"))
            e.At(Console).Do("Operate").RunSeconds(1.5);
        foreach (var move in moves)
        {
            var button = move == 'm' ? Ring.MovePlatformButton : Ring.TrackSwitchButton;
            if (!Player.Of(e).HasMouse && Ring.FocusButton != button)
                e.Press("right");
            e.Work(button.Object, "e");
            e.RunUntil(() => !Ring.IsLoseControl, maxFrames: 600);
        }
    }
}
