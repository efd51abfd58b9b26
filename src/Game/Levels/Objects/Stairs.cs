namespace Duskwharf.LevelEdit;

/// <summary>A slanted way. Its surface is a shape on the layer "Escalator".</summary>
public sealed class Stairs : WayBetweenFloors
{
    /// <summary>Pushed as a ride begins and ends; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int Top2BottomBeginEvent, Top2BottomEndEvent, Bottom2TopBeginEvent, Bottom2TopEndEvent;

    /// <summary>Gives her its depth at the start of a ride up.</summary>
    public SceneObject? TopShape;

    public required Shape StairsTop, StairsDown;

    protected override (Shape Top, Shape Bottom) Zones => (StairsTop, StairsDown);

    protected override float Handrail => 0.8f;

    protected override OperationInfo? MakeOrder() => CurrentTip is null ? null : LeadsDown == true
        ? new StairInfo { StairsNode = TopShape, Begin = Top, End = Bottom, BeginEvent = Top2BottomBeginEvent, EndEvent = Top2BottomEndEvent }
        : new StairInfo { StairsNode = TopShape, Begin = Bottom, End = Top, BeginEvent = Bottom2TopBeginEvent, EndEvent = Bottom2TopEndEvent };

    public sealed class StairInfo : OperationInfo
    {
        public SceneObject? StairsNode { get; init; }

        public required SceneObject Begin { get; init; }

        public required SceneObject End { get; init; }

        public int BeginEvent { get; init; }

        public int EndEvent { get; init; }

        public override State<Role> HandOver()
        {
            EscalatorState.Instance.EscalatorInfo = this;
            return EscalatorState.Instance;
        }
    }
}
