namespace Duskwharf.LevelEdit;

/// <summary>
/// What people here say by themselves about something that she has done, and what the story makes of it. A remark waits in its event's
/// state "Activity" until she is free to listen, so it is neither lost with a game that ends before, nor said over a machine that is still
/// open. What such a machine only passes through is not worth one: its event asks again whether it holds.
/// </summary>
public sealed class Remarks : Component
{
    // So that it answers what she has done, and does not fall into the closing of a view.
    private const float Pause = 0.25f;

    /// <summary>Each leaves the state "Activity" when it is pushed.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    private float freeFor;

    private static bool IsFree => InputControl.IsNormalInput() && !InputControl.ForceLoseControl && !EventTreeManager.Instance.IsAnyRunning;

    protected override void OnFrame()
    {
        freeFor = IsFree ? freeFor + Clock.Step : 0;
        if (freeFor > Pause && EventIDList.Find(static remark => EventModel.IsIn(remark, EventState.Activity)) is not 0 and var next)
            NewEventListener.Push(next);
    }
}
