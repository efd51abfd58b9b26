namespace Duskwharf;

/// <summary>Tells the scanning robots where it is so cold that they break down.</summary>
public sealed class FogFrozenPoint : PresentByEvent
{
    protected override void OnFrame() => EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnRobotFrozen, Object.Position);
}
