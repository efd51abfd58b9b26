namespace Duskwharf;

/// <summary>Fades the menu and its neighbours out as the window that it has opened fades in, so that only the level is seen behind that.</summary>
public sealed class HidesMenu : Component
{
    private CanvasGroup? menu;

    private CanvasGroup Window => field ??= Object.Need<CanvasGroup>();

    protected override void OnActivate() => menu = UIManager.Instance?.Object.Get<CanvasGroup>();

    protected override void OnLateFrame() => menu?.Alpha = 1 - Window.Alpha;

    protected override void OnDeactivate()
    {
        if (Is.Alive(menu))
            menu.Alpha = 1;
    }
}
