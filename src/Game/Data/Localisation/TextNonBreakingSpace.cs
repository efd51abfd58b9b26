namespace Duskwharf;

/// <summary>Keeps the text on its object from breaking its lines at blanks.</summary>
public sealed class TextNonBreakingSpace : Component
{
    public const string no_breaking_space = "\u00A0";

    private Text mytext = null!;

    protected override void OnStartup()
    {
        mytext = Object.Need<Text>();
        mytext.Rebuilt.Add(Join);
        Join();
    }

    private void Join() => mytext.Content = mytext.Content.Replace(" ", no_breaking_space);
}
