namespace Duskwharf;

public enum UIType
{
    UI_DIALOG = 4,
    UI_USEROPERVIEW = 11,
}

public static class UserOperView
{
    public enum OperCode
    {
        INQUIRYVIEW = 1,
        ClearSideMission = 3,
    }
}

/// <summary>It has no views yet. Events that a view would push as it closes are pushed at once, so that the story goes on.</summary>
public sealed class UIManager : PlainSingleton<UIManager>
{
    public void OpenUI(UIType type, object? data, bool keepCurrent, bool hideCurrent, params object[] parameters) => UpdateUIByType(type, data, parameters);

    public void UpdateUIByType(UIType type, object? data, params object[] parameters)
    {
        Unbuilt.Skip($"{type}", data ?? parameters.ElementAtOrDefault(1) as int?);
        if (parameters is [UserOperView.OperCode, _, List<int> afterwards])
            afterwards.ForEach(NewEventListener.Push);
    }
}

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
