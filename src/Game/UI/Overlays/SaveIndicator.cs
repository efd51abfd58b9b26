namespace Duskwharf;

public sealed class SaveIndicator : SceneSingleton<SaveIndicator>
{
    /// <summary>Beside the buttons for a finger, whose corner this is too.</summary>
    private static readonly Vector2 stepAside = new(-176, 0);

    private Vector2? corner;

    public void ShowSaveIndicator()
    {
        corner ??= Object.Rect.AnchoredPosition;
        Object.Rect.AnchoredPosition = corner.Value + (VituralInputManager.UsesButtons ? stepAside : Vector2.Zero);
        Object.Need<Animator>().PlayFromStart("Save_Open");
    }

    /// <summary>Before its sound, which says that all is well.</summary>
    public void PutOut() => Object.Need<Animator>().Play("Out");
}
