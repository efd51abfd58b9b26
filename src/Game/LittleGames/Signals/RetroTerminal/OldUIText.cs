/*
 * Types localized text letter by letter, with an underline as its cursor. Show fills in the text
 * and starts the Typing routine, which advances MyText.Typed; OnFrame reads that position to place
 * the cursor. Subclasses supply the text ids, and the one for several lines also scrolls.
 */
namespace Duskwharf;

/// <summary>A text that types itself.</summary>
public interface IShowOldUIText
{
    void Show();

    void Hide();

    /// <summary>At once, to its end.</summary>
    void ShowAll();

    bool IsTyping { get; }
}

/// <summary>Types letter by letter, with a cursor behind.</summary>
public abstract class TypedText : Component, IShowOldUIText
{
    /// <summary>Pushed when all is typed.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    private const float LetterSeconds = 0.01f, SteadySeconds = 1;

    private readonly Slot TypingTask = new();
    private float shownFor;
    private bool hasCursor, isHurried;

    public bool IsTyping { get; private set; }

    protected Text MyText => field ??= Object.Need<Text>();

    protected abstract IEnumerable<int> Texts { get; }

    public void Show()
    {
        Object.Active = true;
        (MyText.Content, IsTyping, hasCursor, isHurried, shownFor) = (string.Join('\n', Texts.Select(LocalizationManager.Instance.GetCurLocal)), true, true, false, 0);
        TypingTask.Routine = RunNow(Typing());
    }

    public void Hide()
    {
        // Stopping here skips the end of Typing, so a text hidden halfway does not push its
        // events.
        TypingTask.Stop();
        Object.Active = IsTyping = false;
    }

    /// <summary>
    /// Only a flag, which Typing reads at its next step. Show clears it, so a call before Show is
    /// lost.
    /// </summary>
    public void ShowAll() => isHurried = true;

    // The cursor stands still for a second, and from then on it flickers.
    protected override void OnFrame()
    {
        if (!IsTyping || MyText.Typed is not { } typed)
            return;
        MyText.Underlined = hasCursor ? typed..(typed + 1) : default;
        if ((shownFor += Clock.Step) >= SteadySeconds)
            hasCursor = !hasCursor;
    }

    private IEnumerator Typing()
    {
        // With 10 visible letters, a hurry at letter 3 jumps to 9, then to 10, which ends the
        // loop. The letter + 1 keeps it moving once at the last letter. An empty text finishes at
        // once and still pushes its events.
        for (var letter = 0; letter < MyText.VisibleCount; letter = Math.Max(letter + 1, isHurried ? MyText.VisibleCount - 1 : 0))
        {
            MyText.Typed = letter;
            yield return Wait.Seconds(LetterSeconds);
        }
        (MyText.Typed, MyText.Underlined, IsTyping) = (null, default, false);
        EventIDList.ForEach(NewEventListener.Push);
    }
}

public sealed class OldUIText : TypedText
{
    [RefersTo<LocalizationDefineDefine>] public int LocalizerID;

    protected override IEnumerable<int> Texts => [LocalizerID];
}

/// <summary>Several texts below each other. Once they are higher than their window, the newest line stays in sight.</summary>
public sealed class OldUITextAutoExpand : TypedText
{
    [RefersTo<LocalizationDefineDefine>] public List<int> LocalizerIDList = [];

    protected override IEnumerable<int> Texts => LocalizerIDList;

    private Rect? Window => field ??= Object.GetAbove<Mask>()?.Object.Rect;

    protected override void OnStartup()
    {
        // Without a Mask the text still types, but it is never moved.
        if (Window is null)
            Log.Error("父物体里面没有Mask组件");
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsTyping || MyText.Typed is not { } typed || Window is not { } window)
            return;
        // Height from the top of the text to the bottom of the letter being typed. In a window 200
        // high, 120 leaves Y at 100, and 260 raises it by the 60 that overflow, to 160.
        var above = Object.Rect.Box.Max.Y - MyText.CharBox(typed).Min.Y;
        Object.LocalPosition = Object.LocalPosition with { Y = window.Height / 2 + Math.Max(0, above - window.Height) };
    }
}
