namespace Duskwharf.OlderViews;

public enum ChapterUIType
{
    Prologue,
    Failure,
    End,
    Quit,
}

/// <summary>Holds the older chapter screens, which announce themselves, and shows one at a time.</summary>
[Needs("UI")]
public sealed class ChapterUIManager : Component
{
    private static readonly Latest<ChapterUIManager> _Instance = new();

    private readonly Dictionary<ChapterUIType, BaseChapterUI> _ChapterUIs = [];
    private Action? stopListening;

    public static ChapterUIManager? Instance => _Instance.Value;

    /// <summary>No screen is shown.</summary>
    [NotData]
    public bool IsEnableShow { get; set; } = true;

    /// <summary>Ignored while another is shown.</summary>
    /// <param name="id">A chapter or text, as the screen needs it.</param>
    public void OpenUI(ChapterUIType type, int id)
    {
        if (!_ChapterUIs.TryGetValue(type, out var view))
        {
            Debugger.LogError($"ChapterUIManager ==> the type {type} of UI is not found!");
            return;
        }
        if (!IsEnableShow)
            return;
        view.Show(id);
        IsEnableShow = false;
        if (type != ChapterUIType.Prologue)
            InputControl.TakeKeys<UIInput>(view);
    }

    public void SelectDefaultButton(Button button)
    {
        Selection.Current = null;
        button.Select();
    }

    /// <summary>Replaces another one of its type.</summary>
    public void RegisteChapterUI(ChapterUIType type, BaseChapterUI ui) => _ChapterUIs[type] = ui;

    // The screens below announce themselves as they are created, so this cannot wait for the activation.
    protected override void OnCreate()
    {
        _Instance.Value = this;
        stopListening = EventDispatcher.Lend(GameEvent.ChapterUIManager.OnRegisteChapterUI, RegisteChapterUI);
        Object.Need("UI").Active = true;
    }

    protected override void OnStartup() => UIAdapter.DoAdapt(Object, needScaleWidth: false);

    protected override void OnTeardown() => stopListening?.Invoke();
}
