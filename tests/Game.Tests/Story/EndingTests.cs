/*
 * Ends the program just after a game has been solved and checks that its reward event counts as
 * triggered exactly once after the next start. A test opens a session on a temporary folder, plays
 * to the last move, and hands the session to Ending.Go or Ending.Crash. Once that session is
 * closed, Ending.AssertPaid opens a second one on the same folder and counts the triggers there.
 * The folder is what joins the two sessions, so it has to outlive both. PuzzleEndingTests takes
 * its moves from Solution, MachineEndingTests from the Played table.
 */
using Duskwharf.Tests.Detective;
using Duskwharf.Tests.LittleGames;
using Duskwharf.Tests.Machinery;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Story;

/// <summary>How the program ends.</summary>
public enum WayOut
{
    /// <summary>
    /// Window, WindowOverTheQuestion and Told have to keep the values 0 to 2, since
    /// PuzzleEndingTests.Endings casts a remainder of three to this type.
    /// </summary>
    Window,

    /// <summary>She has asked for the way out of a puzzle first, and has not answered yet.</summary>
    WindowOverTheQuestion,

    /// <summary>The system ends it, and asks nobody.</summary>
    Told,

    /// <summary>
    /// Value 3 is out of reach of that remainder, so this way is added by hand. It belongs to
    /// Ending.Crash, as Ending.Go would close the window for it.
    /// </summary>
    Crash,
}

/// <summary>She has made the last move, and goes at once, or while its ending is still to be seen. What it is worth is there when she comes back.</summary>
public sealed class PuzzleEndingTests : PuzzleTests
{
    /// <summary>
    /// Seconds that pass between the last move and the way out.
    /// </summary>
    private static readonly double[] moments = [0, 0.6, 2.5];

    /// <summary>Each at all moments, and in another way each time.</summary>
    public static TheoryData<int, double, WayOut> Endings
    {
        get
        {
            var (all, first) = (new TheoryData<int, double, WayOut>(), 0);
            foreach (var puzzle in Puzzles)
            {
                // The way shifts by one with each puzzle: the first gets Window,
                // WindowOverTheQuestion and Told at 0, 0.6 and 2.5 seconds, the second starts at 1
                // and gets WindowOverTheQuestion, Told and Window. Three puzzles in a row thus
                // cover all nine pairs.
                for (var moment = 0; moment < moments.Length; moment++)
                    all.Add(puzzle, moments[moment], (WayOut)((first + moment) % 3));
                all.Add(puzzle, 4, WayOut.Crash);
                first++;
            }
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Endings))]
    public void WhatIsSolvedIsPaidOnce(int puzzle, double seconds, WayOut way)
    {
        if (Solution.Of(puzzle) is { IsInLevel: true })
            return;
        // Declared outside the block below, so that the folder is still there when AssertPaid
        // starts the second session, while the first has been disposed by then.
        using var data = new TempFolder();
        using (var e = Open(puzzle, out var solution, data: data))
        {
            if (solution.IsReached is not null)
                return;
            solution.Play(new Hand(e, hasMouse: true));
            if (way == WayOut.Crash)
                Ending.Crash(e, seconds, data);
            else
                Ending.Go(e, seconds, way);
        }
        // The rewards come as a function, so that the table is read while the second session is
        // running.
        Ending.AssertPaid(data, () => DataConfigContainer.Tables.GetLittleGameByID(puzzle)!.SuccTriggerEvent);
    }
}

