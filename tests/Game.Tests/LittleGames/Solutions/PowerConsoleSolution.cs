using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>There is enough for one hall and the lift. The console has no pass, and is closed.</summary>
internal sealed class PowerConsoleSolution() : Solution(12005600)
{
    private const int LightInTheTurbineHall = 11070020, PowerForTheLift = 11075053;

    public override int Level => PowerHouse;

    public override bool? IsReached => (Sleuth.StateOf(LightInTheTurbineHall), Sleuth.StateOf(PowerForTheLift)) == (EventState.Activity, EventState.Activity);

    public override void Play(Hand hand)
    {
        hand.Wait(1.5);
        foreach (var consumer in (string[])["SwitchHall", "TurbineHall", "SwitchHall", "TurbineHall", "Lift"])
        {
            hand.Click($"Panel/{consumer}");
            hand.Wait(0.6);
        }
    }
}
