/*
 * Runs a button column by keys. OnCreate announces the view to the manager, gathers the buttons
 * and hides itself; a subclass's Show makes it visible again and, where it has buttons, calls
 * Focus(0). From then on OnFrame turns key presses into looks, clicks and focus moves. Hide ends a
 * showing and lets the manager open the next screen.
 */
namespace Duskwharf.OlderViews;

/// <summary>A full-screen view with a column of buttons, the children of "Background/Buttons". One of them has the focus.</summary>
public abstract class BaseChapterUI : Component
{
    public abstract ChapterUIType Type { get; }

    protected int CurrentButtonIndex { get; private set; }

    protected List<Button> Buttons { get; private set; } = [];

    public abstract void Show(int id);

    /// <param name="isInit">It has only been created.</param>
    public virtual void Hide(bool isInit)
    {
        CurrentButtonIndex = 0;
        // OpenUI ignores requests while this is false, so a view that closes without passing here
        // would block the others.
        ChapterUIManager.Instance?.IsEnableShow = true;
        Object.Active = false;
    }

    protected virtual void RegisteToUIManager() => EventDispatcher.TriggerEvent(GameEvent.ChapterUIManager.OnRegisteChapterUI, Type, this);

    protected override void OnCreate()
    {
        RegisteToUIManager();
        Buttons = [.. (Object.Find("Background/Buttons")?.Children ?? []).Select(static child => child.Need<Button>())];
        Hide(true);
    }

    protected override void OnFrame()
    {
        if (!InputControl.HasKeys(Object))
            return;
        if (Buttons.ElementAtOrDefault(CurrentButtonIndex) is { } button)
        {
            if (InputControl.GetChapterUIEnterKeyDown())
                Look(button, SelectableState.Pressed);
            if (InputControl.GetChapterUIEnterKeyUp())
            {
                // The look is reset before the click, since a handler may hide the view.
                Look(button, SelectableState.Hovered);
                button.Click();
            }
        }
        if (InputControl.GetChapterUIQuitKeyDown())
        {
            if (Type == ChapterUIType.Quit)
                Hide(false);
            // A step read in the same frame as the quit key is dropped.
            return;
        }
        var step = InputControl.ReadStepInChapterUI();
        if (step.Y != 0 && Buttons.Count >= 2)
            Focus(CurrentButtonIndex - Math.Sign(step.Y));
    }

    /// <summary>
    /// Needs at least one button. Up gives a positive step and so a lower index: from 0 of three
    /// buttons, -1 wraps to 2.
    /// </summary>
    protected void Focus(int index)
    {
        Look(Buttons[CurrentButtonIndex], SelectableState.Disabled);
        Look(Buttons[CurrentButtonIndex = Buttons.Wrap(index)], SelectableState.Hovered);
    }

    // The sprite of the disabled state is the look without the focus.
    private static void Look(Button button, SelectableState state) => button.Object.Need<Image>().OverrideSprite = button.Sprites.For(state);
}
