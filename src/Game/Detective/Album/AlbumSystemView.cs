namespace Duskwharf;

public sealed class AlbumSystemView : SceneSingleton<AlbumSystemView>
{
    public void Open() => Unbuilt.Skip("the album");
}
