/*
 * Turns pointer input, or direct calls to its public methods, into click, hold and selection
 * events, and shows focus and selection. A hold lives in PressTask from ButtonDown to ButtonUp,
 * and the setters of the two flags redraw through Refresh.
 */
namespace Duskwharf;

/// <summary>A button that can also be held. Its child "Eff" shows that it has the focus, and "Choose", if there is one, that it is selected.</summary>
[Needs("Eff")]
public sealed class DrawingButton : Component, IPointerClick, IPointerDown, IPointerUp, IPointerEnter
{
    private const float SelectedAlpha = 0.5f;

    /// <summary>
    /// Doubles as the record of whether the button is down.
    /// </summary>
    private readonly Slot PressTask = new();

    public event Action? onClick, onButtonDown, onButtonUp, onPress, onSelected;

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    [NotData]
    public bool IsFocus
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    private CanvasGroup EffCanvasGroup => field ??= Object.Need<CanvasGroup>("Eff");

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            ButtonDown();
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            ButtonUp();
    }

    public void OnPointerEnter(PointerInfo pointer) => Select();

    public void Click() => onClick?.Invoke();

    public void Press() => onPress?.Invoke();

    public void Select() => onSelected?.Invoke();

    public void ButtonDown()
    {
        // Keeps one hold at a time, so onButtonDown is raised once until the button is released.
        if (PressTask.Running)
            return;
        PressTask.Routine = Routines.Run(Hold(), this);
        onButtonDown?.Invoke();

        IEnumerator Hold()
        {
            // Repeats onPress until ButtonUp stops the routine.
            while (true)
            {
                Press();
                yield return null;
            }
        }
    }

    public void ButtonUp()
    {
        // Only a press that began here can end here, so a stray release is silent.
        if (!PressTask.Running)
            return;
        PressTask.Stop();
        onButtonUp?.Invoke();
    }

    private void Refresh()
    {
        // A focused button doesn't show its selection: "Choose" is hidden then, or "Eff" has full
        // alpha instead of half.
        if (Object.Find("Choose") is { } choose)
            (EffCanvasGroup.Object.Active, choose.Active) = (IsFocus, IsSelected && !IsFocus);
        else
            EffCanvasGroup.Alpha = IsFocus ? 1 : IsSelected ? SelectedAlpha : 0;
    }
}
