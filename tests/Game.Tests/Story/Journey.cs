using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Story;

/// <summary>Something to do at a place, for as long as it has not been done.</summary>
internal sealed record Errand(string Name, int Level, float X, float Floor, string Verb, Func<bool> IsDone, Action<HeadlessSession>? Do = null)
{
    /// <summary>For a place that depends on where she is.</summary>
    public Func<float>? NearHer { get; init; }
}

/// <summary>Does one errand after another, from wherever she is.</summary>
/// <param name="isOver">Then a new chapter has begun, which knows nothing of what was done.</param>
internal sealed class Journey(IReadOnlyList<Errand> errands, Func<bool> isOver)
{
    private static readonly string[] waysOut = ["return", "return", "right", "escape", "down"];

    public Errand? Next => isOver() ? null : errands.FirstOrDefault(static errand => !errand.IsDone());

    /// <summary>Up to the first press at its place, if getting there has not been enough.</summary>
    public static void Begin(HeadlessSession e, Errand errand, List<string>? transcript = null)
    {
        Go(e, errand, transcript);
        if (errand.IsDone())
            return;
        e.WalkTo(errand.NearHer?.Invoke() ?? errand.X);
        if (errand.Verb != "")
            e.DoAsTold(errand.Verb);
    }

    /// <summary>To its level, and there to its floor.</summary>
    public static void Go(HeadlessSession e, Errand errand, List<string>? transcript = null)
    {
        e.TravelTo(errand.Level, transcript);
        if (!errand.IsDone())
            e.ToFloor(errand.Floor);
    }

    /// <summary>Presses at everything on her floor that is no way out of it, and leaves whatever opens. She keeps away from the crane, whose moves could not be taken back.</summary>
    public static void TryEverything(HeadlessSession e)
    {
        var (from, consoles) = (Ida.GetPosition(), LevelManager.Instance.GetNowLevel()!.AllBelow<ElectromagneticConsoleTrigger>());
        var spots = LevelManager.Instance.GetNowLevel()!.AllBelow<Shape>().Where(static shape => shape.Area && shape.Object.Layer != Def.Layer.MoveTrigger)
            .Select(static shape => new Vector2(shape.Bounds.Center.X, shape.Bounds.Min.Y + 0.05f))
            .Where(spot => Math.Abs(spot.Y - from.Y) < 1 && !consoles.Exists(console => Math.Abs(console.Object.Position.X - spot.X) < 1)).Distinct().ToList();
        foreach (var spot in spots)
        {
            e.At(spot.X, spot.Y);
            if (Prompt is { } verb && !Travels.Verbs.Contains(verb))
                LetGo(e.Press("e"), $"{verb} at {spot}");
        }
        e.Mouse.MoveTo(0, 0);
        e.At(from.X, from.Y);

        // What has seen her on the way, such as the sorter, may only now have taken her.
        LetGo(e, "all that she has tried");
    }

    private static void LetGo(HeadlessSession e, string what)
    {
        var luck = new Random(1);
        e.RunSeconds(0.7);
        for (var (tries, calm) = (0, 0); calm < 4; tries++, calm = IsFree ? calm + 1 : 0)
        {
            Assert.True(tries < 200, $"She is not let go by \"{what}\": {InputControl.InputPlan}; {string.Join("; ", InputControl.Requests)}");
            if (CommonlyUseExitView.Instance is { IsOpening: true } question)
                e.Click(question.PositiveButton.Object);
            else if (LittleGameExitView.Instance is { PositiveButton: { } leave })
                e.Click(leave.Object);
            else if (!IsFree)
                e.Press(waysOut[luck.Next(waysOut.Length)]);
            e.RunSeconds(0.25);
        }
    }
}
