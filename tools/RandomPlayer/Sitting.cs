namespace Duskwharf.RandomPlay;

/// <summary>One run of the program, from the title until it quits or its frames are over.</summary>
/// <param name="onlyGoesOn">From the title it always goes on with its game.</param>
internal sealed class Sitting(string dataFolder, Random luck, IDictionary<string, int> seen, bool onlyGoesOn = false) : IDisposable
{
    /// <summary>Its console knows no other level.</summary>
    private const int PowerHouse = 1107;

    internal static readonly string[] HeldKeys = ["left", "right", "up", "down", "leftshift"];
    private static readonly string[] tappedKeys = ["e", "e", "e", "return", "space", "left", "right", "up", "down", "c", "q", "f", "g"];

    private readonly HeadlessSession game = Engine.Headless(GameSetup.Options with { DataFolder = dataFolder, Seed = luck.Next() });

    private static IEnumerable<int> Levels => DataConfigContainer.Tables.Level.Select(level => level.ID);

    private static Role? Ida => RoleManager.Instance?.GetRole();

    private static bool IsFree => InputControl.IsNormalInput() && !InputControl.ForceLoseControl;

    private static bool IsInPuzzle => LittleGameViewEx.Instance is { Playing: not null } || LittleGameManager.Instance.CurrentExtended is not null;

    private static string? Doing =>
        Ida?.StateMachine.CurrentState is (LedState or QTEState) and var state ? state.GetType().Name
        : MovieScenesManager.IsInMovie ? "movie"
        : InputControl.InputPlan switch { DialogInput => "talk", OptionInput => "choice", _ => null };

    public void Dispose() => game.Dispose();

    /// <summary>Begins a new game in each level in turn, and plays there for so many frames. Gives the first fault.</summary>
    public string? VisitEveryLevel(int frames)
    {
        EnterTheGame();
        foreach (var level in Levels.Order().ToList())
        {
            Shortcuts.StartIn(level);
            game.RunUntil(() => Ida is not null && LevelManager.Instance.LevelId == level, maxFrames: 1200);
            Count($"level {level}");
            Play(frames);
            if (Fault(always: true) is { } fault)
                return $"begun in level {level}: {fault}";
        }
        return null;
    }

    /// <summary>Plays on while rows of the story are thrown in. Gives the first fault.</summary>
    public string? Weather(int frames, out int played)
    {
        EnterTheGame();
        var storm = new Storm(game, luck, Count);
        var began = Clock.FrameCount;
        var fault = default(string);
        while (fault is null && !App.IsQuitting && Clock.FrameCount - began < frames)
        {
            Play(luck.Next(300));
            if (IsFree)
                fault = storm.Rage(PlayFrame) ?? Fault();
        }
        played = Math.Max(1, Clock.FrameCount - began);
        return fault is null ? null : $"{fault}\n{Describe()}";
    }

