namespace Duskwharf.Tests.Support;

/// <summary>
/// A player's hand at a puzzle. It points, clicks, holds and drags on what is shown. With keys alone it does the same by the
/// key that stands for the thing, or by steering the pointer there.
/// </summary>
internal sealed class Hand(HeadlessSession game, bool hasMouse)
{
    private const int Patience = 6000, MostSteps = 60;
    private const double LongestPlay = 900, BetweenTaps = 0.2;

    private readonly double began = Clock.Now;

    /// <summary>For what has to be done in time. With anything else she takes hers.</summary>
    public Reaction Reaction { get; init; } = new(Reaction.None, seed: 0);

    /// <summary>After that many moves it stops, as if the player had other plans.</summary>
    public int MovesLeft { get; set; } = int.MaxValue;

    /// <summary>Called in the frame in which a move has been made, before anything has come of it.</summary>
    public Action<int>? OnMove { get; set; }

    /// <summary>Called once what came of the move before has settled.</summary>
    public Action? BeforeMove { get; set; }

    public bool HasMouse => hasMouse;

    /// <summary>The puzzle that is open. In a level, look there.</summary>
    public SceneObject Board => LittleGameManager.Instance.CurrentExtended ?? (Scene.FindAny("LittleGames")!.GetBelow<IStartLittleGame>() is Component open ? open.Object : LevelManager.Instance.GetNowLevel()!);

    /// <summary>That, or the page that lies over it.</summary>
    public SceneObject Top => InputControl.Top?.Owner is Page { Object: var page } && page.IsBelow(Board) ? page : Board;

    public SceneObject Find(string path) => Board.Find(path) ?? Scene.FindAny(path) ?? throw new ArgumentException($"The puzzle shows no \"{path}\".");

    public string Text(string path) => Find(path).Need<Text>().Content;

    public void Wait(double seconds)
    {
        Assert.True(Clock.Now - began < LongestPlay, "The solution goes on for ever.");
        game.RunSeconds(seconds);
    }

    /// <summary>Reads what is said between two moves.</summary>
    public void ReadLines() => game.ReadLines();

    public void Until(Func<bool> test) => game.RunUntil(test, Patience);

    public void Click(string path) => Click(Find(path));

    public void Click(SceneObject target)
    {
        CountMove();
        if (hasMouse)
            game.Click(target);
        else if (KeyOf(target) is { } key)
            game.Press(key);
        else
            SteerTo(target).Press("e");
        OnMove?.Invoke(MovesLeft);
        game.Run(6);
    }

    /// <summary>For the last button of a board. The mark goes there by itself as it comes up.</summary>
    public void Confirm(SceneObject lastButton)
    {
        if (hasMouse)
            Click(lastButton);
        else
            Press("e");
    }

    /// <summary>Keeps it pressed until something has come true.</summary>
    /// <param name="aside">How far from its middle, for a mouse.</param>
    public void Hold(string path, Func<bool> until, Vector2 aside = default) => Hold(Find(path), until, aside);

    public void Hold(SceneObject target, Func<bool> until, Vector2 aside = default)
    {
        CountMove();
        if (hasMouse)
        {
            game.Mouse.MoveTo(target);
            if (aside != default)
                game.Mouse.MoveTo(PlaceOf(target) + aside);
            game.Run(1);
            game.Mouse.Down();
        }
        else
        {
            Player.Of(game).Hold(KeyOf(target) ?? "e");
        }
        Until(until);
        if (hasMouse)
            game.Mouse.Up();
        else
            Player.Of(game).Release(KeyOf(target) ?? "e");
        OnMove?.Invoke(MovesLeft);
        game.Run(3);
    }

    /// <summary>A short press there, for whoever reads the pointer or the confirm key by himself.</summary>
    public void Tap(string path) => Tap(Find(path));

    public void Tap(SceneObject place)
    {
        var frames = 0;
        Hold(place, () => frames++ > 1);
    }

    /// <summary>For that long, as near as she can.</summary>
    public void Push(string path, double seconds)
    {
        var end = Clock.Now + seconds + (Reaction.Next() - Reaction.Seconds) / 2;
        Hold(path, () => Clock.Now >= end);
    }

