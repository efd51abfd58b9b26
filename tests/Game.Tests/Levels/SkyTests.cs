/*
 * Checks that the sky behind windows follows the hour of the story, in levels and in puzzles,
 * after a change, a chapter start and a reload. TurnTo moves the story to an hour, and
 * AssertIsShown compares the active children of each ByTheHour view with the sky and rain
 * expected. Holes are found by clearing the picture with magenta and searching for pixels that
 * kept it, which IsEmpty decides.
 */
using Duskwharf.LevelEdit;
using SkiaSharp;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class SkyTests
{
    public static TheoryData<int> Places => AllLevels;

    /// <summary>A window is a hole in the picture of a wall. Whoever cuts one has to put the sky behind it, and that goes with the story.</summary>
    [Theory]
    [MemberData(nameof(Places))]
    public void EveryWindowShowsTheSkyOfTheHour(int level)
    {
        const int Width = 480, Height = 270;
        using var e = Start().In(level);
        var (rig, camera) = (CameraControl.Instance!, Camera.Main!);
        // The view is more than three half heights wide, so steps of one half height leave no gap.
        // The rig is switched off for the positions set by hand below to stand.
        var (from, to, step) = (rig.MaxLeft, rig.MaxRight, camera.ViewHalfHeight);
        (rig.Enabled, camera.Clear) = (false, new(1, 0, 1));
        // Hours that look alike are tried only once.
        foreach (var hour in Hours.OfTheStory.Times.DistinctBy(static time => (time.Sky, time.Rain)))
        {
            TurnTo(hour);
            // The old sky has faded out by then; any sooner it could still fill a window.
            e.RunSeconds(ByTheHour.SecondsOfAChange + 0.5);
            // The old quay, and no other level, must have no sky to show.
            Assert.Equal(level == OldQuay, AssertIsShown(hour.Sky, hour.Rain) == 0);
            // The loop runs one step past the end and is held back to it, so the last look is
            // exactly at the right end: from 0 to 5 in steps of 2 it looks at 0, 2, 4 and 5.
            for (var x = from; x < to + step; x += step)
            {
                rig.Object.Position = rig.Object.Position with { X = Math.Min(x, to) };
                e.Step();
                using var picture = e.Picture(Width, Height);
                // The index of the first bare pixel, or -1. Index 965 is column 5 in row 2,
                // counted from the top, so the height is turned round for the place in the
                // message.
                var empty = Array.FindIndex(picture.Pixels, IsEmpty);
                var place = camera.ToWorld(new Vector2(empty % Width, Height - empty / Width) * Screen.Width / Width);
                Assert.True(empty < 0, $"{hour.Sky}: nothing is seen at {place}.");
            }
        }
    }

    /// <summary>
    /// Turns the hour every three seconds and then waits for two whole changes. Only the last sky
    /// may remain, and no part of it may be left half faded.
    /// </summary>
    [Fact]
    public void TheSkyChangesAgainBeforeItHasChanged()
    {
        using var e = Start().In(OutsideTheLight);
        foreach (var sky in (Sky[])[Sky.Dusk, Sky.Night, Sky.Morning])
        {
            TurnTo(Hours.OfTheStory.Times.First(time => time.Sky == sky));
            e.RunSeconds(3);
        }
        e.RunSeconds(2 * ByTheHour.SecondsOfAChange);
        Assert.NotEqual(0, AssertIsShown(Sky.Morning, Hours.OfTheStory.Now.Rain));
        // A child without a CanvasGroup cannot fade and counts as fully visible.
        Assert.All(Shown<ByTheHour>().SelectMany(static view => view.Object.Children).Where(static child => child.Active), static child => Assert.Equal(1, child.Get<CanvasGroup>()?.Alpha ?? 1));
    }

    /// <summary>The host would show its planks there.</summary>
    [Fact]
    public void NoPuzzleHasAWindowWithoutASky()
    {
        using var e = Start().In(MailQuay);
        // A camera of its own far above the level, which sees nothing but this one sprite before
        // magenta.
        var wall = e.Make("""<object pos="0 9000"><Camera order="9" clear="#FF00FF"/><SpriteRenderer/></object>""").Need<SpriteRenderer>();
        var boards = DataConfigContainer.Tables.LittleGame.Select(LittleGameConfig.TemplateOf).Distinct().Select(static path => Resources.Load<Template>(path)!).ToList();
        // Without this, a search that found no ByTheHour at all would go unnoticed.
        Assert.Contains(boards, static board => board.Peek<ByTheHour>() is not null);
        Assert.All(boards.Where(static board => board.Peek<ByTheHour>() is null), board => Assert.False(HasAHole(board.PeekAll<SpriteRenderer>().Select(static it => it.Sprite).FirstOrDefault(IsAsLargeAsTheScreen)), board.Path));

        bool HasAHole(Sprite? backdrop)
        {
            wall.Sprite = backdrop;
            e.Step();
            using var picture = e.Picture(480, 270);
            // A board without a backdrop as large as the screen has no hole to look for.
            return backdrop is not null && picture.Pixels.Any(IsEmpty);
        }
    }

    /// <summary>
    /// Some tolerance around pure magenta, since drawing may shift the values a little.
    /// </summary>
    private static bool IsEmpty(SKColor pixel) => pixel is { Red: > 200, Green: < 60, Blue: > 200 };

    /// <summary>
    /// Without a sprite the pattern does not match, and the answer is false.
    /// </summary>
    private static bool IsAsLargeAsTheScreen(Sprite? sprite) => sprite?.NativeSize is { X: >= Screen.Width, Y: >= Screen.Height };

    public static TheoryData<int, Sky, bool> Chapters => new()
    {
        { 1, Sky.Dusk, false },
        { 2104, Sky.Overcast, true },
        { 3101, Sky.Dusk, false },
        { 4000, Sky.Night, true },
        { 5001, Sky.Morning, false },
    };

    /// <summary>Begun from the title, and loaded again.</summary>
    [Theory]
    [MemberData(nameof(Chapters))]
    public void AChapterHasItsSkyWhereverItIsSeen(int chapter, Sky sky, bool rain)
    {
        using var e = Start().ToMenu();
        Login.Instance!.LoadChapter(chapter);
        e.UntilLevelIsSeen().PastTheLanding().Settle();
        Assert.NotEqual(0, AssertIsShown(sky, rain));
        // The reload waits for the save, so that the sky shown afterwards comes from what was
        // stored.
        e.UntilSaved().LoseLevel(isReload: true);
        Assert.NotEqual(0, AssertIsShown(sky, rain));
    }

    /// <summary>
    /// The state is stored and then announced, as views that are already open learn of it by the
    /// announcement. The assert makes sure that no other hour outranks the wanted one.
    /// </summary>
    private static void TurnTo(TimeOfDay hour)
    {
        EventModel.Instance.SetEventState(hour.EventID, hour.State);
        EventSubject.Instance.NotifyEx(hour.EventID, hour.State);
        Assert.Same(hour, Hours.OfTheStory.Now);
    }

    /// <summary>And gives the number of skies and windows.</summary>
    private static int AssertIsShown(Sky sky, bool rain)
    {
        // Without any view the check below passes on an empty list, so the caller has to look at
        // the number returned.
        var shown = Shown<ByTheHour>().Where(static view => view.Object.Find("Rain") is not null).ToList();
        // The order counts too: the sky must come before the rain among the children, and no
        // second sky may still be active.
        Assert.All(shown, view => Assert.Equal(
            (rain ? [sky.ToString(), "Rain"] : [sky.ToString()]), view.Object.Children.Where(static child => child.Active).Select(static child => child.Name)));
        return shown.Count;
    }
}
