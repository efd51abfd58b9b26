using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Onto a box or off it, in one step. On top she is weightless, since boxes are not solid to her.</summary>
public sealed class BoxClimbState : LedState
{
    public static BoxClimbState Instance => Shared<BoxClimbState>();

    public Box.BoxClampInfo BoxClampInfo { get; set; } = null!;

    protected override IEnumerator Lead()
    {
        var (start, end, shown) = (BoxClampInfo.start, BoxClampInfo.end, BoxClampInfo.GOList);
        yield return Owner.WalkTo(start.Position.X);
        var goesUp = start.Position.Y < end.Position.Y;
        (Owner.BodyInst.GravityScale, Owner.BodyInst.Velocity) = (goesUp ? 0 : 1, Vector2.Zero);
        shown.ForEach(each => each.Active = goesUp);
        if (goesUp)
            Jump.Instance.ClimbShowTip = shown;
        Owner.SetBodyPosition(end.Position);
    }

    protected override void End() => BoxClampInfo = null!;
}
