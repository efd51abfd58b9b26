/*
 * Gives the chapter a single errand, the talk with Pell, whose test is the end of the road itself,
 * so watching runs on until the credits or the login screen.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Story.Roads;

/// <summary>Friday morning, until the credits roll.</summary>
internal sealed class ChapterFive() : Road(5001)
{
    public override bool IsOver => ProductionStaffViewAuto.Instance is { IsRolling: true } || Login.Instance is not null;

    protected override IEnumerable<Errand> Plan() =>
    [
        new("Pell", MailQuay, 4.7f, 0, "Talk", () => IsOver, WatchTheFilm),
    ];

    private void WatchTheFilm(HeadlessSession e)
    {
        e.Settle(Said);
        e.RunUntil(() => IsOver, maxFrames: 20_000);
    }
}
