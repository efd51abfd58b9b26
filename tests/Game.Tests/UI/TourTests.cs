/*
 * Opens the entries of the title menu and of the HUD one after another, and demands that each
 * window can be left again by the same kind of control. Both tests loop in the same way: open an
 * entry, let the Marks look at the top, then call Back until the test's own condition holds.
 * Complaints of the Marks are asserted after the loop.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.UI;

/// <summary>Looks into every window and comes back, with the mouse by its right button.</summary>
public sealed class TourTests
{
    private const string Menu = "Title/LoginButtons", Hud = "UserOperView/Function/Function";

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void EveryWindowOfTheTitleClosesAgain(Controls controls)
    {
        using var data = new TempFolder();
        // This session is closed before the next one opens the same folder, so the menu is met
        // with whatever the visit left there.
        Start(data).In(MailQuay).Dispose();
        using var e = Start(data).By(controls).ToMenu();
        var marks = new Marks(e);
        foreach (var entry in Need(Menu + "/Entries").Children.Where(static entry => entry.Active && entry.Name is not ("Continue" or "NewGame" or "Quit")))
        {
            while (controls != Controls.Mouse && !Focused(Menu).Contains(entry.Name))
                e.Press("down");
            e.Work(entry, "e").RunSeconds(1);
            Assert.False(IsShown(Menu), $"{entry.Name} does not open.");
            marks.LookAtTop();
            Back(e, until: () => IsShown(Menu));
        }
        marks.HasNoComplaint();
    }

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void EveryWindowOfTheHudClosesAgain(Controls controls)
    {
        using var e = Start().By(controls).In(MailQuay).Press("tab");
        var marks = new Marks(e);
        e.RunSeconds(1);
        // The list is fixed before a window opens, so an entry that becomes inactive during the
        // tour does not disturb the loop.
        foreach (var entry in Need(Hud).Children.Where(static entry => entry.Active && entry.Get<KeyTarget>() is not null).ToList())
        {
            // Back stops once she is free, so the HUD has to be called up again for the next
            // entry.
            if (Sleuth.IsFree)
                e.Press("tab").RunSeconds(1);
            Player.Of(e).Pick(entry);
            e.RunSeconds(1);
            marks.LookAtTop();
            Back(e, until: () => Sleuth.IsFree);
        }
        marks.HasNoComplaint();
    }

    private static void Back(HeadlessSession e, Func<bool> until)
    {
        // The condition is asked before each press, so a window that is already gone costs none.
        // After five presses without success the sixth round fails.
        for (var presses = 0; !until(); presses++, e.RunSeconds(0.8))
        {
            Assert.True(presses < 5, $"There is no way back from {Shown<Modal>().LastOrDefault(static view => view.HasKeys)?.Object}.");
            if (!Player.Of(e).HasMouse)
                e.Press("escape");
            else
                e.Mouse.Click(1);
        }
    }
}
