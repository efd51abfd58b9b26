namespace Duskwharf.RandomPlay;

/// <summary>One run of the program, from the title until it quits or its frames are over.</summary>
internal sealed class Sitting(string dataFolder, Random luck, IDictionary<string, int> seen) : IDisposable
{
    private static readonly string[] heldKeys = ["left", "right", "up", "down", "leftshift"];
    private static readonly string[] tappedKeys = ["e", "e", "e", "return", "space", "left", "right", "up", "down", "c", "q"];

    // Beside everything that she can do: a walk at random seldom finds its way up a ladder.
    private static readonly Dictionary<int, Vector3[]> places = new()
    {
        [1101] = [new(4.6f, 0, 0), new(7.1f, 0, 0), new(8.9f, 0, 0), new(5.6f, 0, 0), new(5, 2.06f, 0), new(-6, 0, 0)],
        [1103] = [new(7.8f, 0, 0), new(11.2f, 2.62f, 0), new(13.4f, 0, 0)],
        [1107] = [new(2, 0, 0), new(8.25f, 2.1f, 0), new(10.9f, 4.2f, 0), new(14.8f, 0, 0), new(12.3f, 0, 0)],
    };

    private readonly HeadlessSession game = Engine.Headless(GameSetup.Options with { DataFolder = dataFolder, Seed = luck.Next() });

    private static Role? Ida => RoleManager.Instance?.GetRole();

    private static bool IsFree => InputControl.IsNormalInput() && !InputControl.ForceLoseControl;

    private static bool IsInPuzzle => LittleGameViewEx.Instance is { Playing: not null };

    private static string? Doing =>
        Ida?.StateMachine.CurrentState is (LedState or QTEState) and var state ? state.GetType().Name
        : MovieScenesManager.IsInMovie ? "movie"
        : InputControl.InputPlan switch { DialogInput => "talk", OptionInput => "choice", _ => null };

    public void Dispose() => game.Dispose();

    /// <summary>Gives the number of frames that it has played.</summary>
    public int Play(int frames)
    {
        Count("start");
        EnterTheGame();
        var (played, level, doing) = (0, LevelManager.Instance.GetNowLevel(), Doing);
        for (; played < frames && !App.IsQuitting; played++)
        {
            Act();

            // Some frames are long, as on a busy machine.
            game.Step(luck.Next(200) == 0 ? 0.1 : HeadlessSession.FrameSeconds);
            if (level != LevelManager.Instance.GetNowLevel())
                Count($"level {LevelManager.Instance.LevelId}");
            if (doing != (doing = Doing) && doing is not null)
                Count(doing);
            level = LevelManager.Instance.GetNowLevel();
            if (Login.Instance is not null)
                EnterTheGame();
        }
        return Math.Max(1, played);
    }

    public string? Fault()
    {
        // Half of the sittings end at whatever moment it is, as when the window is closed.
        var isStuck = !App.IsQuitting && luck.Next(2) == 0 && !CanWalk();
        return game.Log.Failures.FirstOrDefault(entry => entry.Text != ArchiveManager.NoSaveYet) is { } failure ? $"{failure}\n{failure.Trace}"
            : isStuck ? $"she cannot walk at {Ida?.GetPosition()}; control is held by: {string.Join("; ", InputControl.Requests)}"
            : null;
    }

    private void EnterTheGame()
    {
        Array.ForEach(heldKeys, game.Keys.Release);
        game.Mouse.MoveTo(0, 0);
        for (var tries = 0; (Ida is null || Login.Instance is not null) && tries < 100; tries++)
        {
            // The story so far ends in the second chapter, so from there it begins anew.
            if (Scene.FindAny("Title/LoginButtons") is { Active: true } && ArchiveManager.Instance.MainArchive.DefaultArchive?.CurrentChapterID == 2)
                Shortcuts.StartIn(luck.GetItems([.. places.Keys], 1)[0]);
            else
                game.Keys.Press("return");
            game.RunSeconds(0.5);
        }
    }

    private void Act()
    {
        switch (luck.Next(6000))
        {
            case < 20:
                // For long enough to get somewhere.
                var goesLeft = luck.Next(2) == 0;
                game.Keys.Release(goesLeft ? "right" : "left");
                game.Keys.Hold(goesLeft ? "left" : "right");
                break;
            case < 60: game.Keys.Hold(luck.GetItems(heldKeys[2..], 1)[0]); break;
            case < 120: game.Keys.Release(luck.GetItems(heldKeys, 1)[0]); break;
            case < 320: game.Keys.Press(luck.GetItems(tappedKeys, 1)[0]); break;
            case < 380: game.Mouse.MoveTo(luck.Next(Screen.Width), luck.Next(Screen.Height)); break;
            case < 420: game.Mouse.Click(luck.Next(2)); break;
            case < 424: game.Keys.Press(luck.GetItems(["escape", "tab"], 1)[0]); break;
            case < 425:
                Count("reload");
                Main.Instance!.LoadLastArchive();
                break;
            case < 427 when !InputControl.ForceLoseControl:
                Count("outfit");
                Ida?.ChangeClothes(luck.GetItems([RoleClothes.CleanWithHat, RoleClothes.Cat, RoleClothes.Young, RoleClothes.SevereWound], 1)[0]);
                break;
            case < 442 when IsFree && Ida?.BodyInst.GravityScale > 0 && places.TryGetValue(LevelManager.Instance.LevelId, out var spots):
                RoleManager.Instance!.GetRole(luck.GetItems(spots, 1)[0]);
                break;
            case < 446 when IsFree:
                var puzzle = luck.GetItems([.. DataConfigContainer.Tables.LittleGame], 1)[0];
                Count("puzzle");
                LittleGameManager.Instance.OpenGame(puzzle.ID);
                break;
            case < 500 when Clock.TimeScale == 0 || IsInPuzzle: game.Keys.Press("escape"); break;
        }
    }

    private bool CanWalk()
    {
        Array.ForEach(heldKeys, game.Keys.Release);
        for (var (tries, calm) = (0, 0); calm < 8 && tries < 300 && !App.IsQuitting; tries++, calm = IsFree ? calm + 1 : 0)
        {
            if (Login.Instance is not null)
                EnterTheGame();
            else if (!IsFree)
                game.Keys.Press(luck.GetItems(["escape", "return", "return", "down", "left"], 1)[0]);
            game.RunSeconds(0.5);
        }
        Count("walk tried");
        return App.IsQuitting || Moves("left") || Moves("right");
    }

    private bool Moves(string key)
    {
        var before = Ida?.GetPosition();
        game.Keys.Hold(key);
        game.RunSeconds(0.5);
        game.Keys.Release(key);
        return Ida?.GetPosition() - before is { X: > 0.2f or < -0.2f, Y: > -0.01f };
    }

    private void Count(string what) => seen[what] = (seen.TryGetValue(what, out var times) ? times : 0) + 1;
}
