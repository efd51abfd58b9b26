namespace Duskwharf.RandomPlay;

/// <summary>One run of the program, from the title until it quits or its frames are over.</summary>
internal sealed class Sitting(string dataFolder, Random luck, IDictionary<string, int> seen) : IDisposable
{
    private static readonly string[] heldKeys = ["left", "right", "up", "down", "leftshift"];
    private static readonly string[] tappedKeys = ["e", "e", "e", "return", "space", "left", "right", "tab", "c", "q"];

    private readonly HeadlessSession game = Engine.Headless(GameSetup.Options with { DataFolder = dataFolder, Seed = luck.Next() });

    private static Role? Ida => RoleManager.Instance?.GetRole();

    public void Dispose() => game.Dispose();

    /// <summary>Gives the number of frames that it has played.</summary>
    public int Play(int frames)
    {
        Count("start");
        for (var tries = 0; Ida is null && tries < 100; tries++)
        {
            game.Keys.Press("return");
            game.RunSeconds(0.5);
        }
        var (played, level) = (0, LevelManager.Instance.GetNowLevel());
        for (; played < frames && !App.IsQuitting; played++)
        {
            Act();

            // Some frames are long, as on a busy machine.
            game.Step(luck.Next(200) == 0 ? 0.1 : HeadlessSession.FrameSeconds);
            if (level != LevelManager.Instance.GetNowLevel())
                Count($"level {LevelManager.Instance.LevelId}");
            level = LevelManager.Instance.GetNowLevel();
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
            case < 424: game.Keys.Press("escape"); break;
            case < 425:
                Count("reload");
                Main.Instance!.LoadLastArchive();
                break;
            case < 427 when !InputControl.ForceLoseControl:
                Count("outfit");
                Ida?.ChangeClothes(luck.GetItems([RoleClothes.CleanWithHat, RoleClothes.Cat, RoleClothes.Young, RoleClothes.SevereWound], 1)[0]);
                break;
            case < 600 when Clock.TimeScale == 0: game.Keys.Press("escape"); break;
        }
    }

    private bool CanWalk()
    {
        Array.ForEach(heldKeys, game.Keys.Release);
        game.RunSeconds(1);
        for (var tries = 0; Clock.TimeScale == 0 && tries < 3; tries++)
        {
            game.Keys.Press("escape");
            game.RunSeconds(1);
        }
        game.RunSeconds(5);
        for (var tries = 0; InputControl.InputPlan is UIInput && tries < 8; tries++)
        {
            game.Keys.Press("return");
            game.RunSeconds(0.5);
        }
        game.RunSeconds(3);
        Count("walk tried");
        return Moves("left") || Moves("right");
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
