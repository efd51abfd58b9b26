/*
 * Builds named pieces of mouse, key and pad input, each played on a session by calling its
 * delegate, which runs the game's frames itself and returns after the last of them. Presses and
 * pulls all go through the same steps: move, let some frames pass, button down, hold, button up.
 * The name is more than a label: Foresight files outcomes under it, so two gestures with equal
 * names count as one try. Places in names are rounded to whole numbers.
 */
namespace Duskwharf.StoryPlay;

/// <summary>One thing that a hand does.</summary>
internal sealed record Gesture(string Name, Action<HeadlessSession> Do)
{
    private const int QuickFrames = 6, CalmFrames = 21, FramesToArrive = 3;

    private static readonly Vector2 corner = new(3, Screen.Height - 3);

    /// <summary>The pointer rests where nothing is.</summary>
    public static Gesture Leave { get; } = new("leave it", static game => MoveTo(game, corner));

    /// <summary>All ways back. The mouse moves meanwhile, as it does in a hand.</summary>
    public static Gesture[] Back { get; } =
    [
        Hold("Esc", static game => game.Keys.Hold("escape"), static game => game.Keys.Release("escape")),
        Hold("the right button", static game => game.Mouse.Down(1), static game => game.Mouse.Up(1)),
        new("a pad's B", static game =>
        {
            var pad = game.Pad();
            pad.Hold("B");
            game.Run(QuickFrames);
            pad.Release("B");
            game.Run(1);
        }),
    ];

    /// <summary>What is there has come along with the pointer.</summary>
    public static bool IsAtRest(Vector2 place)
    {
        const float Near = 60;
        return Vector2.Distance(place, corner) < Near;
    }

    public static Gesture Point(Vector2 place) => new($"point at {place:0}", game => MoveTo(game, place));

    public static Gesture Click(Vector2 place) => new($"click at {place:0}", game => Press(game, place, CalmFrames));

    public static Gesture QuickClick(Vector2 place) => new($"quick click at {place:0}", game => Press(game, place, QuickFrames));

    /// <summary>
    /// The second press goes down 5 frames after the first is released: 2 that end a press and 3
    /// for arriving again.
    /// </summary>
    public static Gesture DoubleClick(Vector2 place) => new($"double click at {place:0}", game =>
    {
        Press(game, place, QuickFrames);
        Press(game, place, QuickFrames);
    });

    /// <summary>Many taps, for some seconds.</summary>
    public static Gesture Drum(Vector2 place) => new($"many taps at {place:0}", game =>
    {
        // With 3 + 6 + 2 frames for each tap, this takes 165 frames.
        const int Taps = 15;
        for (var tap = 0; tap < Taps; tap++)
            Press(game, place, QuickFrames);
    });

    public static Gesture Pull(Vector2 from, Vector2 to) => new($"pull from {from:0} to {to:0}", game =>
    {
        const int Steps = 10;
        MoveTo(game, from);
        game.Mouse.Down();
        game.Run(4);
        // Starts at 1 because the pointer is already at the start; step 5 is halfway, and step 10
        // lands exactly on the goal before the button is released.
        for (var step = 1; step <= Steps; step++)
        {
            game.Mouse.MoveTo(Vector2.Lerp(from, to, step / (float)Steps));
            game.Run(2);
        }
        game.Run(3);
        game.Mouse.Up();
        game.Run(2);
    });

    private static Gesture Hold(string name, Action<HeadlessSession> down, Action<HeadlessSession> up) => new(name, game =>
    {
        down(game);
        for (var frame = 0; frame < QuickFrames; frame++)
        {
            // Goes from the middle to 5 pixels right of it and stays there, so a caller who wants
            // the pointer out of the way has to use Leave afterwards.
            game.Mouse.MoveTo(Screen.Size / 2 + new Vector2(frame, 0));
            game.Run(1);
        }
        up(game);
        game.Run(1);
    });

    private static void MoveTo(HeadlessSession game, Vector2 place)
    {
        game.Mouse.MoveTo(place);
        game.Run(FramesToArrive);
    }

    private static void Press(HeadlessSession game, Vector2 place, int frames)
    {
        MoveTo(game, place);
        game.Mouse.Down();
        game.Run(frames);
        game.Mouse.Up();
        game.Run(2);
    }
}
