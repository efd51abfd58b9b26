namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SortingBlocksSolution() : Solution(12003100)
{
    public override void Play(Hand hand)
    {
        hand.Wait(0.2);
        hand.ReadLines();
        foreach (var (first, second) in ((int, int)[])[(0, 4), (1, 2), (1, 6), (3, 0), (3, 5)])
        {
            hand.Click($"Root/Prisms/Prism{first}");
            hand.Click($"Root/Prisms/Prism{second}");
            hand.Wait(1.7);
        }
    }
}
