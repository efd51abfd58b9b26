using System.Runtime.InteropServices;

namespace Engine2D;

/// <summary>Spreads what a touch screen reports over the frames, so that each phase of a finger lasts exactly one.</summary>
internal sealed class Fingers
{
    // A thumb that holds the screen, or the ball of the hand, lies still for longer than a tap takes.
    private const double SecondsToRest = 1;
    private const float Tremble = 20;

    private readonly List<Finger> fingers = [];
    private readonly List<Touch> shown = [];
    private int realCount;
    private Touch? mouse;

    public ReadOnlySpan<Touch> All => CollectionsMarshal.AsSpan(shown);

    /// <summary>Without the touch that stands for the mouse.</summary>
    public ReadOnlySpan<Touch> Real => All[..realCount];

    /// <summary>
    /// The finger that is the pointer, with its left button down: it came when there was none. Another one that is still there
    /// when it goes doesn't take its place, as that has pressed something else.
    /// </summary>
    public Touch? First { get; private set; }

    /// <param name="key">The device's own number for the finger.</param>
    public void Report(long key, TouchPhase phase, Vector2 position)
    {
        var finger = fingers.Find(finger => finger.Key == key && finger.End is null);
        if (finger is null && phase == TouchPhase.Began)
        {
            // One that only lies there must not keep the screen from the one that plays.
            fingers.FindAll(static other => other.IsAtRest).ForEach(static other => other.End = TouchPhase.Cancelled);
            fingers.Add(finger = new Finger(key, FreeId(), position, IsFirst: !fingers.Exists(static other => other is { IsFirst: true, End: null })));
        }
        finger?.MoveTo(position);
        if (phase is TouchPhase.Ended or TouchPhase.Cancelled)
            finger?.End = phase;
    }

    /// <summary>All of them, without a tap.</summary>
    public void Cancel() => fingers.ForEach(static finger => finger.End ??= TouchPhase.Cancelled);

    public void BeginFrame()
    {
        fingers.RemoveAll(static finger => finger.Last is { IsOver: true });
        shown.Clear();
        First = null;
        foreach (var finger in fingers)
        {
            // It has come while another one was going, and the pointer can't be at both places.
            if (finger.Last is null && shown.Exists(static before => before.IsOver))
                continue;
            finger.Last = finger.Last is { } last
                ? Next(last, finger.End, finger.Position)
                : new Touch(finger.Id, TouchPhase.Began, finger.Start);
            shown.Add(finger.Last.Value);
            if (finger.IsFirst)
                First = finger.Last;
        }
        realCount = shown.Count;
    }

    public void ShowMouse(Switch? button, Vector2 position)
    {
        if (mouse is { IsOver: false } last)
            mouse = Next(last, button is null ? TouchPhase.Cancelled : button.Held && !button.Up ? null : TouchPhase.Ended, position);
        else
            mouse = button is { Down: true } or { Held: true } ? new Touch(FreeId(), TouchPhase.Began, position) : null;
        if (mouse is { } touch)
            shown.Add(touch);
    }

    private static Touch Next(Touch last, TouchPhase? end, Vector2 position) =>
        new(last.Id, end ?? (position == last.Position ? TouchPhase.Still : TouchPhase.Moved), position);

    private int FreeId() => Enumerable.Range(0, int.MaxValue).First(id => !fingers.Exists(finger => finger.Id == id));

    private sealed record Finger(long Key, int Id, Vector2 Start, bool IsFirst)
    {
        private readonly double since = Clock.RealNow;
        private bool hasMoved;

        public Vector2 Position { get; private set; } = Start;
        public TouchPhase? End { get; set; }
        public Touch? Last { get; set; }

        /// <summary>It has never done anything but lie there, and holds nothing.</summary>
        public bool IsAtRest => End is null && !hasMoved && Clock.RealNow - since > SecondsToRest && Last is { } touch && !Pointers.IsHolding(touch);

        public void MoveTo(Vector2 position)
        {
            Position = position;
            hasMoved |= Vector2.Distance(position, Start) > Tremble;
        }
    }
}
