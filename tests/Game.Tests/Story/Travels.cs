using static Duskwharf.Tests.Playing;
using static Duskwharf.Tests.Sleuth;

namespace Duskwharf.Tests;

/// <summary>On foot through the town, by its doors, ladders and stairs.</summary>
internal static class Travels
{
    private static readonly (int From, float X, float Y, string Verb, int To)[] doors =
    [
        (1101, 4.3f, 0, "Enter", 1102), (1101, -0.1f, 0, "To the town", 1104), (1101, -6, 0, "Enter", 1103),
        (1102, -5.4f, 0, "Leave", 1101), (1102, 7.45f, 0, "Enter", 1114), (1114, 0.4f, 1.92f, "Leave", 1102),
        (1103, 13.3f, 0, "Leave", 1101), (1103, 14.1f, 0, "Go round", 1115), (1115, 4.4f, 0, "Enter", 1103),
        (1104, 1.05f, 0, "To the quay", 1101), (1104, 28.2f, 0, "Enter", 1111), (1104, 30.7f, 0, "Enter", 1112),
        (1111, 1, 0, "Leave", 1104), (1112, 1.2f, 0, "Leave", 1104),
    ];

    // Where one changes floors: below and above.
    private static readonly Dictionary<int, (float Low, float High)> steps = new() { [1102] = (-1.2f, -1.2f), [1103] = (7.8f, 7.8f), [1114] = (3.1f, 0.95f) };

    extension(HeadlessSession e)
    {
        public HeadlessSession TravelTo(int level)
        {
            while (LevelManager.Instance.LevelId != level)
            {
                var (x, y, verb, next) = NextDoor(LevelManager.Instance.LevelId, level);
                e.GoTo(x, y).Do(verb).RunUntil(() => LevelManager.Instance.LevelId == next, maxFrames: 900);
                e.UntilLevelIsSeen().Settle();
            }
            return e;
        }

        public HeadlessSession GoTo(float x, float y)
        {
            if (MathF.Abs(Ida.GetPosition().Y - y) > 0.5f)
            {
                var (low, high) = steps[LevelManager.Instance.LevelId];
                var goesUp = y > Ida.GetPosition().Y;
                e.WalkTo(goesUp ? low : high).Do(goesUp ? "Climb up" : "Climb down").Settle();
            }
            return e.WalkTo(x);
        }

        /// <summary>While the bag asks what to use.</summary>
        public HeadlessSession UseItem(int id)
        {
            var icon = DataConfigContainer.Tables.GetItemByID(id)!.ItemIcon;
            e.Click(Need("ItemView/UseItemList/Items").Children.First(slot => slot.Need<Image>("Icon") is { Object.ActiveInScene: true, Sprite.Name: var shown } && shown.EndsWith(icon, StringComparison.Ordinal)));
            e.RunSeconds(1);
            e.Press("e").RunSeconds(1.5);
            return e;
        }

        /// <summary>The one that opens now.</summary>
        public HeadlessSession SolvePuzzle(int id, List<string>? transcript = null) => e.UntilPuzzle().Solve(Solution.Of(id), transcript: transcript);

        /// <summary>For one that stays open when it has been solved.</summary>
        public HeadlessSession LeavePuzzle()
        {
            while (e.ReadLines() is not null && LittleGameViewEx.Instance is { Playing: not null })
            {
                if (CommonlyUseExitView.Instance is { IsOpening: true } question)
                    e.Click(question.PositiveButton.Object);
                else
                    e.Press("escape");
                e.RunSeconds(0.6);
            }
            return e;
        }

        public HeadlessSession UntilPuzzle()
        {
            e.RunUntil(() => LittleGameViewEx.Instance is { Playing: not null }, maxFrames: 300);
            e.RunSeconds(0.5);
            return e.ReadLines();
        }
    }

    private static (float X, float Y, string Verb, int To) NextDoor(int from, int to)
    {
        var (reached, open) = (new HashSet<int> { to }, new Queue<int>([to]));
        while (open.TryDequeue(out var level))
        {
            foreach (var door in doors.Where(door => door.To == level && reached.Add(door.From)))
            {
                if (door.From == from)
                    return (door.X, door.Y, door.Verb, door.To);
                open.Enqueue(door.From);
            }
        }
        throw new ArgumentException($"No way leads from level {from} to {to}.");
    }
}
