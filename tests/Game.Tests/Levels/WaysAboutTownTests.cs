/*
 * Goes through the doors, ladders, locked rooms and people of the town with Ida in a headless
 * session. One test makes a single long round through the doors, while the others take one place
 * for each row of data. The event Shortcuts.EveryDoorIsOpen opens what the story would still keep
 * shut, and one test pushes it late to show the difference.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class WaysAboutTownTests
{
    [Fact]
    public void EveryDoorLeadsToItsNeighbourAndBack()
    {
        using var e = Start().In(StrongRoom).Push(Shortcuts.EveryDoorIsOpen);
        // The rows form a chain: each one starts in the level where the one before ended, so none
        // can be moved or left out alone. A passage may come up twice because the round has to
        // pass through it again.
        foreach (var (x, y, verb, next) in (ReadOnlySpan<(float, float, string, int)>)
            [
                (0.4f, 1.92f, "Leave", HarbourOffice), (7.5f, 0, "Enter", StrongRoom), (0.4f, 1.92f, "Leave", HarbourOffice),
                (-5.5f, 0, "Leave", MailQuay), (4.7f, 0, "Enter", HarbourOffice), (-5.5f, 0, "Leave", MailQuay),
                (-0.1f, 0, "Go", TramStreet), (1.05f, 0, "Go", MailQuay), (-0.1f, 0, "Go", TramStreet),
                (4.95f, 0, "Enter", DryAnchor), (1.2f, 0, "Leave", TramStreet),
                (28.2f, 0, "Enter", Pharmacy), (0.95f, 0, "Leave", TramStreet),
                (30.7f, 0, "Enter", Museum), (26.8f, 0, "Enter", FairStore), (1.1f, 0, "Leave", Museum), (1.2f, 0, "Leave", TramStreet),
            ])
        {
            e.At(x, y).Do(verb).RunUntil(() => LevelManager.Instance.LevelId == next, maxFrames: 600);
            e.UntilLevelIsSeen().PastTheLanding().Settle();
            Assert.Equal(next, LevelManager.Instance.LevelId);
        }
    }

    [Theory]
    [InlineData(DryAnchor, 14.1f, 0, "Climb down", -2.6f)]
    [InlineData(DryAnchor, 14.1f, -2.6f, "Climb up", 0)]
    [InlineData(HarbourOffice, -1.2f, 0, "Climb up", 2.1f)]
    [InlineData(StrongRoom, 0.95f, 1.92f, "Climb down", 0)]
    [InlineData(StrongRoom, 3.1f, 0, "Climb up", 1.92f)]
    public void EveryFloorCanBeReached(int level, float x, float y, string verb, float floor)
    {
        using var e = Start().In(level).Push(Shortcuts.EveryDoorIsOpen).At(x, y).Do(verb).Settle();
        // The starting height decides the direction: in DryAnchor the same ladder at 14.1 leads
        // from 0 down to -2.6 and from -2.6 up to 0.
        Assert.Equal(floor, Ida.GetPosition().Y, 0.05f);
    }

    [Theory]
    [InlineData(Museum, 13.5f, 15)]
    [InlineData(Museum, 28.5f, 30)]
    [InlineData(Pharmacy, 15, 17)]
    [InlineData(StrongRoom, 3.8f, 5)]
    [InlineData(StrongRoom, 7, 9)]
    public void ARoomStaysShutUntilItsEventOpensIt(int level, float from, float to)
    {
        using var e = Start().In(level).At(from);
        // The key stays held to the end. For 4 seconds she may not get past the limit, and once
        // the event is pushed the same held key must carry her beyond it.
        e.Keys.Hold("right");
        e.RunSeconds(4);
        Assert.True(Ida.GetPosition().X < to);
        e.Push(Shortcuts.EveryDoorIsOpen).RunUntil(() => Ida.GetPosition().X > to);
    }

    [Theory]
    [InlineData(DryAnchor, 11, "Bet Holm")]
    [InlineData(Pharmacy, 4.8f, "Sel Ruda")]
    [InlineData(Museum, 2.8f, "Aurel Quist")]
    [InlineData(TramStreet, 23, "The conductor")]
    [InlineData(TramStreet, 7.9f, "The watchmaker")]
    public void EverybodyHasALine(int level, float x, string name)
    {
        var said = new List<string>();
        using var e = Start().In(level).At(x).Do("Talk").Settle(said);
        // Settle collects the spoken lines in the list. There must be exactly one, and it has to
        // begin with the name of the speaker.
        Assert.StartsWith(name + ": ", Assert.Single(said));
    }
}
