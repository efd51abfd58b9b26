/*
 * Makes saves in which a deed is recorded but the event that should follow it is not, loads them,
 * and counts how often the event is then triggered. Lost pairs each event with the change that
 * puts its deed into the archive. A further test loads a save whose pending story events stand in
 * the wrong order, and the last one checks the game's tables for items that would upset the
 * counting.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Story;

/// <summary>A game could be ended while she looked at what a deed had brought. The deed was kept, and what it led to was not.</summary>
public sealed class ArrearsTests
{
    private const int Photograph = 12001543, IsWhole = 12001520, NumberSix = 30210103, IsMade = 12001620, PellsNotes = 12001300, HasReadTheTideTable = 12001320;
    private const int LastChapterInTown = 4000;

    /// <summary>
    /// The changes write straight into the archive's lists, so the deed is there without its event
    /// having been raised.
    /// </summary>
    public static TheoryData<int, Action<ArchiveData>> Lost => new()
    {
        { IsWhole, static state => state.GameItem!.DataList.Add(new() { ItemId = Photograph, Count = 1 }) },
        { IsMade, static state => state.GameItem!.DataList.Add(new() { ItemId = NumberSix, Count = 1 }) },
        { HasReadTheTideTable, static state => (state.MemoTipsData = new()).TipsList.Add(new() { Id = PellsNotes, IsPasswordCorrect = true, CheckedList = { 0, 1 } }) },
    };

    [Theory]
    [MemberData(nameof(Lost))]
    public void WhatFollowsAnOldDeedIsCountedOnceWhenTheGameIsLoaded(int evtId, Action<ArchiveData> lose)
    {
        using var e = Start().In(HarbourOffice);
        ChapterManager.Instance.LoadChapterInfoInArchive(LastChapterInTown);
        ChapterManager.Instance.UnNewChapter();
        lose(PlayerSys.Instance.Archive!);
        PlayerSys.Instance.SaveArchieve(savePosition: false);
        // The first load has to make up for the missing event. The second reads a save that
        // already knows of it, and must leave the count at 1.
        for (var loads = 0; loads < 2; loads++)
        {
            e.UntilSaved().LoseLevel(isReload: true);
            Assert.Equal(1, Triggers(evtId));
            PlayerSys.Instance.SaveArchieve(savePosition: true);
        }
    }

    [Fact]
    public void ACameraThatAnOldSaveCallsBackBeforeItGoesComesBackAllTheSame()
    {
        const int There = 11065010, Back = 11065011;
        using var e = Start().In(CraneYard).Settle();
        PlayerSys.Instance.SaveArchieve(savePosition: true);
        var state = ArchiveManager.Instance.GetArchiveData(0)!;
        // Back stands before There on purpose. Both must still be triggered, once each.
        state.StoryToCome = new() { EventList = { Back, There } };
        Main.Instance!.LoadLastArchive(state);
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
        Assert.Equal((1, 1), (Triggers(There), Triggers(Back)));
    }

    /// <summary>Else a sound game would be told of it as it is loaded.</summary>
    [Fact]
    public void WhatTellsOfItsMakingIsOnlyEverMade()
    {
        using var world = Bare();
        // Gathers whatever an event hands out in a positive number and whatever a chapter starts
        // with. Zip matches items and counts by their position in the row.
        var given = DataConfigContainer.Tables.EventEx.SelectMany(static row => row.LinkItem.Zip(row.LinkItemCount)).Where(static one => one.Second > 0).Select(static one => one.First)
            .Concat(DataConfigContainer.Tables.Chapter.SelectMany(static chapter => chapter.ItemList).Select(static one => one.ItemID)).ToHashSet();
        Assert.DoesNotContain(DataConfigContainer.Tables.Item, item => item.ItemEvent != 0 && given.Contains(item.ID));
    }
}
