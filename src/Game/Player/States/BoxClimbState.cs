/*
 * Walks her to the start of the climb, then puts her at its end at once. BoxClampInfo must be set
 * before the state is entered, because Lead reads it from there.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Onto a box or off it, in one step.</summary>
public sealed class BoxClimbState : LedState
{
    public static BoxClimbState Instance => Shared<BoxClimbState>();

    public Box.BoxClampInfo BoxClampInfo { get; set; } = null!;

    protected override IEnumerator Lead()
    {
        var (start, end, walls) = (BoxClampInfo.start, BoxClampInfo.end, BoxClampInfo.GOList);
        yield return Owner.WalkTo(start.Position.X);
        // Equal heights count as going down.
        Owner.ClimbBox(walls, goesUp: start.Position.Y < end.Position.Y);
        Owner.SetBodyPosition(end.Position);
    }

    protected override void End() => BoxClampInfo = null!;
}
