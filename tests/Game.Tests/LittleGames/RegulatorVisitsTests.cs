/*
 * Plays the regulator over three visits in one session and reads from its archive record which
 * chips have been fitted. The tests set event states for the chips between visits, and Visit opens
 * and leaves the puzzle.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class RegulatorVisitsTests
{
    private const int Regulator = 12000900;

    [Fact]
    public void AChipIsFittedOnTheNextVisitAndStaysIn()
    {
        using var e = Start().In(MailQuay);
        var archive = PlayerSys.Instance.Archive!;
        EventModel.Instance.SetEventState(RegulatorGame.FIRST_CHIP_EVENT_ID, EventState.Activity);
        // The first chip's event is active already, yet this visit only records that the repair
        // view was entered.
        Visit(e);
        Assert.True(archive.RegulatorGame!.IsRepairViewEntered);
        Assert.Empty(archive.RegulatorGame.ItemSetupEventIds);

        Visit(e);
        EventModel.Instance.SetEventState(RegulatorGame.SECOND_CHIP_EVENT_ID, EventState.Activity);
        Visit(e);
        Assert.Equal([RegulatorGame.FIRST_CHIP_EVENT_ID, RegulatorGame.SECOND_CHIP_EVENT_ID], archive.RegulatorGame.ItemSetupEventIds);
    }

    // Until it is repaired it closes without asking.
    private static void Visit(HeadlessSession e)
    {
        LittleGameManager.Instance.OpenGame(Regulator);
        e.RunSeconds(3);
        e.ReadLines().Press("escape").RunSeconds(1);
        // The question comes up only in some states, so it is answered only if it is open.
        if (CommonlyUseExitView.Instance is { IsOpening: true } question)
            e.Click(question.PositiveButton.Object);
        e.RunSeconds(1);
        Assert.Null(LittleGameViewEx.Instance?.Playing);
    }
}
