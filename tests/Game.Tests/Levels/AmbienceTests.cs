/*
 * Checks what gives a level its atmosphere: fog, vents, freezing points, mirrors, water, ropes,
 * tap effects and blur. Each test runs in a level that the field e has started, places its own
 * objects there from markup, runs some frames and then reads what would be seen, such as colours,
 * points, playing particles or pixels of a picture. Tests that need a picture turn the main camera
 * off first and place one of their own, far above the level.
 */
using Duskwharf.LevelEdit;
using SkiaSharp;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class AmbienceTests : IDisposable
{
    private readonly HeadlessSession e = Start().ToLevel();

    public void Dispose() => e.Dispose();

    [Fact]
    public void TheVeilLiftsFromTheRoomThatSheEntersAndFallsOnTheOneBefore()
    {
        // NAME and X are replaced wherever they occur, so nothing else in this markup may contain
        // a capital X.
        const string Room = """<object name="NAME" pos="X 0.5" layer="Trigger"><BoxShape area="true" size="1 1"/><SpriteRenderer color="#FF0000"/><RoomFog myFogRenderer="."/></object>""";
        var (a, b) = (e.Place(Room.Replace("NAME", "A").Replace("X", "1")), e.Place(Room.Replace("NAME", "B").Replace("X", "3")));
        float Veil(SceneObject room)
        {
            e.RunSeconds(0.7);
            return room.Need<SpriteRenderer>().Color.A;
        }
        e.StandAt(0);
        Assert.Equal((1, 1), (Veil(a), Veil(b)));
        e.StandAt(1);
        Assert.Equal((0, 1), (Veil(a), Veil(b)));
        e.StandAt(3);
        // The room she has left goes back only to 0.8, while one that she hasn't entered yet stays
        // at 1. Each call to Veil runs 0.7 seconds first, so B is looked at later than A.
        Assert.Equal((0.8f, 0), (Veil(a), Veil(b)));
        a.Destroy();
        b.Destroy();
        e.Run(2);
        // The room is a static value that would outlive the scene, so destroying the room she is
        // in has to clear it.
        Assert.Null(RoomFog.CurrentRoom);
    }

    [Fact]
    public void AVentBlowsByTheNumberOfOpenWaysAndTellsTheStory()
    {
        AddRows(new() { ID = 101 }, new() { ID = 102 }, new() { ID = 103 }, new() { ID = 104 });
        // The first way is open when 101 is in Activity, the second when 102 is in Work as well.
        // No open way plays "None" and triggers 104, one plays "One" and triggers 103, and two
        // play "Two". Blowing joins the names of all particles that play, so it also shows that
        // the earlier ones have stopped.
        var vent = e.Place("""
            <object><AirVent airVentLevel="None One Two" pushEventID_Air="103" pushEventID_NoneAir="104">
              <airVentRoudeList><item eventIDs="101" eventStates="Activity"/><item eventIDs="101 102" eventStates="Activity Work"/></airVentRoudeList></AirVent>
             <object name="None"><ParticleSystem playOnActivate="false"/></object><object name="One"><ParticleSystem playOnActivate="false"/></object>
             <object name="Two"><ParticleSystem playOnActivate="false"/></object></object>
            """);
        e.Run(3);
        string Blowing() => string.Join(' ', vent.AllBelow<ParticleSystem>().Where(air => air.IsPlaying).Select(air => air.Object.Name));
        Assert.Equal(("None", 0, 1), (Blowing(), Triggers(103), Triggers(104)));
        e.Tell(101, EventState.Activity);
        e.Run(3);
        Assert.Equal(("One", 1, 1), (Blowing(), Triggers(103), Triggers(104)));
        e.Tell(102, EventState.Work);
        Assert.Equal("Two", Blowing());
    }

    [Fact]
    public void AFreezingPointIsThereOnlyWhileItsEventSaysSo()
    {
        AddRows(new EventExDefine { ID = 101 });
        var told = 0;
        // Only calls from x = 2, where the point below is placed, are counted.
        EventDispatcher.RegEventListener<Vector3>(GameEvent.LittleGameSystem.OnRobotFrozen, place => told += place.X == 2 ? 1 : 0);
        EventModel.Instance.SetEventState(101, EventState.InActivity);
        var point = e.Place("""<object pos="2 1"><FogFrozenPoint activeStatusEventID="101"/></object>""");
        e.Run(3);
        Assert.Equal((false, 0), (point.Active, told));
        e.Tell(101, EventState.Activity);
        e.Run(3);
        Assert.True(point.Active && told > 0);
        // Work keeps the point there just as Activity does; InActivity is what takes it away.
        e.Tell(101, EventState.Work);
        Assert.True(point.Active);
        e.Tell(101, EventState.InActivity);
        Assert.False(point.Active);
    }

    /// <summary>
    /// The red image reaches from x = -1 to 0, the left half of what Eye films against blue. The
    /// picture of the mirror must show red on the right, at pixel 140 of 192, and blue on the left.
    /// </summary>
    [Fact]
    public void AMirrorShowsMirroredWhatItsCameraFilms()
    {
        e.Place("""
            <object pos="0 40">
             <object name="Scene" pos="-0.5 0"><Canvas mode="World"/><object size="1 9"><Image color="#FF0000"/></object></object>
             <object name="Eye"><Camera viewHalfHeight="0.5" clear="#0000FF"/></object>
             <object name="Mirror" pos="0 20"><MirrorEx rtCam="../Eye" alpha="1"/><object name="RenderSprite"><MeshRenderer points="-0.5 -0.5, 0.5 -0.5, 0.5 0.5, -0.5 0.5"/></object></object>
            </object>
            """);
        Camera.Main!.Enabled = false;
        var viewer = e.Place("""<object pos="0 60"><Camera isMain="true" viewHalfHeight="0.5"/></object>""");
        e.Run(3);
        Assert.NotNull(viewer);
        using var picture = e.Picture(192, 108);
        Assert.Equal((SKColors.Blue, SKColors.Red), (picture.GetPixel(40, 54), picture.GetPixel(140, 54)));
    }

    [Fact]
    public void WavesRiseInStepsAndTheStripKeepsItsLength()
    {
        var water = e.Place("""<object><WaterWaveEx maxWidth="1" speed="0" speed2="100" genWaveRate="99" myTexture="effects/puff"/></object>""").Need<WaterWaveEx>();
        // A wave of size 3 rises and falls in the groups 1 2 3 2 1, which are 3, 2, 1, 2 and 3
        // columns wide. That makes 2 * 3 - 1 = 5 groups, the number by which Steps recognises the
        // size it wants.
        Assert.Equal([1, 1, 1, 2, 2, 3, 2, 2, 1, 1, 1], Steps(3));
        Assert.Equal([1], Steps(1));
        e.Run(60);
        var points = water.Object.Need<MeshRenderer>().Points;
        // The 160 points are 40 columns of four corners each. However the waves have moved, the
        // strip must still run from 0 to maxWidth.
        Assert.Equal((4 * 40, 0f, 1f), (points.Count, points[0].X, MathF.Round(points[^1].X, 3)));
        Assert.Contains(points, point => point.Y > 0);

        var flat = e.Place("""<object><WaterWaveEx genWaveRate="-1"/></object>""");
        e.RunSeconds(1);
        Assert.Equal("0 0, 0 -0.7, 5 -0.7, 5 0", string.Join(", ", flat.Need<MeshRenderer>().Points.Select(point => $"{point.X:0.##} {point.Y:0.##}")));

        // The largest size comes up only if the draw hits it, so this asks until it has it.
        int[] Steps(int size)
        {
            while (true)
            {
                var wave = water.GenWave(size + 0.99f, out var groups);
                if (groups == 2 * size - 1)
                    return [.. wave.Select(column => (int)MathF.Round(column.OffsetY / water.OffsetX))];
            }
        }
    }

    [Fact]
    public void ATornRopeHangsFromBothEnds()
    {
        const string Line = """<object name="NAME"><LineRenderer/></object>""";
        var rope = e.Place($"""
            <object pos="5 0"><DoubleRopeRender/>{Line.Replace("NAME", "HeadSend")}{Line.Replace("NAME", "TailSend")}
             <object name="RopeNode"><object/><object pos="1 0"/><object pos="2 0"/><object pos="3 0"/><object pos="4 0"/></object></object>
            """);
        string Shown()
        {
            e.Run(1);
            return string.Join(" | ", rope.AllBelow<LineRenderer>().Select(line => string.Join(' ', line.Points.Select(point => point.X))));
        }
        // An unbroken rope is drawn by the head's line alone. With the node at 7 gone, the head
        // reaches 6 and the tail runs back from 9 to 8. With the node at 5 gone too, the one at 6
        // hangs from neither end and isn't drawn.
        Assert.Equal("5 6 7 8 9 | ", Shown());
        rope.Need("RopeNode").Child(2).Active = false;
        Assert.Equal("5 6 | 9 8", Shown());
        rope.Need("RopeNode").Child(0).Active = false;
        Assert.Equal(" | 9 8", Shown());
    }

    [Fact]
    public void TapsShareTheirEffectsAndTheSixteenthShowsNothing()
    {
        var taps = TouchEFManager.Instance;
        void Tap(int times)
        {
            for (var i = 0; i < times; i++)
                taps.GenerateEF(new(i, 0, -1));
        }
        int Shown() => taps.Object.Children.Count(effect => effect.Active);
        // With game time at a standstill the effects must still run out. Of the 15 objects 10 are
        // kept when they have ended, and the next three taps reuse those instead of adding more.
        Clock.TimeScale = 0;
        Tap(16);
        Assert.Equal(15, Shown());
        e.RunSeconds(0.5);
        Assert.Equal((0, 10), (Shown(), taps.Object.ChildCount));
        Tap(3);
        Assert.Equal((3, 10), (Shown(), taps.Object.ChildCount));
    }

    [Fact]
    public void ABlurLeavesItsCentreAndWithoutAShaderThePictureAlone()
    {
        Camera.Main!.Enabled = false;
        var eye = e.Place("""
            <object pos="0 60"><Camera isMain="true" viewHalfHeight="0.5"/><RadialBlurEffect/>
             <object name="Stripes" scale="0.01"><Canvas mode="World"/><object size="4 400"><Image/></object><object size="4 400" pos="70 0"><Image/></object></object></object>
            """);
        // The picture has 216 pixels to one unit. The stripes are about 8.6 pixels wide, one in
        // the centre at 192 and one around 343, and 336 lies just beside the outer one. Blurring
        // therefore darkens 343 and brightens 336, while the centre stays white.
        SKColor[] Look()
        {
            e.Run(1);
            using var picture = e.Picture(384, 216);
            return [.. new[] { 192, 343, 336 }.Select(x => picture.GetPixel(x, 108))];
        }
        var sharp = Look();
        Assert.Equal(SKColors.White, sharp[0]);
        Assert.True(sharp[1].Red > 240 && sharp[2].Red == 0);
        eye.Need<RadialBlurEffect>().shader = Shader.Find("radial_blur");
        var blurred = Look();
        Assert.Equal(SKColors.White, blurred[0]);
        Assert.InRange(blurred[1].Red, 20, 230);
        Assert.InRange(blurred[2].Red, 5, 200);
    }
}