/// <summary>The same for whatever is played in a level, and for the boards and pictures.</summary>
public sealed class MachineEndingTests
{
    /// <summary>
    /// For each name the level to start in, the event that pays, and the moves up to the last one.
    /// Play has to stop there: time that it lets pass afterwards adds to the seconds that the test
    /// wants before the end.
    /// </summary>
    internal static Dictionary<string, (int Level, int Reward, Action<HeadlessSession> Play)> Played { get; } = new()
    {
        ["hoist"] = (CraneYard, 12009020, static e => ChainGameTests.Pull(e.Push(12009021))),
        ["crane"] = (CraneYard, 11065030, static e =>
        {
            e.SortTheBoxes();
            e.SetTheProgram();
            e.Launch();
        }),
        ["ring"] = (FurnaceRow, 11085012, static e =>
        {
            var ring = Need("RingRail").Need<TrackPlatformGame>();
            ring.OpenGame();
            // Leaves one move to make, which the two keys below complete.
            RingRailTests.WorkToTheLastMove(e);
            e.Press("right", "e");
        }),
        ["cat"] = (FurnaceRow, 12009120, static e => CatExaminationTests.UseEverything(e.Push(12009121).Press("e"))),
        ["pipes"] = (ThePipes, 11095030, static e =>
        {
            e.At(9.25f).Do("Operate").RunSeconds(1.5);
            FreightPipesTests.SendThePost(e);
        }),
        ["numbers"] = (MailQuay, 12009420, NumberPromptTests.DialBothNumbers),
        ["mast"] = (MailQuay, 11018002, static e =>
        {
            e.Push(11018030);
            // Fifteen pulls in all: five at -4.66, then one fewer at each place, down to one at
            // -1.06.
            foreach (var (place, pulls) in ((float, int)[])[(-4.66f, 5), (-3.86f, 4), (-2.86f, 3), (-1.86f, 2), (-1.06f, 1)])
            {
                e.At(place);
                for (var pull = 0; pull < pulls; pull++)
                    e.Do("Pull");
            }
        }),
        ["albums"] = (Museum, 11128016, static e =>
        {
            e.Push(11128010);
            foreach (var album in (int[])[2, 4, 3, 5, 1])
            {
                e.RunSeconds(2);
                // The albums are 0.31 apart, so album 2, the first in the list, is opened at 10.12
                // + 0.62 = 10.74.
                e.At(10.12f + 0.31f * album).Do("Open");
            }
        }),
        ["pots"] = (Pharmacy, 11118016, static e =>
        {
            e.Push(11118010);
            // Pot 3 is not turned; pot 4 is at 11.5 + 2.08 = 13.58.
            foreach (var (pot, turns) in ((int, int)[])[(0, 5), (1, 1), (2, 1), (4, 1)])
            {
                e.At(11.5f + 0.52f * pot);
                for (var turn = 0; turn < turns; turn++)
                {
                    e.RunSeconds(0.8);
                    e.Do("Turn");
                }
            }
        }),
        ["windows"] = (TramStreet, 12009320, static e =>
        {
            e.Push(12009321);
            var game = Need("SistersLights").Need<ShopWindowLightsGame>();
            // The solution may have moves left when the game is passed, so OnMove throws as soon
            // as CheckIsGamePass holds and cuts the play there. Assert.Throws catches that, and
            // fails the test if the pass is not seen.
            Assert.Throws<StoppedHalfway>(() => Solution.Of(12009321).Play(new Hand(e, hasMouse: true) { OnMove = _ => { if (game.CheckIsGamePass()) throw new StoppedHalfway(); } }));
        }),
        ["Iron Legs"] = (FairStore, 11168012, static e => new ShootingGalleryTests(e).Win("IronLegs")),
        ["the Eye"] = (FairStore, 11168022, static e => new ShootingGalleryTests(e).Win("Eye")),
        ["Aunt Maude"] = (FairStore, 11168032, static e => new ShootingGalleryTests(e).Win("AuntMaude")),
        ["dragon"] = (FairStore, 11168314, static e => new TinDragonTests(e).BeatTheFirstRoom()),
        ["gears"] = (MailQuay, 11009320, static e =>
        {
            // Obtains the gears of the row's list through the module and not by play, before the
            // train is started.
            DataConfigContainer.Tables.GetGearReasoningGraphByID(11009300)!.GearList.ForEach(CaseReductionDataModule.Instance.OnGearObtain);
            e.Settle().StartTheRightTrain();
        }),
        ["sandwich"] = (Museum, 11009620, static e => EarlierBoardTests.SolveTheCase(e, hasMouse: true)),
        ["corpse"] = (Museum, 11127020, EarlierInquiryTests.FindAll),
        ["clues"] = (MailQuay, 11067030, static e =>
        {
            InquirySystemManager.Instance!.OpenInquiryByID(11067000);
            e.RunSeconds(0.7);
            InquiryTests.Read(e);
            InquiryTests.SearchAll(e, hasMouse: true);
            e.Press("g");
        }),
    };

    public static TheoryData<string, double, WayOut> Endings
    {
        get
        {
            // The name alone goes into the data, and the test looks the moves up by it. A name
            // gives four cases: two moments, each with Window and Told.
            var all = new TheoryData<string, double, WayOut>();
            foreach (var ending in Played.Keys)
            {
                foreach (var seconds in (double[])[0, 1.5])
                {
                    all.Add(ending, seconds, WayOut.Window);
                    all.Add(ending, seconds, WayOut.Told);
                }
            }
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Endings))]
    public void WhatIsSolvedIsPaidOnce(string ending, double seconds, WayOut way)
    {
        var (level, reward, play) = Played[ending];
        using var data = new TempFolder();
        using (var e = Start(data).In(level))
        {
            play(e);
            Ending.Go(e, seconds, way);
        }
        Ending.AssertPaid(data, () => [reward]);
    }
}

internal static class Ending
{
    /// <summary>
    /// Lets the seconds pass, then ends the session. The question has to be asked before the window
    /// closes, so AskToLeave gets two frames first. Told disposes the session without Closing, and
    /// the caller's using then disposes it again, which Dispose has to bear.
    /// </summary>
    public static void Go(HeadlessSession e, double seconds, WayOut way)
    {
        e.RunSeconds(seconds);
        if (way == WayOut.WindowOverTheQuestion)
        {
            LittleGameViewEx.AskToLeave();
            e.Run(2);
        }
        if (way == WayOut.Told)
            e.Dispose();
        else
            Closing.Close(e);
    }

    /// <summary>
    /// Imitates a program that dies without a last save. The save file is read before Dispose and
    /// written back after it, so that whatever Dispose writes there is undone. The file must
    /// already exist, or ReadAllBytes throws.
    /// </summary>
    public static void Crash(HeadlessSession e, double seconds, TempFolder data)
    {
        e.RunSeconds(seconds);
        var disk = File.ReadAllBytes(data.SaveFile);
        e.Dispose();
        File.WriteAllBytes(data.SaveFile, disk);
    }

    /// <summary>
    /// A count of 0 would mean that the reward was lost with the first session, 2 that it was paid
    /// again after the start. The seed is fixed, so that a failure can be repeated.
    /// </summary>
    public static void AssertPaid(TempFolder data, Func<List<int>> rewards)
    {
        using var e = Start(data).ToLevel();
        e.GetOutOfIt(new Random(1));
        Assert.All(rewards(), static reward => Assert.Equal(1, Triggers(reward)));
    }
}
