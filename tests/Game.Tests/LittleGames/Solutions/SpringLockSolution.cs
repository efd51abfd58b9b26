namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SpringLockSolution() : Solution(12002900)
{
    private const float Line = 100;

    public override void Play(Hand hand)
    {
        // Up to the line, and then short pushes that keep the pin there.
        for (var pin = 1; pin <= 5; pin++)
        {
            var (upper, lamp) = (hand.Find($"Slot{pin}/UpModule"), hand.Find($"Ani{pin}").Need<Animator>());
            var lift = hand.HasMouse && pin > 2 ? $"Slot{pin}/Spring" : "Strip/Keys/Up";
            while (!lamp.IsIn("Open"))
            {
                if (upper.LocalPosition.Y < Line - 2)
                    hand.Hold(lift, () => upper.LocalPosition.Y >= Line - 1 || lamp.IsIn("Open"));
                hand.Wait(0.02);
            }
        }
    }
}
