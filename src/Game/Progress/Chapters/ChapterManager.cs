using Duskwharf.ChapterProcessUI;
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Starts chapters. A chapter forgets the progress before it, and begins with what its row gives.</summary>
public sealed class ChapterManager : PlainSingleton<ChapterManager>
{
    /// <summary>True from the writing of a chapter's start until its prologue hands over to the level.</summary>
    public bool IsNewChapter { get; set; }

    /// <summary>In the order of the story, from 0; -1 for one that does not exist.</summary>
    public static int PlaceOf(int chapterID) => DataConfigContainer.Tables.Chapter.FindIndex(row => row.ID == chapterID);

    public void UnNewChapter() => IsNewChapter = false;

    /// <summary>For the end of a chapter in play: also opens the prologue.</summary>
    public void LoadChapter(int chapterID)
    {
        if (LoadChapterInfoInArchive(chapterID))
            ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Prologue, chapterID);
    }

    /// <summary>For the title. One that she has come to before begins as she came to it, and with what she would bring along now.</summary>
    public bool BeginAnew(int chapterID)
    {
        var (player, saves) = (PlayerSys.Instance, ArchiveManager.Instance);

        // Nobody brings anything to the first.
        var node = PlaceOf(chapterID) > 0 ? DataConfigContainer.Tables.GetChapterByID(chapterID)!.NodeID : 0;
        var before = node == 0 ? null : saves.GetArchiveData(node);

        // By that number the quick saves of the last game are told from those of this one.
        player.LastGame?.PlayTimes = saves.MainArchive.PlayTimes;
        if (!LoadChapterInfoInArchive(chapterID))
            return false;
        if (before is null)
            return true;
        var now = player.Archive!;
        before.PlayTimes = now.PlayTimes;
        Join(before.GameEvent!.DataList, now.GameEvent!.DataList, static one => one.EventId);
        Join(before.LittleGame!.DataList, now.LittleGame!.DataList, static one => one.LittleGameId);
        saves.UpdateArchiveData(before, node);
        player.BindArchieve(node);
        return true;

        static void Join<T>(List<T> known, List<T> more, Func<T, int> id) => known.AddRange(more.ExceptBy(known.ConvertAll(one => id(one)), id));
    }

    /// <summary>
    /// Makes the chapter's start the working state, and saves it. What runs of the old game ends first. An unknown chapter is logged, and
    /// nothing is lost.
    /// </summary>
    public bool LoadChapterInfoInArchive(int chapterID)
    {
        if (DataConfigContainer.Tables.GetChapterByID(chapterID) is not { } chapter)
        {
            Log.Error($"There is no chapter {chapterID}.");
            return false;
        }
        IsNewChapter = true;
        BoxManager.Instance.ClearInfos();
        var player = PlayerSys.Instance;
        var legacy = new ChapterLegacy(player.LastGame, chapter);

        // Or her notes would tell of what is still to come.
        if (PlaceOf(player.LastGame?.CurrentChapterID ?? 0) >= PlaceOf(chapterID))
            player.ForgetLastGame();
        player.DeleteArchive();
        player.BindArchieve(0);

        var state = player.Archive!;
        legacy.HandTo(state);
        (state.CurrentChapterID, state.Player!.CurrentLevelID) = (chapterID, chapter.LevelID);

        StorySoFar.Recall(chapter);

        // Whatever still runs of the old chapter would be saved with this one, and told in it.
        Main.Instance?.ResetGameManagerState();
        state.GameItem!.DataList.AddRange(chapter.ItemList.Select(item => new ItemStruct { ItemId = item.ItemID, Count = item.ItemCount }));
        foreach (var mission in chapter.MissionList.Distinct())
            MissionModel.Instance.AddMission(mission);
        player.SaveAtStart(chapter.NodeID);
        return true;
    }
}
