/*
 * Plays the gear train, where a lever selects a chain, buttons on a console run it, and a loose
 * gear completes it. Fit puts the gear into a seat, Work opens the console and sends keys, and
 * Push works one button by name, opening the console if needed. Turning sums up the moving groups
 * and their direction in a string that the tests compare along with event states. Each test has
 * its own data folder, so a second session can take up what the first one saved.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Machinery;

public sealed class GearTrainTests : IDisposable
{
    private const string Machine = "machines/gears/gears";
    private const int Gear = 11155001, Light = 11155030, LeftFitted = 11155043, Floor = 11155045;
    private const float Console = 9.3f, LeftSeat = 10.72f, Selector = 12.1f, RightSeat = 13.48f;

    private readonly TempFolder data = new();

    private static TransmissionConsoleView Train => Need("GearTrain").Need<TransmissionConsoleView>();

    /// <summary>The groups that turn, and + or - for the way.</summary>
    private static string Turning => string.Concat(Train.GearGroups.Select((group, i) => group.State switch { "P1" => $"{i + 1}+", "P2" => $"{i + 1}-", _ => "" }));

    public void Dispose() => data.Dispose();

    [Fact]
    public void WithItsGearAndTheRightTurnTheLeftChainGivesLight()
    {
        using (var e = MachineHall.Enter(Machine, data))
        {
            // The fitted gear alone moves nothing. The lever starts groups 1, 2 and 5, but the
            // light waits until the console has reversed them from plus to minus.
            Fit(e, LeftSeat);
            Assert.Equal((EventState.Activity, ""), (Sleuth.StateOf(LeftFitted), Turning));
            e.Settle().At(Selector).Do("Shift the lever").RunSeconds(1);
            Assert.Equal(("1+2+5+", EventState.InActivity), (Turning, Sleuth.StateOf(Light)));
            Work(e, "right", "e", "escape");
            Assert.Equal(("1-2-5-", EventState.Activity), (Turning, Sleuth.StateOf(Light)));
            PlayerSys.Instance.SaveArchieve(savePosition: true);
            e.UntilSaved();
        }
        using var again = MachineHall.EnterAgain(Machine, data);
        Assert.Equal(("1-2-5-", EventState.Activity), (Turning, Sleuth.StateOf(Light)));

        // Taken out again, the gear is hers, and no other item puts it back.
        again.At(LeftSeat).Do("Fit or take the gear").Settle();
        // Success is reported for item 1, not for the gear. The seat has to stay empty, or any
        // used item would fill it.
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemUseSuccess, 1);
        Assert.Equal((1, EventState.InActivity), (ItemManager.Instance.GetItemCount(Gear), Sleuth.StateOf(LeftFitted)));

        // It never matters which of the three came last.
        Assert.Equal(("1-2-", EventState.InActivity), (Turning, Sleuth.StateOf(Light)));
        // Lever and direction were kept, so the gear alone brings back group 5 and the light.
        Fit(again, LeftSeat);
        Assert.Equal(("1-2-5-", EventState.Activity), (Turning, Sleuth.StateOf(Light)));
    }

    [Fact]
    public void ItsLeverStandsWhereItWasPutAlsoWhileNothingTurns()
    {
        using var e = MachineHall.Enter(Machine, data);
        Push(e, "Run").Press("escape").RunSeconds(1);
        Assert.Equal("", Turning);
        var lever = Need("GearTrain/Selector/Lever");
        var right = lever.LocalAngle;
        e.At(Selector).Do("Shift the lever").Run(2);
        Assert.True(Train.AudioGate!.IsPlaying);
        e.RunSeconds(1);
        // The lever swings to the mirror image of its first angle: 30 degrees, for example, would
        // become 330.
        Assert.Equal(360 - right, lever.LocalAngle, 0.1f);
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    [InlineData(Controls.Gestures)]
    public void TheRightChainLiftsTheHoistAsFarAsItGoes(Controls controls)
    {
        using var e = MachineHall.Enter(Machine, data).By(controls);
        Push(e, "Hoist");
        // Without the gear in the right seat group 4 stays still. The hoist button turns 1 and 3,
        // shows the tips and takes control away for a while.
        Assert.True(IsShown("GearTrain/View/Tips") && Train.IsLoseControl && Turning == "1+3+");
        e.RunSeconds(3);
        e.Press("escape").Settle();
        Fit(e, RightSeat);
        Push(e.Settle(), "Hoist");
        Assert.Equal("1+3+4+", Turning);
        e.RunSeconds(3.5);
        Assert.Equal(("", EventState.state2), (Turning, Sleuth.StateOf(Floor)));
        // The floor is already at its end this way, so a further push brings a message and leaves
        // her in control.
        Push(e, "Hoist").RunSeconds(1);
        Assert.Equal((LocalizationManager.Instance.GetCurLocal(110481), false), (Train.OperTip.TipText.Content, Train.IsLoseControl));

        // Nothing but a box stops it.
        Push(e, "Direction");
        var box = e.Place("""<object pos="14.9 3.6" layer="Box"><BoxShape size="1 0.5"/></object>""");
        e.Run(5);
        // With the direction reversed the box holds the floor at state2. Once it is gone the same
        // push brings state1.
        Push(e, "Hoist").RunSeconds(1);
        Assert.Equal(EventState.state2, Sleuth.StateOf(Floor));
        box.Destroy();
        e.Run(5);
        Push(e, "Hoist").RunSeconds(4);
        Assert.Equal(EventState.state1, Sleuth.StateOf(Floor));
    }

    private static void Fit(HeadlessSession e, float seat)
    {
        ItemManager.Instance.GainItem(Gear, 1);
        e.Settle().At(seat).Do("Fit or take the gear").UseItem(Gear).RunSeconds(1.5);
    }

    private static HeadlessSession Push(HeadlessSession e, string button)
    {
        if (!IsShown("GearTrain/View"))
            Work(e);
        // With a mouse the button is pointed at, so the selection is not moved. Otherwise it goes
        // right until the name matches, which calls for a button of that name.
        while (!Player.Of(e).HasMouse && Train.ButtonList[Train.SelectButtonIndex].Object.Name != button)
            e.Press("right");
        return e.Work("GearTrain/View/Panel/" + button, "e");
    }

    private static void Work(HeadlessSession e, params string[] keys) => e.Settle().At(Console).Do("Operate").Press(keys);
}
