namespace Duskwharf;

/// <summary>A text that types itself.</summary>
public interface IShowOldUIText
{
    void Show();

    void Hide();

    bool IsTyping { get; }
}

/// <summary>Types letter by letter, with a cursor behind.</summary>
public abstract class TypedText : Component, IShowOldUIText
{
    /// <summary>Pushed when all is typed.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    private const float LetterSeconds = 0.01f, PauseSeconds = 0.03f, SteadySeconds = 1;

    private readonly Slot TypingTask = new();
    private float shownFor;
    private bool hasCursor;

    public bool IsTyping { get; private set; }

    protected Text MyText => field ??= Object.Need<Text>();

    protected abstract IEnumerable<int> Texts { get; }

    private string TypedString { get; set; } = "";

    public void Show()
    {
        Object.Active = true;
        (TypedString, MyText.Content, IsTyping, hasCursor, shownFor) = ("", "", true, true, 0);
        TypingTask.Routine = Run(Typing());
    }

    public void Hide()
    {
        TypingTask.Stop();
        Object.Active = IsTyping = false;
    }

    // The cursor stands still for a second, and from then on it flickers.
    protected override void OnFrame()
    {
        if (!IsTyping)
            return;
        MyText.Content = hasCursor ? TypedString + "_" : TypedString;
        if ((shownFor += Clock.Step) >= SteadySeconds)
            hasCursor = !hasCursor;
    }

    private IEnumerator Typing()
    {
        foreach (var id in Texts)
        {
            TypedString += TypedString == "" ? "" : "\n";
            foreach (var letter in LocalizationManager.Instance.GetCurLocal(id))
            {
                yield return Wait.Seconds(LetterSeconds);
                TypedString += letter;
            }
            yield return Wait.Seconds(PauseSeconds);
        }
        MyText.Content = TypedString;
        IsTyping = false;
        EventIDList.ForEach(NewEventListener.Push);
    }
}

public sealed class OldUIText : TypedText
{
    [RefersTo<LocalizationDefineDefine>] public int LocalizerID;

    protected override IEnumerable<int> Texts => [LocalizerID];
}

/// <summary>Several texts in a box that grows. Once it is higher than its window, the newest lines stay in sight.</summary>
public sealed class OldUITextAutoExpand : TypedText
{
    [RefersTo<LocalizationDefineDefine>] public List<int> LocalizerIDList = [];

    protected override IEnumerable<int> Texts => LocalizerIDList;

    private Rect? Window => field ??= Object.GetAbove<Mask>()?.Object.Rect;

    protected override void OnStartup()
    {
        if (Window is null)
            Log.Error("父物体里面没有Mask组件");
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsTyping || Window is not { } window)
            return;
        var end = Object.Rect.Height > window.Height ? 0 : 1;
        Object.Rect.Pivot = Object.Rect.Pivot with { Y = end };
        Object.LocalPosition = Object.LocalPosition with { Y = window.Height * (end - 0.5f) };
    }
}
