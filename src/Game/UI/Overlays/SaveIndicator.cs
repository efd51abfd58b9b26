namespace Duskwharf;

public sealed class SaveIndicator : SceneSingleton<SaveIndicator>
{
    public void ShowSaveIndicator() => Object.Need<Animator>().PlayFromStart("Save_Open");
}
