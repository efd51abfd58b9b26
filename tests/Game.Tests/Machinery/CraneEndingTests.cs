/*
 * Ends the program at chosen moments of the crane's work, starts it again on the same save folder
 * and checks that the story has lost nothing. Ending.Go does the ending in one of two ways, and a
 * second Start with the same folder stands for her return. The launch test compares the facts
 * after an interrupted run with those after an undisturbed one, both begun from the same bytes of
 * the save.
 */
using Duskwharf.Tests.Story;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

/// <summary>The program ends while the crane is at work. What that would have led to is there when she comes back.</summary>
public sealed class CraneEndingTests : IDisposable
{
    private const int ChestOnTrestles = 11065034, ChestIsNoted = 11062020, ChapterTwo = 11062000;
    private const float HandConsole = 12.98f, Lever = 13.72f;

    /// <summary>
    /// Holds the save that passes from one session to the next; it has to outlive them both.
    /// </summary>
    private readonly TempFolder data = new();

    private static ElectromagneticSukingDisc Crane => Need("MagnetCrane/Trolley").Need<ElectromagneticSukingDisc>();

    public void Dispose() => data.Dispose();

    [Theory]
    [InlineData(0.5, WayOut.Told)]
    [InlineData(4, WayOut.Window)]
    [InlineData(8, WayOut.Told)]
    [InlineData(12, WayOut.Window)]
    public void WhoEndsTheProgramWhileTheChestIsFoundHearsOfItWhenSheComesBack(double after, WayOut way)
    {
        // The block ends the first session before the next one opens the same folder.
        using (var e = Start(data).In(CraneYard))
        {
            e.At(HandConsole).Do("Operate the magnet").RunSeconds(1.5);
            e.Press("right").RunSeconds(4);
            e.Press("e");
            Ending.Go(e, after, way);
        }
        using var again = Start(data).ToLevel();
        var said = new List<string>();
        again.Settle(said);
        Assert.Single(said, static line => line.Contains("behind other people’s boxes"));
        // The large box that the magnet had lifted must not be back on the ground.
        Assert.True(Crane.ManSizedFerruginousBox!.Object.Position.Y > 1);
    }

    /// <summary>The panels were off, and it lay on the ground.</summary>
    [Fact]
    public void AChestThatAnOlderSaveHasLostOnItsWayIsOnItsTrestles()
    {
        using var e = Start().In(CraneYard);
        // Builds the state of such a save by hand, then saves and loads it within one session, as
        // the loading has to put it right.
        EventModel.Instance.SetEventState(700017, EventState.state2);
        EventModel.Instance.SetEventState(11065007, EventState.Activity);
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal((EventState.Activity, false), (Sleuth.StateOf(ChestOnTrestles), IsShown("MagnetCrane/Boxes/Chest")));
    }

    /// <summary>Each half second from the pull of the lever until she speaks.</summary>
    [Theory]
    [InlineData(WayOut.Window)]
    [InlineData(WayOut.Told)]
    public void WheneverTheProgramEndsDuringTheLaunchTheChestIsUpWhenSheComesBack(WayOut way)
    {
        const double WholeLaunch = 20;
        using (var first = Start(data).In(CraneYard))
        {
            EventModel.Instance.SetEventState(ChapterTwo, EventState.Activity);
            first.SortTheBoxes();
            Closing.Close(first);
        }
        // The bytes are read before the undisturbed launch, which writes over the save. Tuple
        // parts are evaluated from left to right, so this order holds.
        var (launches, undisturbed) = (File.ReadAllBytes(data.SaveFile), LaunchAndGoOn(WholeLaunch, static e => e.Settle()));
        Assert.Contains(undisturbed, static fact => fact.StartsWith($"event {ChestIsNoted}: {EventState.Activity} 1"));
        // Tries 0 to 19.5 s in half seconds, which makes 40 launches for each way out.
        for (var after = 0.0; after < WholeLaunch; after += 0.5)
        {
            // The run before has changed the save, so the common starting point is put back.
            File.WriteAllBytes(data.SaveFile, launches);
            var disturbed = LaunchAndGoOn(after, static _ => { });
            Assert.True(undisturbed.SetEquals(disturbed), $"{after} s: {string.Join("; ", undisturbed.Except(disturbed))} / {string.Join("; ", disturbed.Except(undisturbed))}");
        }

        // Returns what is true after the program has ended and been started again, not what was
        // true at the end itself.
        HashSet<string> LaunchAndGoOn(double after, Action<HeadlessSession> then)
        {
            using (var e = Start(data).ToLevel())
            {
                e.Settle().At(Lever).Do("Operate the lever").RunSeconds(1.5);
                // The order is given directly to the crane, so the panel need not be set. Its
                // first step is empty, and the chest is lifted in the third.
                Crane.InvokeBehaviourByOrder([[], [DiscOrder.LeftMove], [DiscOrder.Electromagnetic], [DiscOrder.RightMove]]);
                e.RunSeconds(after);
                then(e);
                Ending.Go(e, 0, way);
            }
            using var again = Start(data).ToLevel();
            return Closing.Facts(again);
        }
    }
}
