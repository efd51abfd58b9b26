namespace Engine2D;

/// <summary>
/// Which screens lie over which, where that follows from play and not from the orders that they were written with. A screen is all that
/// stands in one child of a screen canvas, or, seen through a camera, in one tree of the scene.
/// </summary>
public static class Foreground
{
    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>From here on back, nothing of a screen canvas is seen: a screen in the scene could not lie over it.</summary>
    internal static int Hidden => state.Value.Hidden;

    /// <summary>
    /// From back to front. Each screen has at least the order of the one before it, and lies over whatever else has that order. What is
    /// on none of them keeps the order of its canvas.
    /// </summary>
    /// <param name="parts">Something of each screen; what is not shown counts for nothing.</param>
    public static void Set(IEnumerable<SceneObject> parts)
    {
        state.Value.Parts.Clear();
        state.Value.Parts.AddRange(parts);
    }

    /// <summary>Called before each look at the whole tree, as its objects come and go and move about.</summary>
    internal static void Settle()
    {
        var now = state.Value;
        foreach (var screen in now.Screens)
            screen.Front = default;
        now.Screens.Clear();
        now.Hidden = 0;
        var front = default(Front);
        foreach (var part in now.Parts)
        {
            if (!part.ActiveInScene)
                continue;
            var sheet = Canvas.RootOf(part) is { Mode: CanvasMode.Screen } root ? root.Object : null;
            var screen = part;
            while (screen != sheet && screen.Parent is { } above && above != sheet)
                screen = above;
            front = new(Math.Max(front.Order, screen.GetAbove<Canvas>()?.Order ?? 0), front.Place + 1);
            if (sheet is null)
                now.Hidden = front.Place - 1;
            screen.Front = front;
            now.Screens.Add(screen);
        }
    }

    /// <summary>That of the screen that has the object.</summary>
    internal static int PlaceOf(SceneObject? at) => at is null or { Front.Place: > 0 } ? at?.Front.Place ?? 0 : PlaceOf(at.Parent);

    private sealed class State
    {
        public readonly List<SceneObject> Parts = [], Screens = [];
        public int Hidden;
    }
}

/// <param name="Order">In place of that of a canvas.</param>
/// <param name="Place">From 1 up; 0 for whatever is on none of the screens.</param>
internal readonly record struct Front(int Order, int Place);
