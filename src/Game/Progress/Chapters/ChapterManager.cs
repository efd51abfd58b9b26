using Duskwharf.ChapterProcessUI;
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Starts chapters. A chapter forgets the progress before it, and begins with what its row gives.</summary>
public sealed class ChapterManager : PlainSingleton<ChapterManager>
{
    /// <summary>True from the writing of a chapter's start until its prologue hands over to the level.</summary>
    public bool IsNewChapter { get; set; }

    public void UnNewChapter() => IsNewChapter = false;

    /// <summary>For the end of a chapter in play: also opens the prologue.</summary>
    public void LoadChapter(int chapterID)
    {
        if (LoadChapterInfoInArchive(chapterID))
            ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Prologue, chapterID);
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
        var legacy = new ChapterLegacy(player.Archive ?? ArchiveManager.Instance.GetArchiveData(0), chapter);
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
        player.SaveArchieve(savePosition: false, chapter.NodeID);

        // From the title that save reaches only the save point, and a failure would go back to a game without her things.
        ArchiveManager.Instance.AddArchiveData(state);
        return true;
    }
}
