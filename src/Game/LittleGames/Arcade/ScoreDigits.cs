namespace Duskwharf;

/// <summary>Shows the number of a text in the fat digits of the cabinet. It has one child with an image for each place.</summary>
public sealed class ScoreDigits : Component
{
    public required Text Source;

    /// <summary>From 0 to 9.</summary>
    public List<Sprite> Digits = [];

    private string shown = "";
    private Image[]? places;

    protected override void OnLateFrame()
    {
        if (Source.Content == shown)
            return;
        shown = Source.Content;
        places ??= [.. Object.Children.Select(place => place.Need<Image>())];
        for (var i = 0; i < places.Length; i++)
        {
            var at = shown.Length - places.Length + i;
            places[i].Sprite = Digits[at >= 0 && char.IsAsciiDigit(shown[at]) ? shown[at] - '0' : 0];
        }
    }
}
