namespace Duskwharf;

public static class GameVideoPlayer4MobileDevice
{
    public static void PlayVideo(string fileName, Action onEnded)
    {
        Unbuilt.Skip("film", fileName);
        onEnded();
    }
}

public static class ProductionStaffViewAuto
{
    /// <summary>Until there are credits, the chapter's closing words end the game.</summary>
    public static void Show() => ChapterProcessUI.ChapterProcessViewManager.Instance?.OpenViewByType(ChapterProcessUI.ViewType.End, 0);
}
