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
