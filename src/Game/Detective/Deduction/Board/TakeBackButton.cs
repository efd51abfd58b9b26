namespace Duskwharf.ReasoningSystem;

/// <summary>Takes the chosen result back while it is held, like its key: a finger has neither that nor another button.</summary>
public sealed class TakeBackButton : Component, IPointerDown, IPointerUp
{
    private static ReasoningGraph? Board => ReasoningSystemManager.Instance?.UnderwayGraph;

    public void OnPointerDown(PointerInfo pointer) => Board?.BeginToTakeBack();

    public void OnPointerUp(PointerInfo pointer) => Board?.StopTakingBack();
}
