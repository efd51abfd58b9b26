namespace Duskwharf;

public sealed class FileSystemView : SceneSingleton<FileSystemView>
{
    public bool IsHaveNewFiles => false;

    public void Open() => Unbuilt.Skip("the files");
}
