using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>There is enough for one hall and the lift. The console has no pass, and is closed.</summary>
internal sealed class PowerConsoleSolution() : Solution(12005600)
{
    private const int LightInTheTurbineHall = 11070020, PowerForTheLift = 11075053;

    public override int Level => PowerHouse;

    public override bool? IsReached => (Sleuth.StateOf(LightInTheTurbineHall), Sleuth.StateOf(PowerForTheLift)) == (EventState.Activity, EventState.Activity);

    public override void Play(Hand hand) => Feed(hand, "TurbineHall", "Lift");

    /// <summary>Nobody else. What feeds them must go first, since there is not enough for all.</summary>
    public static void Feed(Hand hand, params string[] consumers)
    {
        hand.Wait(1.5);
        foreach (var button in hand.Find("Panel").AllBelow<PowerDistributionButton>().OrderBy(static button => !button.IsSwitchOn))
        {
            if (button.IsOffLine || button.IsSwitchOn == consumers.Contains(button.Object.Name))
                continue;
            hand.Click(button.Object);
            hand.Wait(0.6);
        }
    }
}
