/*
 * Checks which input plan UIControlManager chooses from the views on show, and how a direction
 * moves the selection from one item to another. The four empty nested classes stand in for real
 * views: they have nothing but their type names to be recognised by, so renaming one breaks the
 * first test. The other tests lay out items from markup and ask AutoNavigationHelper directly or
 * press keys.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Input;

public sealed class NavigationTests
{
    private sealed class HackerRoot;

    private sealed class LittleGameView;

    private sealed class UserOperView;

    private sealed class OptionGroup;

    [Fact]
    public void TheShownViewThatRanksHighestChoosesThePlanAndTheItemsFollow()
    {
        using var e = Start().In(MailQuay);
        var (heard, said) = (new List<string>(), "");
        EventDispatcher.RegEventListener<bool>(GameEvent.ItemSystem.OnItemSystemSetEnable, on => said += on);
        var (puzzle, terminal, hud, menu) = (new LittleGameView(), new HackerRoot(), new UserOperView(), new OptionGroup());
        // Rank decides, not the order of showing. The terminal takes over from the puzzle and
        // hands back to it when hidden, but the hud, shown after the menu, gets its UIInput only
        // once the menu has gone. An empty second part means that no change of the item system was
        // announced in that step.
        foreach (var (view, shown) in (ReadOnlySpan<(object, bool)>)
            [(puzzle, true), (terminal, true), (terminal, false), (puzzle, false), (menu, true), (hud, true), (menu, false), (hud, false)])
        {
            UIControlManager.Instance.UIShow(view, shown);
            heard.Add($"{InputControl.InputPlan.GetType().Name} {said}");
            said = "";
        }
        Assert.Equal(
            ["CLittleGameInput False", "UIInput False", "CLittleGameInput False", "NormalInput True", "OptionInput True", "OptionInput ", "UIInput ", "NormalInput True"],
            heard);
        Assert.Throws<ArgumentException>(() => UIControlManager.Instance.BindUI(typeof(HackerRoot), () => { }));
    }

    /// <summary>
    /// To the right, "up" at a distance of about 1.12 beats "right" at about 2, but only "right" is
    /// in line, being 0.05 off the axis where 0.1 is allowed. Nothing lies to the left or on the
    /// diagonal, which gives null, and "same", at distance zero, is never chosen.
    /// </summary>
    [Theory]
    [InlineData(1, 0, "up", "right")]
    [InlineData(-1, 0, null, null)]
    [InlineData(0, 1, "up", "far up")]
    [InlineData(1, 1, "up", null)]
    public void APadGoesToTheNearestOrStaysInLine(float x, float y, string? free, string? inLine)
    {
        using var e = Bare();
        var board = e.Make("""
            <object>
              <object name="from"><SpriteRenderer/></object><object name="same"><SpriteRenderer/></object>
              <object name="up" pos="0.5 1"><SpriteRenderer/></object><object name="far up" pos="0.05 4"><SpriteRenderer/></object>
              <object name="right" pos="2 0.05"><SpriteRenderer/></object><object name="as far" pos="0.05 -2"><SpriteRenderer/></object>
            </object>
            """);
        var all = board.AllBelow<SpriteRenderer>();
        Assert.Equal(free, AutoNavigationHelper.InvokeNavigation(all[0], all, new(x, y), 0.1f)?.Object.Name);
        Assert.Equal(inLine, AutoNavigationHelper.InvokeNavigation2(all[0], all, new(x, y), 0.1f)?.Object.Name);
        Assert.Null(AutoNavigationHelper.InvokeNavigation(null, all, new(x, y), 0.1f));
    }

    [Fact]
    public void KeysMoveTheSelectionOnlyInAGroupThatLeavesThisToThem()
    {
        using var e = Bare();
        e.Make("""<use template="ui/event_system"/>""");
        var view = e.Make("""
            <object><Canvas/>
              <object name="a" pos="-300 0" size="100 100"><Image/><Button/></object><object name="b" size="100 100"><Image/><Button/></object>
            </object>
            """);
        Selection.Current = view.Need("a");
        e.Press("right");
        Assert.Equal("a", Selection.Current!.Name);
        view.Add<ButtonGroup>();
        e.Run(2);
        e.Press("right");
        Assert.Equal("b", Selection.Current!.Name);
    }
}
