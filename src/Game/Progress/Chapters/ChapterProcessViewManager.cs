namespace Duskwharf.ChapterProcessUI;

public enum ViewType
{
    Prologue,
    LevelPrologue,
    Failure,
    End,
    Quit,
}

/// <summary>Holds the full-screen views that frame a chapter, and keeps at most one of them visible.</summary>
public sealed class ChapterProcessViewManager : SceneSingleton<ChapterProcessViewManager>
{
    /// <summary>Each of its children is one view.</summary>
    public required SceneObject ViewGroup;

    /// <summary>Covers the screen from the end of a chapter's prologue until its level is there.</summary>
    public required SceneObject ChangeLevelMask;

    public AudioSource? AudioChoose;
    public AudioSource? AudioPressed;

    private Dictionary<ViewType, ChapterProcessCtrlView> _ViewDictionary = [];
    private ChapterProcessCtrlView? _CurrentVisiableView;

    /// <summary>Ignored while a chapter's prologue is visible, and while the last save is loaded after a failure.</summary>
    /// <param name="configDataID">A chapter, level or text id, as the view needs it.</param>
    public void OpenViewByType(ViewType viewType, int configDataID)
    {
        if (_CurrentVisiableView is PrologueView or FailureView { IsReloading: true })
            return;
        _CurrentVisiableView?.Hide();
        _CurrentVisiableView = _ViewDictionary[viewType];
        _CurrentVisiableView.Show(configDataID);
    }

    /// <param name="changeLevel">Called when the card has been read, or at once for a level that was entered before.</param>
    public void OpenLevelPrologueView(int levelID, Action changeLevel)
    {
        _CurrentVisiableView = _ViewDictionary[ViewType.LevelPrologue];
        ((LevelPrologueView)_CurrentVisiableView).OpenView(levelID, changeLevel);
    }

    public void OnViewClosed() => _CurrentVisiableView = null;

    internal void OnViewClosed(ChapterProcessCtrlView view)
    {
        if (_CurrentVisiableView == view)
            OnViewClosed();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UIAdapter.DoAdapt(Object, needScaleWidth: false);
        _ViewDictionary = ViewGroup.Children.Select(child => child.Need<ChapterProcessCtrlView>()).ToDictionary(view => view.ViewType);
    }
}
