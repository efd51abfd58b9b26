namespace Duskwharf;

public sealed class SaveIndicator : SceneSingleton<SaveIndicator>
{
    public void ShowSaveIndicator() => Object.Need<Animator>().PlayFromStart("Save_Open");

    /// <summary>Before its sound, which says that all is well.</summary>
    public void PutOut() => Object.Need<Animator>().Play("Out");
}
