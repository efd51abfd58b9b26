/*
 * Checks how a Text component breaks its lines, reads its tags, draws what has been typed and fits
 * its size to its box. The constructor makes one text in a 400 by 400 box, and xunit builds a new
 * instance for each case, so a setting made in one case does not reach the next. Layout is read
 * from PreferredHeight and CharBox. Drawing is read from the pixels of a picture, at places worked
 * out from those same boxes.
 */
using SkiaSharp;

namespace Engine2D.Tests;

public sealed class TextTests : EngineTest
{
    private readonly Text text;

    public TextTests() =>
        text = e.Make("""<object><Canvas/><object size="400 400"><Text size="40" lineStep="1"/></object></object>""").GetBelow<Text>()!;

    /// <summary>
    /// A bar in the expected text marks a break. Ten Chinese letters of size 40 fill the 400, so 零
    /// opens the second line. A full stop may not open a line, so in 六点。 the 点 goes down with it.
    /// </summary>
    [Theory]
    [InlineData("The office closes at six.\nBring a pen.", "The office closes at |six.\n|Bring a pen.")]
    [InlineData("The office closes at\u00A0six.", "The office closes |at\u00A0six.")]
    [InlineData("本处六点关门现在六点零四分", "本处六点关门现在六点|零四分")]
    [InlineData("本处六点关门现在六点。好", "本处六点关门现在六|点。好")]
    [InlineData("本处六点关门现在六点整。", "本处六点关门现在六|点整。")]
    [InlineData("방파제 문은 부두 끝에 있어요", "방파제 문은 부두 끝에 |있어요")]
    [InlineData("つり合ったら書きとめること", "つり合ったら|書きとめること")]
    [InlineData("ペルにはなお、お釣りがある", "ペルにはなお、|お釣りがある")]
    [InlineData("Hafenmeistereiöffnungszeiten", "Hafenmeistereiöffnu|ngszeiten")]
    public void LinesBreakWhereTheyMayAndTheHeightIsKnownAtOnce(string content, string lines)
    {
        text.Content = content;
        Assert.Equal(40 * lines.Split('|').Length, text.PreferredHeight);
        // Letters are grouped by the lower edge of their boxes, so a line feed needs a box too, on
        // the line that it ends.
        Assert.Equal(lines, string.Join('|', content.Index().GroupBy(letter => text.CharBox(letter.Index).Min.Y, letter => letter.Item).Select(line => string.Concat(line))));
    }

    /// <summary>
    /// Crossed tags still vanish, which leaves a, b and c. A colour that is not known stays as
    /// text: 14 letters of tag and 5 after it make 19.
    /// </summary>
    [Theory]
    [InlineData("<b>a<i>b</b>c</i>", 3)]
    [InlineData("<color=#7FE3CF>a</color><size=12>b", 2)]
    [InlineData("<url=abc>", 9)]
    [InlineData("<color=sunset>1 < 2", 19)]
    public void KnownTagsVanishAndOthersAreShown(string content, int shown)
    {
        text.Content = content;
        Assert.Equal(shown, text.VisibleCount);
    }

    [Fact]
    public void AnUnclosedColourHoldsToTheEnd()
    {
        (text.Content, text.Size, text.Wrap) = ("I<color=red>I<size=300>I</size>I", 200, false);
        // World heights grow upwards and picture rows downwards, hence 1080 minus Y.
        using var picture = e.Picture();
        var colors = Enumerable.Range(0, 4).Select(i => text.Object.ToWorld(text.CharBox(i).Center)).Select(at => picture.GetPixel((int)at.X, 1080 - (int)at.Y));
        Assert.Equal([SKColors.White, SKColors.Red, SKColors.Red, SKColors.Red], colors);
    }

    [Fact]
    public void WhatIsStillToBeTypedKeepsItsPlaceAndIsNotDrawn()
    {
        (text.Content, text.Size, text.Wrap) = ("III", 200, false);
        // The places are taken while the whole text shows, so letters that moved during typing
        // would miss their pixels.
        var places = Enumerable.Range(0, 3).Select(i => text.Object.ToWorld(text.CharBox(i).Center)).ToList();
        Assert.Equal([SKColors.White, SKColors.Black, SKColors.Black], Drawn(1));
        Assert.Equal([SKColors.White, SKColors.White, SKColors.Black], Drawn(2));
        Assert.Equal([SKColors.White, SKColors.White, SKColors.White], Drawn(null));

        IEnumerable<SKColor> Drawn(int? typed)
        {
            text.Typed = typed;
            using var picture = e.Picture();
            return places.ConvertAll(at => picture.GetPixel((int)at.X, 1080 - (int)at.Y));
        }
    }

    [Fact]
    public void ATextThatIsTooLongIsWrittenSmallerAndAShortOneLargeAgain()
    {
        text.SmallestSize = 20;
        text.Content = string.Concat(Enumerable.Repeat("The tide waits. ", 12));
        Assert.InRange(text.PreferredHeight, 300, 400);
        text.Content = "The tide waits.";
        // Back to one full line of 40: the size is found anew for each content and does not stay
        // shrunk.
        Assert.Equal(40, text.PreferredHeight);

        // Rather than to cut a word.
        text.Content = "Hafenmeistereiöffnungszeiten";
        Assert.InRange(text.PreferredHeight, 20, 39);
    }

    [Theory]
    [InlineData('ß', "sans_western")]
    [InlineData('灯', "sans_simplified")]
    [InlineData('별', "sans_korean")]
    public void WhatAFontLacksComesFromAFallback(char letter, string font) => Assert.Equal(font, Fonts.For(letter, Fonts.Default)?.Name);

    [Fact]
    public void AHandlerMayRewriteTheText()
    {
        // Replacing again changes nothing, so a handler that is called for its own change comes to
        // rest.
        text.Rebuilt.Add(() => text.Content = text.Content.Replace(' ', '_'));
        text.Content = "a b";
        Assert.Equal("a_b", text.Content);
    }
}