    /// <summary>Gives the number of frames that it has played.</summary>
    public int Play(int frames)
    {
        Count("start");
        EnterTheGame();
        var (played, level, doing) = (0, LevelManager.Instance.GetNowLevel(), Doing);
        for (; played < frames && !App.IsQuitting; played++)
        {
            PlayFrame();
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

    /// <param name="always">Else half of the sittings end at whatever moment it is, as when the window is closed.</param>
    public string? Fault(bool always = false)
    {
        var isStuck = !App.IsQuitting && (always || luck.Next(2) == 0) && !CanWalk();
        return game.Log.Entries.Find(Shortcuts.IsFault) is { } failure ? $"{failure}\n{failure.Trace}"
            : isStuck ? $"she cannot walk. {Describe()}"
            : null;
    }

    private void PlayFrame()
    {
        Act();

        // Some frames are long, as on a busy machine.
        game.Step(luck.Next(200) == 0 ? 0.1 : Session.FrameSeconds);
    }

    private string Describe() =>
        $"Level {LevelManager.Instance.LevelId} at {Ida?.GetPosition()}; {InputControl.InputPlan}, puzzle {LittleGameViewEx.Instance?.Playing?.ID}; control is held by: {string.Join("; ", InputControl.Requests)}";

    private void EnterTheGame()
    {
        Array.ForEach(HeldKeys, game.Keys.Release);
        game.Mouse.MoveTo(0, 0);
        for (var tries = 0; (Ida is null || Login.Instance is not null) && tries < 100; tries++)
        {
            // Mostly it goes on with its game. But by itself it gets nowhere near the end, and not into every level.
            var start = !onlyGoesOn && Scene.FindAny("Title/LoginButtons") is { Active: true } ? luck.Next(6) : -1;
            if (Shortcuts.Yes is { } yes)
                game.Click(yes);
            else if (start == 0)
                Shortcuts.StartIn(luck.GetItems([.. Levels], 1)[0]);
            else if (start is 1 or 2)
                Login.Instance!.LoadChapter(luck.GetItems([.. DataConfigContainer.Tables.Chapter], 1)[0].ID);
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
            case < 60: game.Keys.Hold(luck.GetItems(HeldKeys[2..], 1)[0]); break;
            case < 120: game.Keys.Release(luck.GetItems(HeldKeys, 1)[0]); break;
            case < 320: game.Keys.Press(luck.GetItems(tappedKeys, 1)[0]); break;
            case < 380: game.Mouse.MoveTo(luck.Next(Screen.Width), luck.Next(Screen.Height)); break;
            case < 420: game.Mouse.Click(luck.Next(2)); break;
            case < 424: game.Keys.Press(luck.GetItems(["escape", "tab"], 1)[0]); break;
            case < 425 when Main.Instance is not null:
                Count("reload");
                Main.Instance!.LoadLastArchive();
                break;
            case < 427 when !InputControl.ForceLoseControl:
                Count("outfit");
                Ida?.ChangeClothes(luck.GetItems([RoleClothes.CleanWithHat, RoleClothes.Cat, RoleClothes.Young, RoleClothes.SevereWound], 1)[0]);
                break;
            case < 442 when IsFree && Ida?.BodyInst.GravityScale > 0 && Spots() is { Count: > 0 } spots:
                RoleManager.Instance!.GetRole(spots[luck.Next(spots.Count)]);
                break;
            case < 446 when IsFree:
                var puzzle = luck.GetItems([.. DataConfigContainer.Tables.LittleGame.Where(static row => row.Type != LittleGameType.Game_Electric_Console || LevelManager.Instance.LevelId == PowerHouse)], 1)[0];
                Count("puzzle");
                LittleGameManager.Instance.OpenGame(puzzle.ID);
                break;
            case < 500 when Clock.TimeScale == 0 || IsInPuzzle: game.Keys.Press("escape"); break;
        }
    }

    /// <summary>Beside everything that she can do, machines and ledges too: a walk at random seldom finds its way up a ladder.</summary>
    private static List<Vector3> Spots() =>
    [
        .. LevelManager.Instance.GetNowLevel()?.AllBelow<Shape>().Where(shape => shape.Area && shape.Object.Layer != Def.Layer.MoveTrigger)
            .Select(shape => new Vector3(shape.Bounds.Center.X, shape.Bounds.Min.Y + 0.05f, 0)) ?? [],
    ];

    private bool CanWalk()
    {
        const int Tries = 300, AtRandom = 250;
        Array.ForEach(HeldKeys, game.Keys.Release);

        // On the way to the title nobody is there, and nobody is held: that waits for the disk. Her last tries are to leave, or whoever only reads
        // on and on would pass for stuck.
        for (var (tries, calm) = (0, 0); calm < 8 && tries < Tries && !App.IsQuitting; tries++, calm = IsFree && Ida is not null ? calm + 1 : 0)
        {
            // She has come to the end of it all.
            if (ProductionStaffViewAuto.Instance is { IsRolling: true })
                return true;
            if (Login.Instance is not null)
                EnterTheGame();
            else if (Shortcuts.Yes is { } yes)
                game.Click(yes);
            else if (!IsFree)
                game.Keys.Press(tries < AtRandom ? luck.GetItems(["escape", "return", "return", "down", "left"], 1)[0] : "escape");
            game.RunSeconds(0.5);
        }
        Count("walk tried");
        return App.IsQuitting || Moves("left") || Moves("right") || LeavesByAPrompt();
    }

    // From the end of a roof there is only the jump.
    private bool LeavesByAPrompt()
    {
        var before = Ida?.GetPosition();
        game.Keys.Press("e");
        game.RunSeconds(3);
        return Ida?.GetPosition() != before;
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
