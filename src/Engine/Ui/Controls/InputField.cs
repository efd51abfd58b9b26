/*
 * Edits a line of text at a caret and shows the part of it that fits into the label. Being
 * selected, pressed or submitted leads to Focus; End gives the focus up again and raises Ended. In
 * between, ReadKeys turns the keys of a frame into calls of Replace and MoveCaret. A changed text
 * passes through the Text setter, whether typed or set by code, which calls ShowText to choose the
 * visible part and then raises Changed. ShowText ends in ShowCaret, which also runs alone for
 * blinking.
 */
namespace Engine2D;

/// <summary>One line of text that the player types. It takes the keys while it has the focus.</summary>
public class InputField : Selectable, ISubmit
{
    private const double BlinkSeconds = 0.53;

    // Both count UTF-16 units of the text.
    private int caret;
    /// <summary>
    /// Where the visible part of the text begins; above 0 once the text is too wide for the label
    /// and has scrolled.
    /// </summary>
    private int firstShown;
    private int focusedInFrame;
    private string composed = "";
    /// <summary>
    /// Real time of the last edit or caret move. Blinking counts from here, so the caret is lit
    /// right after either.
    /// </summary>
    private double lastEdit;

    /// <summary>Raised on a real change, even on one made by code.</summary>
    public Signal<string> Changed { get; } = new();

    /// <summary>Raised when Return is pressed, or the focus is lost.</summary>
    public Signal<string> Ended { get; } = new();

    /// <summary>With 0 there is none.</summary>
    public int CharacterLimit { get; set; }

    public string Text
    {
        get;
        set
        {
            value = Shorten(value ?? "", CharacterLimit > 0 ? CharacterLimit : int.MaxValue);
            if (field == value)
                return;
            field = value;
            // A shorter text may end before the caret, and ShowText slices the text at the caret.
            caret = Math.Min(caret, value.Length);
            ShowText();
            Changed.Raise(value);
        }
    } = "";

    public Text? Label { get; set; }

    /// <summary>Active while there is no text.</summary>
    public SceneObject? Placeholder { get; set; }

    public bool IsFocused { get; private set; }

    /// <summary>The key that causes this call is not typed: the field reads from the next frame on.</summary>
    public void Focus()
    {
        if (!CanInteract)
            return;
        Select();
        // Select can lead back here through OnSelected, and then the inner call has already done
        // the rest. The selection may also have ended up elsewhere.
        if (IsFocused || Selection.Current != Object)
            return;
        (IsFocused, focusedInFrame) = (true, Clock.FrameCount);
        World.Current.Host.TakesText = true;
        CaretToEnd();
    }

    public void CaretToEnd() => MoveCaret(Text.Length);

    public override void OnSelected()
    {
        base.OnSelected();
        Focus();
    }

    public override void OnDeselected()
    {
        base.OnDeselected();
        End();
    }

    public override void OnPointerDown(PointerInfo pointer)
    {
        base.OnPointerDown(pointer);
        Focus();
    }

    public override void OnMove(MoveDirection direction)
    {
        if (!IsFocused)
            base.OnMove(direction);
    }

    public virtual void OnSubmit() => Focus();

    internal void ReadKeys()
    {
        if (!IsFocused || focusedInFrame == Clock.FrameCount)
            return;
        // Taken before the update below, so that the frame in which composing ends still counts as
        // composing, and the key that settles the word does not also edit the text.
        var wasComposing = composed != "";
        if (composed != Devices.Current.Composed)
        {
            (composed, lastEdit) = (Devices.Current.Composed, Clock.RealNow);
            ShowText();
        }
        var pastes = (Keys.Held("left ctrl") || Keys.Held("right ctrl") || Keys.Held("left command")) && Keys.Struck(KeySigns.KeyFor("V"));
        // Control characters are dropped, among them the line breaks of a pasted text.
        if ((pastes ? App.Clipboard : Keys.Typed) is not "" and var typed)
            Replace(caret, caret, string.Concat(typed.Where(letter => !char.IsControl(letter))));

        // Until the word is settled, the keys work on it and not on the text.
        if (wasComposing || composed != "")
        {
            ShowCaret();
            return;
        }
        if (Keys.Struck("backspace"))
            Replace(Before(caret), caret, "");
        if (Keys.Struck("delete"))
            Replace(caret, After(caret), "");
        if (Keys.Struck("left") || Keys.Struck("home"))
            MoveCaret(Keys.Struck("home") ? 0 : Before(caret));
        if (Keys.Struck("right") || Keys.Struck("end"))
            MoveCaret(Keys.Struck("end") ? Text.Length : After(caret));
        if (Keys.Down("return") || Keys.Down("enter") || Keys.Down("escape"))
            End();
        ShowCaret();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        ShowText();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        End();
    }

