namespace Engine2D;

/// <summary>A text in its object's rectangle. Its measures are right in the same call that changes it.</summary>
public class Text : Graphic, IHasPreferredSize
{
    private readonly TextLayout layout = new();
    private bool isRead;
    private float smallerBy;
    private Vector2 fittedInto;

    public Text() => PointerTarget = false;

    /// <summary>Raised after the content, the font or the size has changed. A handler may set the content again.</summary>
    public Signal Rebuilt { get; } = new();

    public string Content
    {
        get;
        set
        {
            Typed = null;
            Change(ref field, value ?? "");
        }
    } = "";

    /// <summary>How many characters of a text that is being typed are drawn. The others keep their places, so no word moves. A new content is drawn whole.</summary>
    [NotData]
    public int? Typed { get; set; }

    /// <summary>With none, <see cref="Fonts.Default"/>.</summary>
    public Font? Font
    {
        get;
        set => Change(ref field, value);
    }

    public float Size
    {
        get;
        set => Change(ref field, value);
    } = 26;

    /// <summary>A text that is too long for its rectangle is written smaller, but not below this size. 0 leaves it as it is.</summary>
    public float SmallestSize { get; set; }

    public bool Bold
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Follows the tags b, i, color and size. Any other is shown as it is written.</summary>
    public bool Tags
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>Shown for every colour that a tag asks for, where those were chosen for another ground.</summary>
    public Color? TagColor { get; set; }

    /// <summary>Canvas units added after each character.</summary>
    public float LetterSpacing
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>From one line to the next, in parts of the size.</summary>
    public float LineStep
    {
        get;
        set => Change(ref field, value);
    } = 1.45f;

    /// <summary>Breaks lines at the width of the rectangle, if that has one.</summary>
    public bool Wrap
    {
        get;
        set => Change(ref field, value);
    } = true;

    public Alignment Alignment { get; set; }

    /// <summary>The width at which no line would be wrapped.</summary>
    public float PreferredWidth => Read().UnwrappedWidth;

    /// <summary>The height at the present width.</summary>
    public float PreferredHeight => Arranged().Height;

    /// <summary>The number of characters that are shown: tags do not count.</summary>
    public int VisibleCount => Read().Count;

    /// <summary>Before which character an input field's caret is drawn.</summary>
    internal int? Caret { get; set; }

    /// <summary>The characters that an input method is still putting together, or the place of a cursor.</summary>
    [NotData]
    public Range Underlined { get; set; }

    /// <summary>The box of a shown character, in the object's own coordinates.</summary>
    public Bounds CharBox(int index) =>
        Arranged().BoxOf(index).Transformed(Matrix3x2.CreateScale(1, -1) * Matrix3x2.CreateTranslation(Origin()));

    /// <summary>How many shown characters stand before a place in <see cref="Content"/>.</summary>
    public int ShownBefore(int index)
    {
        Load(Content.AsSpan(0, index));
        isRead = false;
        return layout.Count;
    }

    internal override void Draw(Painter painter, float alpha)
    {
        var color = ShownColor(alpha);
        if (Content != "" && color.A > 0)
            Arranged().Draw(painter, Matrix3x2.CreateTranslation(Origin()) * Object.LocalToWorld, color, MaterialIfAny?.Blend ?? Blend.Normal, TagColor, Typed ?? int.MaxValue);
        if (Caret is { } caret)
            painter.DrawBox(CaretAt(caret), Object.LocalToWorld, color);
        for (var i = Underlined.Start.Value; i < Underlined.End.Value; i++)
            painter.DrawBox(CharBox(i).Part(new Bounds(0, 0, 1, 0.06f)), Object.LocalToWorld, color);
    }

    /// <summary>In the world.</summary>
    internal Bounds CaretBox(int index) => CaretAt(index).Transformed(Object.LocalToWorld);

    private Bounds CaretAt(int index) => Bounds.Around(PlaceBefore(index), new Vector2(2, Size * 1.1f));

    /// <summary>The middle of the gap before a character, or after the last one.</summary>
    private Vector2 PlaceBefore(int index) =>
        VisibleCount == 0 ? Alignment.Place(new Vector2(0, Size * LineStep), Object.Rect.Box).Center
        : index < VisibleCount ? CharBox(index).At(new(0, 0.5f))
        : CharBox(VisibleCount - 1).At(new(1, 0.5f));

    /// <summary>How wide another content would be.</summary>
    internal float WidthOf(ReadOnlySpan<char> content)
    {
        Load(content);
        isRead = false;
        return layout.UnwrappedWidth;
    }

    protected override void OnTeardown() => layout.DropRuns();

    private Vector2 Origin() => Alignment.Place(new Vector2(layout.Width, layout.Height), Object.Rect.Box).At(Vector2.UnitY);

    private TextLayout Read()
    {
        if (!isRead)
            Load(Content);
        isRead = true;
        return layout;
    }

    private void Load(ReadOnlySpan<char> content) =>
        layout.Set(content, new TextStyle(Font ?? Fonts.Default, Size - smallerBy, Bold), Tags, LetterSpacing);

    private TextLayout Arranged()
    {
        var room = Object.Rect.Box.Size;
        if (smallerBy > 0 && fittedInto != room)
            (smallerBy, isRead) = (0, false);
        Arrange(room.X);
        for (fittedInto = room; SmallestSize > 0 && Size - smallerBy > SmallestSize && (layout.CutsWord || layout.Width > room.X || layout.Height > room.Y); Arrange(room.X))
            (smallerBy, isRead) = (smallerBy + 1, false);
        return layout;
    }

    private void Arrange(float width) => Read().Arrange(Wrap && width > 0 ? width : float.PositiveInfinity, LineStep, Alignment.Fractions().X);

    private void Change<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return;
        (stored, smallerBy, isRead) = (value, 0, false);
        Object?.Get<SizeFitter>()?.Invalidate();
        Rebuilt.Raise();
    }
}
