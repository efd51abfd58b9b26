namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>The one song that fits all five tries on the paper.</summary>
internal sealed class CodeLockSolution() : Solution(12000000)
{
    public override void Play(Hand hand)
    {
        foreach (var digit in "6183")
            hand.PressAtCursor($"NumberButton/Key{digit}");
        hand.Wait(3);
    }
}

/// <summary>What the sketch shows: the forked tail, the wheel with twelve teeth, the key with two loops, and the eye with a star.</summary>
internal sealed class AssemblySolution() : Solution(12000100)
{
    private const string Aside = "OlderGames/UI/JoinTempPack";

    public override void Play(Hand hand)
    {
        hand.CarryAtCursor("Heap/Wheel26", "Heap/Plug");
        hand.CarryAtCursor("Heap/TailFork", "Herring");
        hand.CarryAtCursor("Heap/Wheel18", Aside);
        hand.CarryAtCursor("Heap/Wheel12", "Herring");
        hand.CarryAtCursor("Heap/Weight", Aside);
        hand.CarryAtCursor("Heap/Tag", Aside);
        hand.CarryAtCursor("Heap/KeyTwo", "Herring");
        hand.PressAtCursor("Matchbox/Cover");
        hand.Wait(0.6);
        hand.PressAtCursor("Heap/EyeStar");
        hand.Wait(2);
    }
}

/// <summary>The older puzzles have a cursor of their own, which keys push along.</summary>
internal static class CursorHand
{
    public static void PressAtCursor(this Hand hand, string path)
    {
        if (hand.HasMouse)
        {
            hand.Click(path);
            return;
        }
        hand.PushCursorTo(hand.Find(path));
        hand.Press("e");
        hand.Wait(0.1);
    }

    public static void CarryAtCursor(this Hand hand, string from, string to)
    {
        if (hand.HasMouse)
        {
            hand.Drag(from, to);
            return;
        }
        hand.PushCursorTo(hand.Find(from));
        hand.HoldKey("e", () => { hand.PushCursorTo(hand.Find(to)); return true; });
    }

    private static void PushCursorTo(this Hand hand, SceneObject target)
    {
        var (goal, host) = (target.Get<Shape>()?.Bounds.Center ?? target.Position.XY, LittleGameView.Instance!);
        for (var tries = 0; tries < 4; tries++)
        {
            Push(goal.X, () => host.GetCursorPos.X, "left", "right");
            Push(goal.Y, () => host.GetCursorPos.Y, "down", "up");
        }

        void Push(float end, Func<float> at, string less, string more)
        {
            var way = Math.Sign(end - at());
            if (Math.Abs(end - at()) > 0.1f)
                hand.HoldKey(way < 0 ? less : more, () => (end - at()) * way <= 0.05f);
        }
    }
}
