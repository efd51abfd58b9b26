namespace Duskwharf;

/// <summary>On a line below a text: keeps it as long as the words.</summary>
public sealed class UnderlinedWords : Component
{
    public required Text Words;

    protected override void OnFrame()
    {
        if (Words.VisibleCount == 0)
            return;
        var words = Words.CharBox(0);
        for (var letter = 1; letter < Words.VisibleCount; letter++)
            words = words.Union(Words.CharBox(letter));
        Object.Rect.Width = words.Width;
        Object.Position = Words.Object.ToWorld(new Vector3(words.Center.X, words.Min.Y, 0));
    }
}
