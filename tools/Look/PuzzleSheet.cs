namespace Duskwharf.Look;

/// <summary>Opens every puzzle, prints what it costs, and draws them all onto one sheet.</summary>
internal static class PuzzleSheet
{
    private const int FramesToSettle = 150, MeasuredFrames = 60, MostFramesToClose = 600;

    // Doors of the story that must be open before the puzzle behind them is.
    private static readonly int[] gates = [200161, 200162, 220494, 221414, 241491];

    // Without these in the bag, the workshop and the pharmacy's bench close at once.
    private static readonly int[] materials = [12001541, 12001542, 12001544, PharmacyPropsInfo.HerbID];

    public static void Draw(WindowSession game, string file)
    {
        foreach (var material in materials)
            ItemModel.Instance.GainItem(material, 1);
        foreach (var gate in gates.Where(id => DataConfigContainer.Tables.GetEventExByID(id) is not null))
            EventModel.Instance.SetEventState(gate, EventState.Activity);
        var puzzles = DataConfigContainer.Tables.LittleGame.OrderBy(row => row.ID).ToList();
        using var sheet = new ContactSheet(puzzles.Count);
        Console.WriteLine("puzzle                                    opens    median    99 in 100");
        foreach (var puzzle in puzzles)
        {
            var opening = Steps.TimeOf(() =>
            {
                LittleGameManager.Instance.OpenGame(puzzle.ID);
                game.Step(Session.FrameSeconds);
            });
            Steps.ReadLines(game);
            Run(game, FramesToSettle);
            var times = Run(game, MeasuredFrames).Order().ToList();
            Console.WriteLine($"{puzzle.ID} {puzzle.Name,-30} {opening,6:F0} ms {times[MeasuredFrames / 2],6:F1} ms {times[MeasuredFrames * 99 / 100],9:F1} ms");
            sheet.Add(game, $"{puzzle.ID} {puzzle.Name}");
            Close(game);
        }
        sheet.Save(file);
    }

    private static void Close(WindowSession game)
    {
        LittleGameManager.Instance.CloseCurGame();
        for (var i = 0; i < MostFramesToClose && LittleGameViewEx.Instance is { Playing: not null }; i++)
        {
            if (LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true })
                game.Keys.Press("e");
            else
                LittleGameViewEx.ClosePuzzle();
            Run(game, 5);
        }
        Run(game, 30);
    }

    private static List<double> Run(WindowSession game, int frames) => [.. Enumerable.Range(0, frames).Select(_ => Steps.TimeOf(() => game.Step(Session.FrameSeconds)))];
}
