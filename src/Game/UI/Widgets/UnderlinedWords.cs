namespace Duskwharf;

/// <summary>On a line below a text: keeps it as long as the words.</summary>
public sealed class UnderlinedWords : Component
{
    public required Text Words;

    protected override void OnFrame()
    {
        var letters = Enumerable.Range(0, Words.VisibleCount).Select(Words.CharBox).ToList();
        if (letters is [])
            return;
        var (left, right) = (letters.Min(static letter => letter.Min.X), letters.Max(static letter => letter.Max.X));
        Object.Rect.Width = right - left;
        Object.Position = Words.Object.ToWorld(new Vector3((left + right) / 2, letters[^1].Min.Y, 0));
    }
}
