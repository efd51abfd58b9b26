using static Duskwharf.ArchiveDeepCloneHelper;

namespace Duskwharf;

/// <summary>Which quick saves stay, since there is room for few. They are in the order of their use, the last one first.</summary>
public static class QuickSaves
{
    private const int Most = 5, MostRecent = 3;

    extension(List<FastArchiveData> saves)
    {
        /// <summary>Of the older ones the last goes that its own game has gone past, or else the one in which least has been done.</summary>
        public void PutFirst(FastArchiveData quickSave)
        {
            saves.Remove(quickSave);
            saves.Insert(0, quickSave);
            while (saves.Count > Most)
            {
                var older = saves[MostRecent..];
                var passed = older.FindLast(one => saves.Exists(other => other != one && HasPassed(other.Data, one.Data)));
                saves.Remove(passed ?? older.MinBy(static one => HowFar(one.Data).Events)!);
            }
        }

        /// <summary>Nothing that has been done in that game would be lost with it.</summary>
        public bool Hold(ArchiveData game)
        {
            var deeds = DeedsOf(game);
            return saves.Exists(one => DeedsOf(one.Data).SequenceEqual(deeds));
        }
    }

    /// <summary>In the same chapter.</summary>
    public static bool HasGoneOnFrom(this FastArchiveData one, FastArchiveData before) =>
        one.Data?.CurrentChapterID == before.Data?.CurrentChapterID && HasPassed(one.Data, before.Data);

    /// <summary>What has been done in a game: the same bytes for the same. Some events run whenever she comes to a level.</summary>
    public static byte[] DeedsOf(ArchiveData? game)
    {
        var deeds = CustomDeepClone(game) ?? new();
        (deeds.Player, deeds.LastSafe, deeds.View) = (null, null, null);
        deeds.GameEvent?.DataList.ForEach(static one => one.TriggerCount = Math.Min(one.TriggerCount, 1));
        return ProtobufUtility.Encode(deeds);
    }

    private static bool HasPassed(ArchiveData? other, ArchiveData? game) => other?.PlayTimes == game?.PlayTimes && HowFar(other).CompareTo(HowFar(game)) >= 0;

    // The place of its chapter in the story, and how much has happened by then.
    private static (int Chapter, int Events) HowFar(ArchiveData? game) =>
        (ChapterManager.PlaceOf(game?.CurrentChapterID ?? 0), game?.GameEvent?.DataList.Count(static one => one.TriggerCount > 0) ?? 0);
}