    /// <summary>Taps there again and again for as long as she sees a reason to.</summary>
    public void TapWhile(string path, Func<bool> hasReason, Func<bool> isOver)
    {
        var (sees, last) = (Reaction.Sees(hasReason), double.MinValue);
        for (; !isOver(); Wait(HeadlessSession.FrameSeconds))
        {
            if (!sees() || Clock.Now - last < BetweenTaps)
                continue;
            last = Clock.Now;
            Tap(path);
        }
    }

    public void Drag(string from, string to) => Drag(Find(from), Find(to));

    public void Drag(SceneObject from, SceneObject to)
    {
        CountMove();
        if (hasMouse)
        {
            // What is pulled may take along what marks the place.
            var (start, end) = (PlaceOf(from), PlaceOf(to));
            game.Mouse.MoveTo(from);
            game.Run(2);
            game.Mouse.Down();
            game.Run(2);
            for (var part = 1; part <= 8; part++)
            {
                game.Mouse.MoveTo(Vector2.Lerp(start, end, part / 8f));
                game.Run(2);
            }
            game.Mouse.Up();
        }
        else
        {
            Player.Of(SteerTo(from)).Hold("e");
            game.Run(4);
            Player.Of(SteerTo(to)).Release("e");
        }
        game.Run(1);
        OnMove?.Invoke(MovesLeft);
        game.Run(8);
    }

    /// <summary>For a puzzle with keys of its own.</summary>
    public void Press(params string[] keys)
    {
        foreach (var key in keys)
        {
            CountMove();
            game.Press(key);
            OnMove?.Invoke(MovesLeft);
        }
    }

    public void HoldKey(string key, Func<bool> until)
    {
        CountMove();
        game.Hold(key, until);
    }

    /// <summary>One frame of a game that is steered without a pause.</summary>
    public void Steer(Func<HeadlessSession, bool> isMove)
    {
        if (isMove(game))
            CountMove();
        Wait(HeadlessSession.FrameSeconds);
    }

    /// <summary>Where the player would point at it.</summary>
    public static Vector2 PlaceOf(SceneObject target)
    {
        var middle = target.Get<Shape>()?.Bounds.Center ?? target.Get<Rect>()?.Bounds.Center ?? target.Position.XY;
        return target.GetAbove<Canvas>() is null ? Shown!.ToScreen(middle) : middle;
    }

    internal static Camera? Shown =>
        CaseReductionManager.Instance is { GamePlayViewRoot.Active: true } bench ? bench.ViewCamera
        : LittleGameView.Instance is { Object.Active: true } older ? older.GetLittleCamera
        : LittleGameViewEx.Instance?.Camera2D is { ActiveAndEnabled: true } puzzle ? puzzle : Camera.Main;

    private static string? KeyOf(SceneObject target)
    {
        // No pad has digits, so the other ways must do.
        if (target.Get<HotKey>() is not { } hot || hot.Key.StartsWith("Digit", StringComparison.Ordinal))
            return null;
        return hot.Key switch { "Cancel" => "escape", "Help" => "h", var key => key } is not "" and var named ? named : DataConfigContainer.Tables.GetInputSettingByMyAcitonType(hot.Keyboard!.Value)!.InputKey[0];
    }

    // By the way that brings the pointer nearer, as the eye would choose it; and by the other one where that has led round in a circle.
    private HeadlessSession SteerTo(SceneObject target)
    {
        var (place, been) = (PlaceOf(target), new HashSet<Vector2>());
        for (var steps = 0; steps < MostSteps && Vector2.Distance(Mouse.Position, place) > 4; steps++)
        {
            var (at, way) = (Mouse.Position, place - Mouse.Position);
            string[] keys = (Math.Abs(way.X) > Math.Abs(way.Y)) == been.Add(at) ? [Sideways(way), Upright(way)] : [Upright(way), Sideways(way)];
            foreach (var key in keys)
            {
                game.Press(key);
                game.Run(20);
                if (Mouse.Position != at)
                    break;
            }
        }
        Assert.True(Vector2.Distance(Mouse.Position, place) <= 4, $"The keys do not reach {target.Path}: the pointer is at {Mouse.Position}, and it at {place}.");
        return game;

        static string Sideways(Vector2 way) => way.X < 0 ? "left" : "right";

        static string Upright(Vector2 way) => way.Y < 0 ? "down" : "up";
    }

    private void CountMove()
    {
        if (MovesLeft-- <= 0)
            throw new StoppedHalfway();
        BeforeMove?.Invoke();
    }
}

internal sealed class StoppedHalfway : Exception;
