/*
 * Common ground of the chapter views: it collects the buttons at creation and, while it has the
 * keys, turns them into presses, releases and focus moves. Show sets the focus and the data before
 * the view becomes active and takes the keys; Hide deactivates it and then tells the manager. A
 * focus move goes through a button's Select, and OnFocusChanged deselects the button before.
 */
namespace Duskwharf.ChapterProcessUI;

/// <summary>Told by its buttons which of them has taken the focus.</summary>
public interface IButtonGroup
{
    void OnFocusChanged(CustomButton button);
}

/// <summary>A full-screen view with a column of buttons, the active children of "Background/Buttons".</summary>
public abstract class ChapterProcessCtrlView : GameComponent, IButtonGroup
{
    private CustomButton? _CurrentFocusButton;

    public abstract ViewType ViewType { get; }

    protected List<CustomButton> _ButtonList { get; } = [];

    public virtual void OnFocusChanged(CustomButton button)
    {
        if (_CurrentFocusButton != button)
            _CurrentFocusButton?.Deselect();
        _CurrentFocusButton = button;
    }

    public virtual void Show(int configDataID)
    {
        ResetFocus();
        SetConfigData(configDataID);
        SetActive(true);
    }

    public virtual void Hide()
    {
        SetActive(false);
        // The manager forgets its current view only if it is still this one, so a late Hide does
        // not clear a successor.
        ChapterProcessViewManager.Instance?.OnViewClosed(this);
    }

    protected abstract void SetConfigData(int configDataID);

    protected virtual void SetButtonOnclickAction() { }

    protected virtual void LoadButtons()
    {
        foreach (var child in Object.Find("Background/Buttons")?.Children.Where(child => child.Active) ?? [])
        {
            _ButtonList.Add(child.Need<CustomButton>());
            _ButtonList[^1].ButtonGroup = this;
        }
        SetButtonOnclickAction();
    }

    protected virtual void ResetFocus() => _ButtonList.FirstOrDefault()?.Select();

    protected virtual void SetActive(bool active)
    {
        Object.Active = active;
        if (active)
            InputControl.TakeKeys<UIInput>(this);
    }

    protected virtual bool IsQuitPressed() => InputControl.GetChapterUIQuitKeyDown();

    protected override void OnCreate()
    {
        LoadButtons();
        Object.Active = false;
    }

    protected override void OnFrame()
    {
        if (!InputControl.HasKeys(Object))
            return;
        if (InputControl.GetChapterUIEnterKeyDown() || Keys.Down("return"))
            _CurrentFocusButton?.Press();
        if (InputControl.GetChapterUIEnterKeyUp() || Keys.Up("return"))
            _CurrentFocusButton?.Release();
        // In a frame with the quit key the focus stays put, even in views that do not close on it.
        if (!IsQuitPressed())
            MoveFocus(InputControl.ReadStepInUI());
        else if (ViewType == ViewType.Quit)
            Hide();
    }

    private void MoveFocus(Vector2 step)
    {
        // Adding Count wraps the index: of three buttons, a positive Y on the first gives (0 - 1 +
        // 3) % 3 = 2, the last. An empty list must not get here, as it would divide by zero.
        if (step != Vector2.Zero && _ButtonList.Count >= 2)
            _ButtonList[(_ButtonList.IndexOf(_CurrentFocusButton!) - Math.Sign(step.Y) + _ButtonList.Count) % _ButtonList.Count].Select();
    }
}
