namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SpectrogramSolution() : Solution(12005900)
{
    private const string Rope = "Room/Horn/Rope/Handle";

    // The tuned regulator sets the machines.
    public override void Prepare() => NewEventListener.Push(12000920);

    public override void Play(Hand hand)
    {
        foreach (var call in (double[][])[[2], [1, 1], [2, 2, 0.5]])
        {
            foreach (var length in call)
            {
                // The rope takes a fifth of a second to come down, and the first unit appears at once.
                var end = Clock.Now + length;
                if (hand.HasMouse)
                    hand.Hold(Rope, () => Clock.Now >= end);
                else
                    hand.HoldKey("e", () => Clock.Now >= end);
                hand.Wait(0.8);
            }
            hand.Wait(1);
            hand.ReadLines();
        }
    }
}
