/*
 * Sets one event beforehand, then clicks five pairs of prisms in a fixed order.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class SortingBlocksSolution() : Solution(12003100)
{
    private const int SeventhIsIn = 12003124;

    public override void Prepare() => EventModel.Instance.SetEventState(SeventhIsIn, EventState.Complate);

    public override void Play(Hand hand)
    {
        hand.Wait(0.2);
        hand.ReadLines();
        // Prisms 1, 2, 3 and 5 each belong to two pairs, so a later pair builds on what an earlier
        // one did.
        foreach (var (first, second) in ((int, int)[])[(1, 5), (2, 4), (0, 5), (3, 2), (3, 1)])
        {
            hand.Click($"Root/Prisms/Prism{first}");
            hand.Click($"Root/Prisms/Prism{second}");
            hand.Wait(1.5);
        }
    }
}
