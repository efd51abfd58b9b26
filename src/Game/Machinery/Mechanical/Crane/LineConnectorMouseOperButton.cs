/*
 * Turns pointer events into a click for the OrderOutputConsole: hovering gives Focus, a left press
 * gives Pressed, and the release reports this button to the host, which moves the chosen
 * connector. Without a host, hovering does not light it, and an unlit button ignores presses.
 */
namespace Duskwharf;

/// <summary>Moves a connector by the mouse.</summary>
public sealed class LineConnectorMouseOperButton : PanelButton, IPointerEnter, IPointerMove, IPointerExit, IPointerDown, IPointerUp
{
    [NotData]
    public OrderOutputConsole? HostConsole { get; set; }

    public void OnPointerEnter(PointerInfo pointer) => OnPointerMove(pointer);

    public void OnPointerMove(PointerInfo pointer)
    {
        if (HostConsole is not null && ButtonStatus == Status.Normal)
            ButtonStatus = Status.Focus;
    }

    /// <summary>
    /// Leaving drops a press as well, so a button that is let go elsewhere moves nothing.
    /// </summary>
    public void OnPointerExit(PointerInfo pointer) => ButtonStatus = Status.Normal;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && ButtonStatus == Status.Focus)
            ButtonStatus = Status.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (pointer.Button != PointerButton.Left || ButtonStatus != Status.Pressed)
            return;
        ButtonStatus = Status.Focus;
        HostConsole?.OnLineConnectorMoveButtonClicked(this);
    }

    /// <summary>Looks pressed for a moment, whoever has moved the connector.</summary>
    public void OnClicked()
    {
        if (TargetGraphic.Sprite != PressedSprite)
            SimulateOnclick();
    }

    public void SimulateOnclick()
    {
        if (Object.ActiveInScene)
            Flash();
    }
}
