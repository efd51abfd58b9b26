/*
 * Checks what the camera gets to see by taking small pictures of the running game. To find places
 * where nothing is painted, the same moment is drawn twice with a different clear colour, and
 * points that change with it are bare. The counter test uses the same trick on her head, by
 * changing the head's colour instead. The last test takes no pictures and only follows the height
 * of the view.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

/// <summary>A place is painted as far as its camera can see.</summary>
public sealed class SightTests
{
    private const float InATalk = 3.7f;

    // A door that stands open may show a strip of it.
    private const int Width = 480, Height = 270, Step = 6, MostBare = 12, LeastDifference = 60;

    /// <summary>
    /// Farther out than the camera is allowed to go, so that LimitPosition gives its last stop.
    /// Negated, it stands for the other end.
    /// </summary>
    private static readonly Vector3 farAway = new(1000, 1000, 0);

    public static TheoryData<int> Levels => AllLevels;

    /// <summary>
    /// Looks through each camera target in every size that an event asks for, then at both ends of
    /// the level in the usual size and in the one for talks.
    /// </summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void NobodySeesWhereThePaintingEnds(int level)
    {
        using var e = Start().In(level).Push(Shortcuts.EveryDoorIsOpen);
        var (rig, bare) = (CameraControl.Instance!, new List<string>());
        var usual = rig.Camera!.ViewHalfHeight;
        foreach (var target in LevelManager.Instance.GetNowLevel()!.AllBelow<CameraMoveTarget>())
        {
            // An event without a size of its own keeps the usual one. A target that no event names
            // yields no size and is not looked at.
            var sizes = DataConfigContainer.Tables.EventEx.Where(row => row.CameraMoveTarget == target.CameraTargetID).Select(row => row.CameraSize is [var size, ..] ? size : usual);
            foreach (var size in sizes.Distinct().ToList())
                Look(target.Object.Name, target.Object.Position.XY, size, target.IsPureMove);
        }
        foreach (var size in (float[])[usual, Math.Min(usual, InATalk)])
        {
            foreach (var end in (Vector3[])[-farAway, farAway])
            {
                // The size is set first, so that LimitPosition is asked with the view that will be
                // looked at.
                rig.Camera.ViewHalfHeight = size;
                Look($"{(end.X < 0 ? "left" : "right")} end", rig.LimitPosition(end).XY, size);
            }
        }
        Assert.True(bare is [], string.Join('\n', bare));

        void Look(string what, Vector2 place, float size, bool isWithoutBars = true)
        {
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraZoomChange, size, 1f);
            rig.CameraMove(new() { Position = place, IsNewMove = true, IsPureMove = isWithoutBars });
            // A move with bars is given longer, so that the picture is taken after they have come
            // in.
            e.RunSeconds(isWithoutBars ? 0.3 : 1.5);
            // The picture is sampled at 80 by 45 points, of which up to 12 may be bare.
            var seen = BarePoints();
            if (seen.Count > MostBare)
                bare.Add($"{what}, {size} high, from {seen[0]} to {seen[^1]} of {Width} by {Height}");
            // The camera is sent back and given time, so that each look starts from the same
            // state.
            EventDispatcher.TriggerEvent(GameEvent.Camera.CameraMoveBack);
            e.RunSeconds(0.3);
        }

        // Where nothing is drawn, the colour shows with which the camera begins.
        List<(int X, int Y)> BarePoints()
        {
            var camera = rig.Camera!;
            // The level's own colour is put back after the two pictures. No frame is run between
            // them, so only the clear colour can make a difference.
            var own = camera.Clear;
            camera.Clear = Color.Black;
            using var dark = e.Picture(Width, Height);
            camera.Clear = Color.White;
            using var light = e.Picture(Width, Height);
            camera.Clear = own;
            return [.. from x in Enumerable.Range(0, Width / Step)
                       from y in Enumerable.Range(0, Height / Step)
                       where light.GetPixel(x * Step, y * Step).Green - dark.GetPixel(x * Step, y * Step).Green > LeastDifference
                       select (x * Step, y * Step)];
        }
    }

    /// <summary>She stands behind none of what is on them, either.</summary>
    [Theory]
    [InlineData(HarbourOffice, 2.8f)]
    [InlineData(DryAnchor, 9.3f)]
    [InlineData(Pharmacy, 5.4f)]
    [InlineData(Museum, 3.4f)]
    public void SheWalksBeforeTheCounters(int level, float x)
    {
        using var e = Start().In(level);
        e.StandAt(x);
        var head = Ida.GetAnimPlayer().Object.Need<SpriteRenderer>("Hips/Body/Head");
        // From screen points to points of the smaller picture.
        var place = Camera.Main!.ToScreen(head.SeenBounds.Center) * Width / Screen.Width;
        // If a counter covered her head, changing its colour would leave the pixel as it was and
        // the difference would be about 0.
        Assert.True(GreenWith(Color.White) - GreenWith(Color.Black) > LeastDifference);

        int GreenWith(Color color)
        {
            head.Color = color;
            using var picture = e.Picture(Width, Height);
            // The picture counts its rows from the top and the screen from the bottom, so height 0
            // becomes row 269.
            return picture.GetPixel((int)place.X, Height - 1 - (int)place.Y).Green;
        }
    }

    /// <summary>
    /// A raised, a neutral and a lowered view must each be reached within five seconds, to within
    /// 0.05.
    /// </summary>
    [Theory]
    [InlineData(1.5f)]
    [InlineData(0)]
    [InlineData(-0.5f)]
    public void TheStoryRaisesAndLowersTheView(float gain)
    {
        using var e = Start().In(MailQuay).Settle();
        EventDispatcher.TriggerEvent(GameEvent.Camera.SetYGainValue, gain);
        e.RunSeconds(5);
        Assert.Equal(gain, CameraControl.Instance!.NowYGain, 0.05);
    }
}
