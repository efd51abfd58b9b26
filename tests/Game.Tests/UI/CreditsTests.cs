/*
 * Checks the credits twice: as a page that the player opens from the title, scrolls and leaves,
 * and as a text that must name what the list of third parties holds.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.UI;

public sealed class CreditsTests
{
    [Fact]
    public void TheTitlesCreditsRollUntilThePlayerScrollsAndLeadBack()
    {
        using var e = Start().ToMenu().Press("down", "down", "return");
        var page = Need("ProductionStaffList/Scroll View").Need<ScrollView>();
        e.RunSeconds(4);
        Assert.InRange(page.Offset, 50, 150);
        // Up brings the page to its start; the second after the release shows that it no longer
        // rolls by itself.
        e.Keys.Hold("up");
        e.RunSeconds(1);
        e.Keys.Release("up");
        e.RunSeconds(1);
        Assert.Equal(0, page.Offset);
        e.Keys.Hold("e");
        e.RunSeconds(1);
        e.Keys.Release("e");
        Assert.InRange(page.Offset, 400, 700);
        e.Press("escape");
        Assert.Equal(["Credits"], Focused("Title/LoginButtons"));
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void WhateverIsShippedFromOthersIsNamed()
    {
        using var e = Bare();
        var roll = string.Join('\n', e.Make("""<use template="credits/roll"/>""").AllBelow<Text>().Select(text => text.Content));
        // The first two table lines are the heading and its rule. Each row starts with a bar, so
        // its first cell is part 1 of the split, and "A and B, cut down" gives "A" and "B".
        var listed = File.ReadLines(Path.Combine(AppContext.BaseDirectory, "third-party.md")).Where(line => line.StartsWith('|')).Skip(2).ToList();
        Assert.NotEmpty(listed);
        foreach (var name in listed.SelectMany(line => line.Split('|')[1].Split([", cut down", " and ", ", through "], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)))
            Assert.Contains(name, roll);
    }
}
