namespace Duskwharf;

/// <summary>The gap of a socket on the order-output console. Pressed, it calls a connector.</summary>
public sealed class ConnectorSocket : Component, IPointerDown
{
    public void OnPointerDown(PointerInfo pointer) => Object.GetAbove<OrderOutputConsole>()!.OnSocketPressed(Object.Parent!.SiblingIndex, pointer);
}
