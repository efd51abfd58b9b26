/*
 * Builds small scenes from markup in a bare session and checks five widgets: the button group,
 * text with links, text cut to its box, the picture of a key, and the dropdown. Each test makes
 * its own objects, changes them through the mouse, the keys or their properties, and compares the
 * outcome. Where a widget does its work over frames, the session is run or stepped between change
 * and check.
 */
namespace Duskwharf.Tests.UI;

public sealed class WidgetTests : IDisposable
{
    private readonly HeadlessSession e = Playing.Bare();

    public void Dispose() => e.Dispose();

    [Fact]
    public void AGroupKeepsAControlSelectedWhateverBecomesOfIt()
    {
        var group = e.Make("""
            <object><Canvas/><ButtonGroup focusHandle="Mark"/><object name="Mark" size="9 9"/>
              <object name="a" pos="-300 0" size="100 100" pivot="0 0"><Image/><Button/></object>
              <object name="b" size="100 100"><Image/><Button/></object>
              <object name="c" pos="300 0" size="100 100"><Image/><Button/></object>
            </object>
            """);
        var keeper = group.Need<ButtonGroup>();
        var heard = "";
        // A selection of nothing is written as "-", so the string becomes the history of the
        // selection.
        keeper.OnSelectChange += control => heard += control?.Object.Name ?? "-";
        e.Run(2);
        // With its pivot at a corner and a size of 100, the middle of "a" lies 50 further both
        // ways, and the mark has to stand there.
        Assert.Equal(("a", group.Need("a").Position.XY + new Vector2(50)), (heard, group.Need("Mark").Position.XY));

        e.Mouse.MoveTo(group.Need("b"));
        e.Step();
        Selection.Current = null;
        e.Run(2);
        group.Need<Button>("b").Interactable = false;
        e.Run(2);
        group.Need("a").Destroy();
        e.Run(2);
        // Each change passes through nothing: "a" at the start, "-b" by the mouse, "-b" after the
        // selection was cleared, "-a" when "b" was disabled, "-c" when "a" was destroyed.
        Assert.Equal("a-b-b-a-c", heard);
    }

    /// <summary>
    /// Link positions count four to a character of the shown text, other tags included. In "xfoury"
    /// the link covers characters 1 to 4, hence 4-20; "&lt;b&gt;x&lt;/b&gt;" is eight characters
    /// long, hence 32. A link tag without its partner stays in the text.
    /// </summary>
    [Theory]
    [InlineData("x<url=abc>four</url>y", "xfoury", "abc 4-20")]
    [InlineData("<b>x</b><url=one>a</url><url=two>b</url>", "<b>x</b>ab", "one 32-36, two 36-40")]
    [InlineData("x<url=abc>four", "x<url=abc>four", "")]
    [InlineData("x</url><url=ab", "x</url><url=ab", "")]
    public void LinksAreTakenOutOfTheText(string written, string shown, string links)
    {
        var text = Linked(written);
        Assert.Equal((shown, links), (text.Content, string.Join(", ", text.Links.Select(link => $"{link.name} {link.startIndex}-{link.endIndex}"))));
    }

    [Fact]
    public void OnlyAClickOnALinkIsHeard()
    {
        var text = Linked("<b>Ask</b> the <url=cat>cat</url> or <url=dog>dog</url>");
        var heard = "";
        text._CallBack = () => heard += text.Clicked;
        // Letters are counted without tags: 8 and 10 are the ends of "cat" and 15 begins "dog",
        // while 0, 6 and 13 lie outside the links and must add nothing.
        foreach (var letter in (int[])[0, 6, 8, 10, 13, 15])
        {
            e.Mouse.MoveTo(text.Object.ToWorld(text.CharBox(letter).Center));
            e.Mouse.Click();
            e.Step();
        }
        Assert.Equal("catcatdog", heard);
    }

    [Fact]
    public void ATextThatDoesNotFitEndsInDotsAndStillFits()
    {
        var text = e.Make("""<object><Canvas/><object size="300 80"><Text/><TextExtension/></object></object>""").GetBelow<Text>()!;
        text.Content = "Short enough";
        e.Run(2);
        Assert.Equal("Short enough", text.Content);
        text.Content = string.Concat(Enumerable.Repeat("the tide waits ", 20));
        e.Run(2);
        Assert.Matches(@" (the|tide|waits)\.\.\.$", text.Content);
        // The lower limit proves that no more was cut than the box of 80 demands.
        Assert.InRange(text.PreferredHeight, 60, 80);
        text.Content = string.Concat(Enumerable.Repeat("The tide waits. ", 20));
        e.Run(2);
        // A cut at the end of a sentence keeps its full stop and gets no dots; "waits..." would
        // not match.
        Assert.Matches(@" waits\.$", text.Content);
    }

    [Fact]
    public void AKeyShowsItsPictureAndAnUnknownOneKeepsTheLast()
    {
        var shown = e.Make("""
            <object><Image/><KeywardToImage><KeyPairList><item key="up" value="ui/button"/><item key="down" value="ui/button_pressed"/></KeyPairList></KeywardToImage></object>
            """).Need<KeywardToImage>();
        shown.Key = "down";
        // No item has this key, so the picture set by "down" stays and one error is logged.
        shown.Key = "sideways";
        Assert.Equal("button_pressed", shown.Object.Need<Image>().Sprite!.Name);
        Assert.Equal(["KeywardToImage,无对应图片:sideways"], e.Errors());
    }

    [Fact]
    public void ADropdownInAGroupIsWorkedByKeys()
    {
        e.Make("""<use template="ui/event_system"/>""");
        var view = e.Make("""
            <object><Canvas/><ButtonGroup/>
              <use template="ui/dropdown" pos="-500 100"><set path="Dropdown" options="Tide, Fog, Rain"/></use>
              <use template="ui/field" pos="-500 -300"/>
            </object>
            """);
        e.Mouse.MoveTo(900, 500);
        e.Run(2);
        // The first return opens the list, two steps lead from Tide at 0 to Rain at 2, and the
        // second return chooses. The selection must then be back on the dropdown itself.
        e.Press("return", "down", "down", "return");
        Assert.Equal((2, "Dropdown"), (view.GetBelow<Dropdown>()!.Value, Selection.Current?.Name));
    }

    private TextPic Linked(string content)
    {
        var text = e.Make("""<object><Canvas/><object size="600 80"><TextPic/></object></object>""").GetBelow<TextPic>()!;
        text.ChangeText(content);
        return text;
    }
}
