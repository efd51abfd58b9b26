namespace Duskwharf.Look;

/// <summary>Opens every puzzle, prints what it costs, and draws them all onto one sheet.</summary>
internal static class PuzzleSheet
{
    private const int FramesToSettle = 150, MeasuredFrames = 60, MostFramesToClose = 600;

    // It lies elsewhere at first.
    private const int SeventhPrismIsIn = 12003124;

    // Doors of the story that must be open before the puzzle behind them is.
    private static readonly int[] gates = [200161, 200162, 220494, 221414, 241491];

    // Without these in the bag, the workshop and the pharmacy's bench close at once.
    private static readonly int[] materials = [12001541, 12001542, 12001544, PharmacyPropsInfo.HerbID];

    /// <param name="wanted">The file, and the puzzles if not all are asked for.</param>
    public static void Draw(WindowSession game, string[] wanted, bool isMosaic = false)
    {
        foreach (var material in materials)
            ItemModel.Instance.GainItem(material, 1);
        foreach (var gate in gates.Where(id => DataConfigContainer.Tables.GetEventExByID(id) is not null))
            EventModel.Instance.SetEventState(gate, EventState.Activity);
        EventModel.Instance.SetEventState(SeventhPrismIsIn, EventState.Complate);
        var puzzles = DataConfigContainer.Tables.LittleGame.Where(row => wanted.Length == 1 || wanted.Contains($"{row.ID}")).OrderBy(row => row.ID).ToList();
        using var sheet = new ContactSheet(puzzles.Count, isMosaic);
        Console.WriteLine("puzzle                                    opens    median    99 in 100   closes");
        foreach (var puzzle in puzzles)
        {
            var opening = Open(game, puzzle.ID);
            Steps.ReadLines(game);
            Run(game, FramesToSettle);
            var times = Run(game, MeasuredFrames).Order().ToList();
            sheet.Add(game, $"{puzzle.ID} {puzzle.Name}");
            Console.WriteLine($"{puzzle.ID} {puzzle.Name,-30} {opening,6:F0} ms {times[MeasuredFrames / 2],6:F1} ms {times[MeasuredFrames * 99 / 100],9:F1} ms {Close(game),5:F0} ms");
        }
        sheet.Save(wanted[0]);
    }

    /// <summary>As an event of the story does it. Gives the slowest frame on the way.</summary>
    private static double Open(WindowSession game, int puzzle)
    {
        var slowest = 0.0;
        for (var preparing = Routines.Run(LittleGameManager.Instance.Prepare(puzzle)); !preparing.Done;)
            slowest = Math.Max(slowest, Steps.TimeOf(() => game.Step(Session.FrameSeconds)));
        return Math.Max(slowest, Steps.TimeOf(() =>
        {
            LittleGameManager.Instance.OpenGame(puzzle);
            game.Step(Session.FrameSeconds);
        }));
    }

    /// <summary>Gives the slowest frame until she can walk again.</summary>
    private static double Close(WindowSession game)
    {
        var slowest = 0.0;
        LittleGameManager.Instance.CloseCurGame();
        for (var i = 0; i < MostFramesToClose && LittleGameViewEx.Instance is { Playing: not null }; i++)
        {
            if (LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true })
                game.Keys.Press("e");
            else
                slowest = Math.Max(slowest, Steps.TimeOf(LittleGameViewEx.ClosePuzzle));
            slowest = Math.Max(slowest, Run(game, 5).Max());
        }
        return Math.Max(slowest, Run(game, 30).Max());
    }

    private static List<double> Run(WindowSession game, int frames) => [.. Enumerable.Range(0, frames).Select(_ => Steps.TimeOf(() => game.Step(Session.FrameSeconds)))];
}
