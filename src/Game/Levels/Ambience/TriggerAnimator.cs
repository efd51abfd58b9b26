namespace Duskwharf;

/// <summary>Opens something for whoever comes near, and closes it behind the first who leaves.</summary>
public sealed class TriggerAnimator : Component
{
    protected override void OnAreaEnter(Contact contact) => Open(contact, true);

    protected override void OnAreaExit(Contact contact) => Open(contact, false);

    private void Open(Contact contact, bool open)
    {
        if (contact.Layer != Def.Layer.PlayerTrigger && contact.Layer != Def.Layer.NPC)
            return;
        var animator = Object.Need<Animator>();
        animator.SetBool("CanOpen", open);
        animator.SetBool("CanClose", !open);
    }
}

/// <summary>Lets an animation show and hide the film bars.</summary>
public sealed class FilmMaskSwitch : Component
{
    private int shown;

    public void ShowFilmMask() => Ask(1);

    public void HideFilmMask() => Ask(-1);

    // An animation that is cut off never comes to its end, and the bars would stay.
    protected override void OnDeactivate()
    {
        while (shown > 0)
            HideFilmMask();
    }

    private void Ask(int change)
    {
        shown += change;
        ScreenMaskManager.Instance?.ShowFilmCount += change;
    }
}