    /// <summary>
    /// Never cuts a surrogate pair in half: with a limit of 3 and a pair in units 2 and 3, only the
    /// first two units stay.
    /// </summary>
    private static string Shorten(string text, int most) =>
        text.Length <= most ? text : text[..(most > 0 && char.IsHighSurrogate(text[most - 1]) ? most - 1 : most)];

    /// <summary>
    /// Steps over a whole surrogate pair, as After does, and stops at the start of the text.
    /// </summary>
    private int Before(int index) => Math.Max(0, index - (index > 1 && char.IsLowSurrogate(Text[index - 1]) ? 2 : 1));

    private int After(int index) => Math.Min(Text.Length, index + (index < Text.Length && char.IsHighSurrogate(Text[index]) ? 2 : 1));

    private void Replace(int from, int to, string typed)
    {
        // Only what is typed gets shortened, not the text behind the caret: with a limit of 5 and
        // 4 units present, an insertion keeps one unit.
        typed = Shorten(typed, CharacterLimit > 0 ? Math.Max(0, CharacterLimit - Text.Length + to - from) : int.MaxValue);
        (caret, lastEdit) = (from + typed.Length, Clock.RealNow);
        // The caret is already at its new place, because this setter shows the text around it.
        Text = Text[..from] + typed + Text[to..];
    }

    private void MoveCaret(int index)
    {
        (caret, lastEdit) = (index, Clock.RealNow);
        ShowText();
    }

    private void End()
    {
        // Losing the selection and being deactivated can both lead here; this lets Ended be raised
        // only once for each focus.
        if (!IsFocused)
            return;
        IsFocused = World.Current.Host.TakesText = false;
        composed = Devices.Current.Composed = "";
        ShowText();
        Ended.Raise(Text);
    }

    // Shows as much around the caret as fits into the label.
    private void ShowText()
    {
        if (!WasCreated)
            return;
        Placeholder?.Active = Text == "" && composed == "";
        if (Label is not { } label)
            return;
        (label.Tags, label.Wrap) = (false, false);
        // Text that fits is shown from its start. Otherwise the start moves back only if the caret
        // would lie at or before it, then forward until the caret fits.
        firstShown = Fits(0, Text.Length) ? 0 : Math.Min(firstShown, Before(caret));
        while (firstShown < caret && !Fits(firstShown, caret))
            firstShown = After(firstShown);
        // The room left over is filled with what follows the caret.
        var end = caret;
        while (end < Text.Length && Fits(firstShown, After(end)))
            end = After(end);
        label.Content = Part(firstShown, end);
        ShowCaret();

        // What is being composed stands at the caret.
        string Part(int from, int to) => composed != "" && from <= caret && caret <= to ? Text[from..caret] + composed + Text[caret..to] : Text[from..to];

        // A label with no width counts as wide enough; otherwise nothing would fit and the text
        // would be scrolled away.
        bool Fits(int from, int to) => label.WidthOf(Part(from, to)) <= label.Object.Rect.Width || label.Object.Rect.Width <= 0;
    }

    private void ShowCaret()
    {
        // Lit in even spans of 0.53 s: after 0.3 s the quotient is 0 and the caret shows, after
        // 0.6 s it is 1 and the caret is hidden.
        var isLit = IsFocused && (int)((Clock.RealNow - lastEdit) / BlinkSeconds) % 2 == 0;
        // The label gets its places in whole characters, so a surrogate pair counts as one here.
        // Without a label firstShown is not kept up to date and may lie behind the caret, hence
        // the minimum.
        var letters = CountOf(Text.AsSpan(Math.Min(firstShown, caret)..caret));
        var end = letters + CountOf(composed);
        if (Label is null)
            return;
        (Label.Caret, Label.Underlined) = (isLit ? end : null, letters..end);
        if (IsFocused)
            World.Current.Host.PlaceTyping(Label.CaretBox(end));

        static int CountOf(ReadOnlySpan<char> text)
        {
            var count = 0;
            foreach (var _ in text.EnumerateRunes())
                count++;
            return count;
        }
    }
}
