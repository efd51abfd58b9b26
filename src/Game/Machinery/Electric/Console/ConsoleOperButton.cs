/*
 * Routes the pointer to the buttons of the console. Entering and leaving select the button and
 * show or hide its name, even while the console has lost control; a press reaches OnClicked only
 * while it has control. The console sets HostConsole before it calls Initialize, so subclasses can
 * use it there.
 */
namespace Duskwharf;

/// <summary>Something to press on the distribution console.</summary>
public abstract class ConsoleOperButton : Component, IPointerDown, IPointerEnter, IPointerExit
{
    /// <summary>Says what it is for while it is selected; 0 says nothing.</summary>
    [RefersTo<LocalizationDefineDefine>] public int NameTipID;

    [NotData]
    public ElectricConsoleGame? HostConsole { get; set; }

    public abstract void Initialize();

    public abstract void OnSelect();

    public abstract void OnUnselect();

    public abstract void OnClicked();

    public virtual void OnPressed()
    {
        // With no console the pattern fails as well, and the press is dropped.
        if (HostConsole is { IsLoseControl: false })
            OnClicked();
    }

    public void OnPointerDown(PointerInfo pointer) => OnPressed();

    public void OnPointerEnter(PointerInfo pointer)
    {
        OnSelect();
        HostConsole?.NameTips?.SetContent(NameTipID);
    }

    public void OnPointerExit(PointerInfo? pointer)
    {
        OnUnselect();
        HostConsole?.NameTips?.SetContent(0);
    }
}
