using Duskwharf.ExtensionX;

namespace Duskwharf;

/// <summary>A view that a menu opens, and that says when it has closed.</summary>
public interface ISubView
{
    event Action? onClose;

    void Show();
}

/// <summary>A view that opens and closes through the states "Open" and "Close" of its animator. "Open" must lead on by itself.</summary>
public abstract class AnimatedView : BaseBehaviour, ISubView
{
    private readonly Slot ShowTask = new(), HideTask = new();

    public event Action? onClose;

    /// <summary>True while it opens or closes.</summary>
    public bool Lock { get; private set; }

    private Animator MyAnimator => field ??= Object.Need<Animator>();

    public void Show()
    {
        if (Object.Active || ShowTask.Running)
            return;
        Lock = Object.Active = true;
        InputControl.TakeKeys<UIInput>(this);
        ShowTask.Routine = Routines.Run(Opening(), this);
    }

    public void Hide()
    {
        if (!Object.Active || HideTask.Running)
            return;
        Lock = true;
        HideTask.Routine = Routines.Run(Closing(), this);
    }

    protected virtual void OnOpening() { }

    protected virtual void OnOpened() { }

    /// <summary>After <see cref="onClose"/> has been raised.</summary>
    protected virtual void OnClosed() { }

    private IEnumerator Opening()
    {
        OnOpening();
        while (MyAnimator.IsIn("Open"))
            yield return null;
        Lock = HideTask.Running;
        OnOpened();
    }

    private IEnumerator Closing()
    {
        yield return AnimatorUtil.WaitForAnimPlayOver(MyAnimator, "Close");
        Object.Active = false;
        onClose?.Invoke();
        OnClosed();
    }
}
