/*
 * Types two localized texts within a routine that its caller waits for. LiterallyPrint starts the
 * sound, runs Print for the title and then the content, and holds both for two seconds in silence;
 * showing and hiding the view is left to the caller.
 */
namespace Duskwharf;

/// <summary>A title and a text, typed out one after the other.</summary>
public sealed class AuxiliaryUnlockGameFinalTipView : Component
{
    public required Text TextTitle, TextContent;

    /// <summary>Seconds in which each is typed.</summary>
    public float PrintTilteTime = 1.5f, PrintContentTime = 3;

    public AudioSource? AudioPrint;

    private const int TitleText = 110220, ContentText = 110221;

    public IEnumerator LiterallyPrint()
    {
        AudioPrint?.Play();
        yield return Print(TextTitle, TitleText, PrintTilteTime);
        yield return Print(TextContent, ContentText, PrintContentTime);
        AudioPrint?.Stop();
        yield return Wait.Seconds(2);
    }

    private static IEnumerator Print(Text label, int textId, float seconds)
    {
        // The text must be set first, because the speed is taken from its length: a count of 30 in
        // 1.5 seconds gives 20.
        label.Content = LocalizationManager.Instance.GetCurLocal(textId);
        return Conversation.Type(label, label.VisibleCount / seconds);
    }
}
