namespace Engine2D;

public class Button : Selectable, IPointerClick, ISubmit
{
    public Signal Clicked { get; } = new();

    /// <summary>Raises <see cref="Clicked"/>, whether the player could press the button or not.</summary>
    public void Click() => Clicked.Raise();

    public virtual void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && CanInteract)
            Click();
    }

    public virtual void OnSubmit()
    {
        if (CanInteract)
            Click();
    }
}
