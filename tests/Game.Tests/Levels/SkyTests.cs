using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class SkyTests
{
    public static TheoryData<int> Places => [.. Enumerable.Range(MailQuay, FairStore - MailQuay + 1)];

    /// <summary>A window is a hole in the picture of a wall. Whoever cuts one has to put the sky behind it, and each sky there is.</summary>
    [Theory]
    [MemberData(nameof(Places))]
    public void NothingIsEmptyBehindAWindowUnderAnySky(int level)
    {
        const int Width = 480, Height = 270;
        using var e = Start().In(level);
        var (rig, camera) = (CameraControl.Instance!, Camera.Main!);
        var (from, to, step) = (rig.MaxLeft, rig.MaxRight, camera.ViewHalfHeight);
        (rig.Enabled, camera.Clear) = (false, new(1, 0, 1));
        foreach (var hour in Hours.OfTheStory.Times.DistinctBy(static time => time.Sky))
        {
            Shown<HourObserver>().ToList().ForEach(observer => observer.Show(hour));
            for (var x = from; x < to + step; x += step)
            {
                rig.Object.Position = rig.Object.Position with { X = Math.Min(x, to) };
                e.Step();
                using var picture = e.Picture(Width, Height);
                var empty = Array.FindIndex(picture.Pixels, static pixel => pixel is { Red: > 200, Green: < 60, Blue: > 200 });
                var place = camera.ToWorld(new Vector2(empty % Width, Height - empty / Width) * Screen.Width / Width);
                Assert.True(empty < 0, $"{hour.Sky}: nothing is seen at {place}.");
            }
        }
    }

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
        AssertIsShown();
        e.UntilSaved().LoseLevel(isReload: true);
        AssertIsShown();

        void AssertIsShown()
        {
            var shown = Shown<ByTheHour>().Where(static view => view.Object.Find("Rain") is not null).ToList();
            Assert.NotEmpty(shown);
            Assert.All(shown, view => Assert.Equal(
                (rain ? [sky.ToString(), "Rain"] : [sky.ToString()]), view.Object.Children.Where(static child => child.Active).Select(static child => child.Name)));
        }
    }
}
