namespace Duskwharf;

/// <summary>Sends the freight on its way.</summary>
public sealed class FreightLaunchButton : Component, IPointerDown
{
    public void OnPointerDown(PointerInfo pointer) => Object.GetAbove<FreightPipelineGame>()?.TryStartFreight();
}
