/*
 * Turns the prompt at either end of a ladder into a climbing order, which hands its path to the
 * shared climbing state.
 */
namespace Duskwharf.LevelEdit;

public sealed class Ladder : WayBetweenFloors
{
    public required Shape LadderTop, LadderDown;

    /// <summary>The upper end of the climbing path; the lower one is <c>Bottom</c>. The animations take her between these and the floors.</summary>
    public required SceneObject Middle;

    protected override (Shape Top, Shape Bottom) Zones => (LadderTop, LadderDown);

    /// <summary>
    /// Downwards the path runs from Middle to Bottom, upwards from Bottom to Middle; Top goes along
    /// either way.
    /// </summary>
    protected override OperationInfo? MakeOrder() => CurrentTip is null ? null
        : LeadsDown == true ? new LadderOperationInfo(Top, Middle, Bottom) : new LadderOperationInfo(Top, Bottom, Middle);

    protected override void OnNeitherZone()
    {
        Debugger.LogError("碰撞到的梯子的位置未添加到梯子的Collider中");
        // LeadsDown is unchanged here, so this offers the prompt of the zone entered last, or none
        // before the first.
        ShowOperationTips(true);
    }

    public sealed class LadderOperationInfo(SceneObject top, SceneObject begine, SceneObject end) : OperationInfo
    {
        public SceneObject Top => top;

        public SceneObject Begine => begine;

        public SceneObject End => end;

        public override State<Role> HandOver()
        {
            ClimbState.Instance.NowLadderOperationInfo = this;
            return ClimbState.Instance;
        }
    }
}
