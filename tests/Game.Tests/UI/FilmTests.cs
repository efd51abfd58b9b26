/*
 * Plays films in a running level and checks what they leave behind: who has control, how dark the
 * cover is and which event follows. Some films are started by an event row, others straight
 * through the player with a callback. Waits are in game seconds, long enough for fades, and
 * leaving a film takes two presses. The last test needs no level and only measures the shots.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.UI;

public sealed class FilmTests
{
    private const int PlaysTheFilm = 900, FilmIsOver = 901;

    [Theory]
    [InlineData("EndVideo.mp4", true, Controls.Keys)]
    [InlineData("EndVideo.mp4", true, Controls.Gestures)]
    [InlineData("NoSuchFilm", false, Controls.Keys)]
    public void AFilmEndsInItsEventWhetherItIsSkippedOrCannotBeShown(string name, bool isShown, Controls controls)
    {
        using var e = Start(controls);
        e.ToMenu();
        AddRows(new EventExDefine { ID = PlaysTheFilm, VideoName = name, VideoOverEvent = FilmIsOver }, new EventExDefine { ID = FilmIsOver });
        e.In(MailQuay).Push(PlaysTheFilm).RunSeconds(3);
        // A film that cannot be shown must not hold her up: its closing event has come by now and
        // she is free, while a real film still plays.
        Assert.Equal((isShown, !isShown, isShown ? 0 : 1), (IsShown("Films/Player/Stage"), IsFree, Triggers(FilmIsOver)));
        if (isShown)
        {
            // The first press only brings up the skip button; the film goes on until that is used.
            e.Press(controls == Controls.Keys ? "escape" : "e").RunSeconds(1);
            Assert.True(IsShown("Stage/Skip") && IsShown("Films/Player/Stage/Screen"));
            e.Work("Stage/Skip", "escape").RunSeconds(2.5);
        }
        Assert.Equal((false, true, 1), (IsShown("Films/Player/Stage"), IsFree, Triggers(FilmIsOver)));
        Assert.Equal(isShown ? [] : ["The film \"NoSuchFilm\" cannot be shown."], e.Errors());
    }

    [Fact]
    public void AFilmThatLeadsElsewhereEndsInTheDarkAndOthersWaitForTheirTurn()
    {
        using var e = Start().In(MailQuay);
        var heard = new List<string>();
        // Both films are asked for in the same frame, so the second has to wait. Each callback
        // keeps its own value of the loop variable and notes the cover and the control at the
        // moment its film ends.
        foreach (var back in (bool[])[true, false])
            GameVideoPlayer.Instance!.PlayVideo("Thursday", () => heard.Add($"{back} {Need("Stage/Cover").Need<Image>().Color.A} {IsFree}"), back);
        for (var films = 0; films < 2; films++)
        {
            e.RunSeconds(3);
            e.Press("escape", "escape").RunSeconds(2.5);
        }
        // With a way back the cover is clear again when the callback comes; without one it is
        // still opaque. Control is not yet returned in either case.
        Assert.Equal(["True 0 False", "False 1 False"], heard);
        Assert.False(IsFree);
    }

    [Fact]
    public void AFilmWaitsForTheMenuAndNoSaveForgetsIt()
    {
        using var e = Start().In(MailQuay).Press("tab");
        GameVideoPlayer.Instance!.PlayVideo("Thursday", null, isBackToScene: true);
        e.RunSeconds(1);
        // A waiting film already counts as a running event, though nothing of it is seen.
        Assert.Equal((false, true), (IsShown("Films/Player/Stage"), EventTreeManager.Instance.IsAnyRunning));
        e.Press("escape").RunSeconds(3);
        Assert.True(IsShown("Films/Player/Stage"));
        e.Press("escape", "escape").RunSeconds(2.5);
        Assert.Equal((true, false), (IsFree, EventTreeManager.Instance.IsAnyRunning));
    }

    [Fact]
    public void TheCreditsFollowTheLastFilmWithoutALookBackAtTheLevel()
    {
        using var e = Start();
        e.ToMenu();
        AddRows(new EventExDefine { ID = PlaysTheFilm, VideoName = "EndVideo", VideoOverEvent = FilmIsOver }, new EventExDefine { ID = FilmIsOver, IsChapterEnd = true });
        e.In(MailQuay);
        // Set once the level is in and before the push, whose film leads to the row that ends the
        // chapter.
        PlayerSys.Instance.Archive!.CurrentChapterID = 5001;
        e.Push(PlaysTheFilm).RunSeconds(3);
        e.Press("escape", "escape");
        var cover = Need("Stage/Cover").Need<Image>();
        // Goes frame by frame to stop on the first one in which the credits roll; a longer wait
        // could miss a glimpse of the level before them.
        for (var frames = 0; frames < 200 && !ProductionStaffViewAuto.Instance!.IsRolling; frames++)
            e.Step();
        Assert.True(ProductionStaffViewAuto.Instance!.IsRolling);
        Assert.InRange(cover.Color.A, 0.9f, 1);
        e.RunSeconds(2);
        Assert.False(IsShown("Films/Player/Stage"));
    }

    [Fact]
    public void AnAbandonedGameTakesItsFilmAlong()
    {
        using var e = Start().In(MailQuay);
        // The load drops the callback together with the film, so a call after it fails the test.
        GameVideoPlayer.Instance!.PlayVideo("Thursday", () => Assert.Fail("nobody waits for it"), isBackToScene: true);
        e.RunSeconds(3);
        Main.Instance!.LoadLastArchive();
        // Looks before the level is back, so the film must go with the load and not with the next
        // scene.
        e.Run(10);
        Assert.False(IsShown("Films/Player/Stage"));
        e.UntilLevelIsSeen().Settle();
        Assert.Empty(e.Errors());
    }

    [Theory]
    [InlineData(13, 1, 0)]
    [InlineData(17, 0, 1)]
    public void WhatMovesInAFilmIsWhereItsSecondSaysAlsoAfterALoad(float from, float lampOfTheBarge, float ringOnTheWater)
    {
        using var e = Start().In(MailQuay);
        GameVideoPlayer.Instance!.PlayVideo("Thursday", null, isBackToScene: true, from);
        // The film starts at the given second, not at its beginning, so things that moved earlier
        // must be put where they belong by then.
        e.RunSeconds(2);
        // Rounding up turns a half-faded ring, say 0.3, into 1, so just a ring that is wholly
        // unseen gives 0.
        Assert.Equal((lampOfTheBarge, ringOnTheWater), (Alpha("Masthead/Hook/Light"), MathF.Ceiling(Alpha("Thursday(Clone)/Ring"))));

        static float Alpha(string path) => Need(path).Need<Image>().Color.A;
    }

    /// <summary>The next shot fades in while the last one still moves, so that time counts too.</summary>
    [Fact]
    public void NoShotLooksPastTheEdgeOfItsPicture()
    {
        using var e = Bare();
        foreach (var film in Resources.LoadAll<Film>("films"))
        {
            for (var i = 0; i < film.Shots.Count; i++)
            {
                var shot = film.Shots[i];
                // A shot of 8 seconds before a fade of 2 moves on to 1.25 of its way; the last
                // shot has no next one and ends at 1.
                var end = 1 + (film.Shots.ElementAtOrDefault(i + 1)?.Fade ?? 0) / shot.Seconds;
                // The two ends are enough: on a straight path between them the view cannot leave
                // the picture if neither end does.
                foreach (var view in (Vector3[])[shot.From, shot.From + (shot.To - shot.From) * end])
                {
                    // Z is the zoom: at 1 the picture just fills the screen and the view must be
                    // centred, at 2 it may shift by a quarter of the screen each way.
                    var room = Screen.Size / 2 * (1 - 1 / view.Z);
                    Assert.True(Math.Abs(view.X) <= room.X && Math.Abs(view.Y) <= room.Y, $"shot {i + 1} looks at {view}, which leaves {room}");
                }
            }
        }
    }
}
