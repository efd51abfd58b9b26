namespace Duskwharf;

/// <summary>While its object is shown, it has the keys, and they are those of menus. For views that have no code to take them.</summary>
public class Modal : Component
{
    /// <summary>Nothing lies over it.</summary>
    public bool HasKeys => InputControl.HasKeys(Object);

    /// <summary>What the story brings meanwhile waits until it has gone.</summary>
    protected virtual bool HoldsStory => true;

    protected override void OnActivate() => InputControl.TakeKeys<UIInput>(this, HoldsStory);
}
