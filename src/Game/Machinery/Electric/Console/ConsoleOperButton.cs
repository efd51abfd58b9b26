namespace Duskwharf;

/// <summary>Something to press on the distribution console.</summary>
public abstract class ConsoleOperButton : Component, IPointerDown, IPointerEnter, IPointerExit
{
    [NotData]
    public ElectricConsoleGame? HostConsole { get; set; }

    public abstract void Initialize();

    public abstract void OnSelect();

    public abstract void OnUnselect();

    public abstract void OnClicked();

    public virtual void OnPressed()
    {
        if (HostConsole is { IsLoseControl: false })
            OnClicked();
    }

    public void OnPointerDown(PointerInfo pointer) => OnPressed();

    public void OnPointerEnter(PointerInfo pointer) => OnSelect();

    public void OnPointerExit(PointerInfo? pointer) => OnUnselect();
}
