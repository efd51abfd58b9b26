/*
 * Checks what is drawn or faded around the play: floors that shift, marks of taps, boards that
 * fade and water. Small scenes are built from markup in the bare session e, which is made for each
 * test and disposed after it. The tests of boards start a whole game of their own, because they
 * open a puzzle through LittleGameManager.
 */
using SkiaSharp;

namespace Duskwharf.Tests.UI;

public sealed class SceneryTests : IDisposable
{
    private readonly HeadlessSession e = Playing.Bare();

    public void Dispose() => e.Dispose();

    [Fact]
    public void AFloorShiftsAgainstItsViewerAndJumpsToItsEndBeyondItsReach()
    {
        var root = e.Make("""
            <object><object name="Viewer"><StageFloor><StageFloorInfoList><item trans="../Near" speed="0.1" minDis="2" maxDis="3"/></StageFloorInfoList></StageFloor></object>
              <object name="Near" pos="1 5"/></object>
            """);
        // Lets the floor take up its starting place before the viewer is moved.
        e.Step();
        float XWithTheViewerAt(float x)
        {
            root.Need("Viewer").Position = new(x, 0, 0);
            e.Run(30);
            return MathF.Round(root.Need("Near").Position.X, 2);
        }
        // Near starts at 1. A viewer 0.32 to its right shifts it by 0.6 to the left, to 0.4, and
        // one as far to the left gives 1.6. Far away it stops at its ends, 1 - 2 = -1 and 1 + 3 =
        // 4.
        Assert.Equal((0.4f, 1.6f, -1, 4), (XWithTheViewerAt(1.32f), XWithTheViewerAt(0.68f), XWithTheViewerAt(9), XWithTheViewerAt(-9)));
    }

    [Fact]
    public void TapsShowFifteenMarksAtOnceAndKeepTenForLater()
    {
        var taps = TouchEFManager.Instance;
        for (var i = 0; i < 17; i++)
            taps.GenerateEF(new(i, 0, -1));
        // Two of the seventeen taps find no room. Once the marks have run out, ten stay as
        // inactive children and the other five are gone.
        Assert.Equal(15, taps.Object.Children.Count(mark => mark.Active));
        e.RunSeconds(3);
        Assert.Equal((10, 0), (taps.Object.ChildCount, taps.Object.Children.Count(mark => mark.Active)));
    }

    [Fact]
    public void NothingOfABoardIsLeftOnTheDarkWhenItHasFadedOut()
    {
        const int GoodsHoist = 12002800;
        using var play = Playing.Start().In(Playing.MailQuay);
        LittleGameManager.Instance.OpenGame(GoodsHoist);
        play.ReadLines().RunSeconds(0.5);
        LittleGameViewEx.Instance!.GameSpriteGroup.Alpha = 0;
        play.Run(1);
        using var dark = play.Picture();
        // A single pixel of another shade would add a second colour and fail.
        Assert.Equal([SKColors.Black], dark.Pixels.Distinct());
    }

    [Fact]
    public void TheFirstBoardDoesNotFlashBeforeItFadesIn()
    {
        const int GoodsHoist = 12002800;
        using var play = Playing.Start().In(Playing.MailQuay);
        LittleGameManager.Instance.OpenGame(GoodsHoist);
        play.Run(1);
        Assert.Equal(0, LittleGameViewEx.Instance!.GameSpriteGroup.Object.Need<CanvasGroup>().Alpha);
    }

    [Fact]
    public void WhatHasGoneFromABoardDoesNotFlashAsThatCloses()
    {
        const int GoodsHoist = 12002800;
        using var play = Playing.Start().In(Playing.MailQuay);
        LittleGameManager.Instance.OpenGame(GoodsHoist);
        play.ReadLines().RunSeconds(0.5);
        var taken = new Hand(play, hasMouse: true).Find("Hook").GetBelow<SpriteRenderer>()!;
        taken.Color = taken.Color with { A = 0 };
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnCloseLittleGame);
        // Looks at the colour before the first frame and after each one, until closing has
        // destroyed the renderer.
        for (; taken.Exists; play.Run(1))
            Assert.Equal(0, taken.Color.A);
    }

    [Fact]
    public void WhatHasBeenFadedOutDoesNotFlashWhenItIsShownAgain()
    {
        var ghost = e.Make("""<object><SpriteGroup/><object name="Figure"><SpriteRenderer color="#FFFFFF80"/></object></object>""");
        var figure = ghost.Need("Figure").Need<SpriteRenderer>();
        // Keeps the half transparent alpha of the figure, which has to come back at the end
        // instead of full opacity.
        var full = figure.Color.A;
        e.Step();
        ghost.Need<SpriteGroup>().Alpha = 0;
        e.Step();
        ghost.Active = false;
        // Checked without a step in between, as a wrong colour would show in the very frame in
        // which it is switched on.
        ghost.Active = true;
        Assert.Equal(0, figure.Color.A);
        ghost.Need<SpriteGroup>().Alpha = 1;
        e.Step();
        Assert.Equal(full, figure.Color.A);
    }

    [Fact]
    public void RedrawnWaterKeepsItsLengthAndItsHumps()
    {
        var water = e.Make("""<object><WaterWaveEx genWaveRate="99" speed="0" speed2="1000"/></object>""").Need<WaterWaveEx>();
        e.Run(30);
        water.UpdateWave();
        e.Step();
        var surface = water.Object.Need<MeshRenderer>().Points;
        // The length is read as the greatest X of the surface, and one point above zero is enough
        // for a hump.
        Assert.Equal((5, true), (MathF.Round(surface.Max(point => point.X), 2), surface.Any(point => point.Y > 0)));
    }
}
