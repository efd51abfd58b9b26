namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class MonkeyTeethSolution() : Solution(12006450)
{
    // A wrong one first: it must not spoil the right ones. The moon, the star, the lighthouse.
    public override void Play(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        foreach (var tooth in (int[])[0, 1, 7, 9])
        {
            hand.Click($"Mouth/Teeth/Tooth{tooth}");
            hand.Wait(1.2);
        }
    }

    public override void PlayByKeys(Hand hand)
    {
        hand.Wait(0.3);
        hand.ReadLines();
        foreach (var key in (string[])["right", "e", "right", "down", "e", "right", "right", "e"])
        {
            hand.Press(key);
            hand.Wait(1.2);
        }
    }
}
