namespace Duskwharf;

/// <summary>Moves a connector by the mouse.</summary>
public sealed class LineConnectorMouseOperButton : PanelPart, IPointerEnter, IPointerMove, IPointerExit, IPointerDown, IPointerUp
{
    private const float PressedSeconds = 0.0725f;

    public Sprite? NormalSprite, FocusSprite, PressedSprite;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public OrderOutputConsole? HostConsole { get; set; }

    [NotData]
    public Status ButtonStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowStatus();
        }
    }

    public void OnPointerEnter(PointerInfo pointer) => OnPointerMove(pointer);

    public void OnPointerMove(PointerInfo pointer)
    {
        if (HostConsole is not null && ButtonStatus == Status.Normal)
            ButtonStatus = Status.Focus;
    }

    public void OnPointerExit(PointerInfo pointer) => ButtonStatus = Status.Normal;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (IsMouse(pointer) && ButtonStatus == Status.Focus)
            ButtonStatus = Status.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (!IsMouse(pointer) || ButtonStatus != Status.Pressed)
            return;
        ButtonStatus = Status.Focus;
        HostConsole?.OnLineConnectorMoveButtonClicked(this);
    }

    /// <summary>Looks pressed for a moment, whoever has moved the connector.</summary>
    public void OnClicked()
    {
        if (TargetGraphic.Sprite != PressedSprite)
            Routines.Run(SimulateOnclick(), this);
    }

    public IEnumerator SimulateOnclick()
    {
        if (!Object.ActiveInScene)
            yield break;
        Show(PressedSprite, isChosen: true);
        yield return Wait.RealSeconds(PressedSeconds);
        ShowStatus();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        ButtonStatus = Status.Normal;
    }

    private void ShowStatus() => Show(
        ButtonStatus == Status.Normal ? NormalSprite : ButtonStatus == Status.Focus ? FocusSprite : PressedSprite, isChosen: ButtonStatus != Status.Normal);
}
