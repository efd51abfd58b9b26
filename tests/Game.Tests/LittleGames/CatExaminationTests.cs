/*
 * Plays the examination of the cat by keys, pad and mouse, and checks that he comes along once all
 * tools have been tried, that repeated use adds nothing, and that other dialogue or a reload does
 * no harm. Open brings a session straight into the examination by pushing an event, while the
 * first test walks up and looks at him. TryEverything and UseEverything play it through for any
 * kind of control and can be called from other tests too.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.LittleGames;

public sealed class CatExaminationTests
{
    private const int ComesAlong = 12009120, LookedOver = 12009121;
    private const float BesideHim = 34.7f;

    private static CatExamineGame Game => CatExamineGame.Instance!;

    private static SceneObject View => Game.GameView;

    [Theory]
    [InlineData(Controls.Keys)]
    [InlineData(Controls.Pad)]
    [InlineData(Controls.Mouse)]
    public void HeComesAlongWhenEverythingHasBeenTried(Controls controls)
    {
        using var e = Start().In(FurnaceRow).By(controls).At(BesideHim);
        e.RunSeconds(1);
        e.Do("Look");
        TryEverything(e);
        e.Settle().At(BesideHim);
        // The event has come exactly once, the view is shut, and there is no longer an offer to
        // look at him.
        Assert.Equal((1, false, false), (Triggers(ComesAlong), View.Active, Prompt == "Look"));
    }

    [Fact]
    public void OnlyTheFirstUseOfAThingCounts()
    {
        using var e = Open();
        // One step to the right chooses a thing, and both presses then go to it. If the second
        // counted as well, the value would differ from what one use gives.
        e.Press("right", "e", "e");
        Assert.Equal(62, Game.CatExamineValueBar.CurExamineValue);
    }

    [Fact]
    public void AThingThatIsPulledToHimIsUsed()
    {
        using var e = Open();
        var tweezers = Game.ItemList[^1];
        // Dropping the last tool on the value bar has to choose it and mark it used, with no click
        // on it beforehand.
        new Hand(e, hasMouse: true).Drag(tweezers.Object, Game.CatExamineValueBar.Object);
        Assert.Equal((tweezers, true), (Game.CurFocusItem, tweezers.IsAlreadyUsed));
    }

    [Fact]
    public void WhatElseIsSaidMeanwhileDoesNotEndIt()
    {
        using var e = Open();
        // The game hears that a dialogue has closed though none of its own was open. It must
        // neither shut its view nor push its final event.
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnDialogViewClose);
        e.RunSeconds(0.5);
        Assert.Equal((true, 0), (View.Active, Triggers(ComesAlong)));
    }

    [Fact]
    public void AReloadInItsMiddleSetsHerFree()
    {
        using var e = Open();
        e.Press("e");
        Main.Instance!.LoadLastArchive();
        e.RunSeconds(0.5);
        e.UntilLevelIsSeen().Settle();
    }

    internal static void TryEverything(HeadlessSession e)
    {
        UseEverything(e);
        // Presses on until she is free again, but 40 times at most. Running out of presses raises
        // nothing here, so the caller has to check the outcome.
        for (var presses = 0; presses < 40 && !IsFree; presses++)
            e.Press("e").RunSeconds(0.1);
    }

    /// <summary>Up to what is said about it.</summary>
    internal static void UseEverything(HeadlessSession e)
    {
        e.RunSeconds(0.6);
        e.Press("e").RunSeconds(0.5);
        foreach (var tool in View.Need("Case/Tools").Children)
        {
            e.Work(tool, "e").RunSeconds(0.5);
            // With keys or a pad the choice has to be moved to the next tool by hand, while a
            // mouse goes to each tool itself.
            if (!Player.Of(e).HasMouse)
                e.Press("right");
        }
    }

    private static HeadlessSession Open()
    {
        var e = Start().In(FurnaceRow).Push(LookedOver).Press("e");
        e.RunSeconds(0.6);
        return e;
    }
}
