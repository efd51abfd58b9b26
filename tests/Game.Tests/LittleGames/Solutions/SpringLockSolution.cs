namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SpringLockSolution() : Solution(12002900)
{
    private const float Line = 100, Near = 50;
    private const double Rhythm = 0.35, ShortPush = 0.13, Feeling = 0.002;

    // Nearly up to the line, and then short pushes in an even rhythm, a little longer or shorter by where the last one has left the pin.
    public override void Play(Hand hand)
    {
        for (var pin = 1; pin <= 5; pin++)
        {
            var (upper, lamp, height) = (hand.Find($"Slot{pin}/UpModule"), hand.Find($"Ani{pin}").Need<Animator>(), Line);
            var lift = hand.HasMouse && pin > 2 ? $"Slot{pin}/Spring" : "Strip/Keys/Up";
            while (!lamp.IsIn("Open"))
            {
                // One that was pushed too far has let all of them drop.
                if (pin > 1 && !hand.Find($"Ani{pin - 1}").Need<Animator>().IsIn("Open"))
                {
                    pin = 0;
                    break;
                }
                if (upper.LocalPosition.Y < Line - Near)
                    hand.Hold(lift, () => upper.LocalPosition.Y >= Line - Near);
                var (began, push) = (Clock.Now, ShortPush + Feeling * (Line - height));
                height = upper.LocalPosition.Y;
                hand.Push(lift, push);
                hand.Wait(Math.Max(0, began + Rhythm - Clock.Now));
            }
        }
    }
}
