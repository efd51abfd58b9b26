/*
 * Draws small scenes and reads single pixels to check order, blending, canvases, cameras, effects,
 * the lifetime of pictures and drawing in bands. Show puts a tinted white square of one unit into
 * a scene, and At draws a new picture on each call and reads one place of it, so a change made
 * between two calls is visible in the second. The world's origin is the middle of the picture, and
 * 100 canvas units are as long as one world unit. Tests of targets, windows and bands read their
 * own bitmaps instead.
 */
using SkiaSharp;

namespace Engine2D.Tests;

public sealed class DrawingTests : PictureTest
{
    /// <summary>
    /// The strings are cut so that the test can close the tag itself. The cases rank the rules: a
    /// nearer z wins, order beats z, a sorting layer beats order, and an order inside a
    /// SortingGroup counts only within that group. The camera leaves out the layer IgnoreRender.
    /// </summary>
    [Theory]
    [InlineData("""pos="0 0 -1"><SpriteRenderer""", """pos="0 0 0"><SpriteRenderer""")]
    [InlineData("""pos="0 0 5"><SpriteRenderer order="1" """, """pos="0 0 0"><SpriteRenderer""")]
    [InlineData("""><SpriteRenderer sortingLayer="Front" """, """><SpriteRenderer order="9" """)]
    [InlineData("><SpriteRenderer", """layer="IgnoreRender"><SpriteRenderer""")]
    [InlineData("""><SortingGroup order="1"/><SpriteRenderer""", """><SortingGroup/><SpriteRenderer order="9" """)]
    public void TheFirstCoversTheSecondAlthoughItStandsEarlier(string front, string back)
    {
        // The front one is made first, so its success cannot come from being the later of the two.
        Show($"<object {front}/></object>", Red);
        Show($"<object {back}/></object>", Blue);
        Assert.Equal(SKColors.Red, At(0, 0));
    }

    /// <summary>
    /// With anchors 0 0 1 1 a size of 0 0 fills the screen. A width of -1600 leaves 320 in the
    /// middle, and a fill of 0.6 ends at 60 percent of the width, while x = 5 lies at 76 percent;
    /// both leave the red whole. An alpha of 0.6 lets 40 percent of it through: 255 * 0.4 = 102.
    /// </summary>
    [Theory]
    [InlineData("""size="0 0"><Image color="#0000FF"/>""", 0)]
    [InlineData("""size="-1600 0"><Image color="#0000FF"/>""", 255)]
    [InlineData("""size="0 0"><Image color="#0000FF" fill="0.6"/>""", 255)]
    [InlineData("""size="0 0"><Image color="#0000FF"/><CanvasGroup alpha="0.6"/>""", 102)]
    public void OnlyASolidCoverOverTheWholeScreenHidesTheScene(string cover, int redLeft)
    {
        Show("""<object pos="5 0"><SpriteRenderer/></object>""", Red);
        e.Make($"""<object><Canvas/><object anchors="0 0 1 1" {cover}</object></object>""");
        Assert.Equal(redLeft, At(5, 0).Red, 2.0);
    }

    [Fact]
    public void ScreensLieOverEachOtherInTheirOrderOfPlay()
    {
        const string Cover = """<object anchors="0 0 1 1" size="0 0"><Image color="#{0}"/></object>""";
        var seen = Show("<object><SpriteRenderer/></object>", Red).Object;
        var high = e.Make($"""<object><Canvas order="5"/>{Cover.Replace("{0}", "0000FF")}</object>""").Child(0);
        var low = e.Make($"""<object><Canvas/>{Cover.Replace("{0}", "00FF00")}</object>""").Child(0);
        Assert.Equal(SKColors.Blue, After(low, high));
        Assert.Equal(SKColors.Lime, After(high, low));

        // A canvas lies before every camera, so what was open gives way to a screen in the scene.
        Assert.Equal(SKColors.Red, After(high, low, seen));
        Assert.Equal(SKColors.Lime, After(high, seen, low));
        low.Active = false;
        Assert.Equal(SKColors.Red, At(0, 0));

        // The last active screen of the list lies on top, even against a canvas with a higher
        // order. When low is switched off, the list high, seen, low falls back to seen, hence the
        // red.
        SKColor After(params SceneObject[] screens)
        {
            Foreground.Set(screens);
            return At(0, 0);
        }
    }

    [Fact]
    public void AWorldCanvasIsSortedAmongTheSprites()
    {
        Show("""<object><SpriteRenderer order="1"/></object>""", Red);
        // 300 units at a scale of 0.01 make a canvas 3 units wide, so it reaches (1, 1). The
        // sprite ends at 0.5 and covers the middle because its order is 1 against the canvas's 0.
        e.Make("""<object scale="0.01" size="300 300"><Canvas mode="World"/><Image color="#0000FF"/></object>""");
        Assert.Equal((SKColors.Red, SKColors.Blue), (At(0, 0), At(1, 1)));
    }

    [Theory]
    [InlineData(Blend.Normal, "FFFFFF", "0000FF")]
    [InlineData(Blend.Add, "FFFFFF", "FF00FF")]
    [InlineData(Blend.Multiply, "FF0000", "000000")]
    public void ASpriteBlendsWithRedWhetherItIsTintedOrNot(Blend blend, string white, string blue)
    {
        Show("<object><SpriteRenderer/></object>", Red);
        var front = Show("""<object><SpriteRenderer order="1"/></object>""", Color.White);
        front.Material.Blend = blend;
        // Read before the tint is set, so that the same sprite and material are tried both ways.
        // Over red, Add gives white and then magenta, Multiply gives red and then black.
        var plain = At(0, 0);
        front.Color = Blue;
        Assert.Equal((SKColor.Parse(white), SKColor.Parse(blue)), (plain, At(0, 0)));
    }

    [Fact]
    public void AMirroredTurnedSpriteLiesWhereItsBoundsSay()
    {
        // The mirrored parent moves the centre from (3, 1) to (-3, 1). The quarter turn makes the
        // 4 by 1 bar 1 wide and 4 high, so it spans x from -3.5 to -2.5 and y from -1 to 3.
        var bar = Show("""<object scale="-1 1"><object pos="3 1" angle="90"><SpriteRenderer size="4 1"/></object></object>""", Red);
        Near(new(-3.5f, -1), bar.Bounds.Min);
        Assert.Equal((SKColors.Red, SKColors.Black), (At(-3, 2.8f), At(-2, 1)));
    }

    [Fact]
    public void AnOutlineShowsOnOneRendererOnly()
    {
        var marked = Show("""<object><SpriteRenderer material="outline"/></object>""", Red);
        var plain = Show("""<object pos="4 0"><SpriteRenderer material="outline"/></object>""", Red);
        // Both renderers name the same material, but a value set through one must not reach the
        // other: plain still reads 1. The square ends at 0.5, so 0.65 can only show the outline,
        // and 4.65 is the same spot beside the plain one.
        marked.Material.SetFloat("_AlphaTreshold", 0.5f);
        marked.Material.SetFloat("_OffsetUV", 0.3f);
        Assert.Equal(1, plain.Material.GetFloat("_AlphaTreshold"));
        Assert.Equal((SKColors.Red, SKColor.Parse("7FE3CF"), SKColors.Black), (At(0, 0), At(0.65f, 0), At(4.65f, 0)));

        // A clone gets its own material values too; setting 0 there leaves 0.5 here.
        Templates.Clone(marked.Object).Need<SpriteRenderer>().Material.SetFloat("_AlphaTreshold", 0);
        Assert.Equal(0.5f, marked.Material.GetFloat("_AlphaTreshold"));
    }

    /// <summary>
    /// The red square lies behind the water. At an alpha of 0.1 about 0.9 * 255 = 230 of its red
    /// comes through, plus a little of the water's own, so it must be drawn again as soon as the
    /// cover stops being solid.
    /// </summary>
    [Fact]
    public void ASolidLayerHidesWhatIsBehindItOnlyWhileItIsSolid()
    {
        Show("""<object pos="0 -3"><SpriteRenderer/></object>""", Red);
        var water = e.Make("""<object pos="-9.6 -3.02"><SpriteRenderer sprite="wharf/water" order="1"/></object>""").Need<SpriteRenderer>();
        Assert.InRange(At(0, -3).Red, 0, 120);
        water.Color = Color.White with { A = 0.1f };
        Assert.InRange(At(0, -3).Red, 220, 255);
    }

    [Fact]
    public void APictureThatNobodyHasSeenForAWhileIsLetGoAndComesBack()
    {
        var water = e.Make("""<object pos="-9.6 -3.02"><SpriteRenderer sprite="wharf/water"/></object>""").Need<SpriteRenderer>();
        var seen = At(0, -3);
        // Prepare tells whether the pixels are at hand: true just after drawing, false after
        // thirty unseen frames of one second. Enabling the renderer must then bring back the very
        // same colour.
        Assert.True(water.Sprite!.Texture.Prepare());
        water.Enabled = false;
        e.Run(30, 1);
        Assert.Equal(SKColors.Black, At(0, -3));
        Assert.False(water.Sprite.Texture.Prepare());
        water.Enabled = true;
        Assert.Equal(seen, At(0, -3));
    }

    [Fact]
    public void ACameraRendersAtOnceTheRightWayUpAndWithoutUi()
    {
        Show("""<object pos="0 4"><SpriteRenderer/></object>""", Red);
        e.Make("<object><Canvas/><Image/></object>");
        camera.Target = new RenderTarget(192, 108);
        // Render fills the target without a step of the engine. The square at y = 4 belongs in row
        // 54 - 40 = 14; row 94 is its mirror image and would be red in a picture that stood on its
        // head.
        camera.Render();
        using var picture = SKBitmap.Decode(camera.Target.ToPng());
        Assert.Equal((192, SKColors.Red, SKColors.Black), (picture.Width, picture.GetPixel(96, 14), picture.GetPixel(96, 94)));
    }

    [Fact]
    public async Task APhotographShowsTheSceneMadeSmallWithoutUi()
    {
        Show("""<object pos="0 4"><SpriteRenderer/></object>""", Red);
        e.Make("<object><Canvas/><Image/></object>");
        // At 384 by 216 a unit is 20 pixels, so y = 4 lies in row 108 - 80 = 28 and its mirror
        // image in row 188.
        using var picture = SKBitmap.Decode(await camera.Photograph(384, 216));
        Assert.Equal((384, 216, SKColors.Red, SKColors.Black), (picture.Width, picture.Height, picture.GetPixel(192, 28), picture.GetPixel(192, 188)));
    }

    [Fact]
    public void PixelArtBetweenThePixelsOfATargetThatTakesThemHardDoesNotBlur()
    {
        // Ten stripes of ten pixels, red first. Drawn at ten target pixels to the unit, each
        // stripe becomes exactly one pixel.
        using var stripes = new SKBitmap(100, 100);
        using (var canvas = new SKCanvas(stripes))
        {
            canvas.Clear(SKColors.Red);
            for (var x = 10; x < 100; x += 20)
                canvas.DrawRect(x, 0, 10, 100, new SKPaint { Color = SKColors.Lime });
        }
        // The shift of 0.0502 units is about half a target pixel, so the edges of the stripes fall
        // near the middle of the pixels, where smoothing would mix neighbouring colours.
        Show("""<object pos="0.0502 0.0502"><SpriteRenderer/></object>""", Color.White).Sprite =
            Sprite.From(Texture.FromPng(stripes.Encode(SKEncodedImageFormat.Png, 100).ToArray())!);
        camera.Target = new RenderTarget(192, 108, Filter.Point) { TakesHardPixels = true };
        camera.Render();
        using var picture = SKBitmap.Decode(camera.Target.ToPng());
        // The background is dropped, so the rest must be exactly ten pure colours; a blurred edge
        // would add a mixed one.
        var seen = Enumerable.Range(80, 32).Select(x => picture.GetPixel(x, 54)).Where(color => color != SKColors.Black);
        Assert.Equal(Enumerable.Range(0, 10).Select(stripe => stripe % 2 == 0 ? SKColors.Red : SKColors.Lime), seen);
    }

    [Fact]
    public void ScreenAndWorldAgreeUnderAMovedTiltedCamera()
    {
        (camera.Object.Position, camera.Object.Angle, camera.ViewHalfHeight) = (new(5, 5, 0), 90, 2.7f);
        Near(new(1160, 540), camera.ToScreen(new Vector2(5, 6)), 0.01f);
        Near(new(5, 6), camera.ToWorld(new(1160, 540)));
        camera.Enabled = false;
        Assert.Null(Camera.Main);
    }

    [Fact]
    public void AScreenEffectGetsTheCamerasPicture()
    {
        Show("<object><SpriteRenderer/></object>", Color.White);
        camera.Object.Add<BlueFilter>();
        Assert.Equal(SKColors.Blue, At(0, 0));
    }

    [Fact]
    public void AnEffectMayShowWhatAnotherCameraFilmsThroughItsOwn()
    {
        // The square is white because the filter multiplies by its tint, which leaves pure blue.
        Show("<object><SpriteRenderer/></object>", Color.White);
        var film = e.Make("<object><Camera/></object>").Need<Camera>();
        film.Target = new RenderTarget(192, 108);
        film.Object.Add<BlueFilter>();
        // The main camera throws its own picture away and shows the film's target. Blue in the
        // middle proves that the film's effect has run before the target is read, and black at x =
        // 4 that its background came along.
        camera.Object.Add<OtherPicture>().Shown = film.Target;
        Assert.Equal((SKColors.Blue, SKColors.Black), (At(0, 0), At(4, 0)));
    }

    /// <summary>Whatever is noted down for nobody waits for somebody to come, with all the pictures in it.</summary>
    [Fact]
    public void AnHourOfAMirrorThatNobodySeesLeavesNothingBehind()
    {
        const int Hour = 3600;
        // The mirrored square stands at y = 40, out of the main camera's view; only eye films it.
        // The sheet would show that film but is switched off, so nobody looks at the target during
        // the loop.
        var (mirrored, sheet) = (Show("""<object pos="0 40"><SpriteRenderer/></object>""", Color.White), Show("""<object scale="10"><SpriteRenderer/></object>""", Color.White));
        var eye = e.Make("""<object pos="0 40"><Camera/></object>""").Need<Camera>();
        sheet.Sprite = Sprite.From(eye.Target = new RenderTarget(192, 108));
        sheet.Enabled = false;
        var freed = 0;
        for (var second = 0; second < Hour; second++)
        {
            // Each second brings a new texture, one drawn frame and a Free. A drawing noted down
            // for the unseen target would still hold the texture's pixels, and freed would fall
            // behind.
            var passing = Plain(SKColors.Red, () => freed++);
            mirrored.Sprite = Sprite.From(passing);
            e.Run(1, 1);
            At(0, 0);
            passing.Free();
        }
        Assert.Equal(Hour, freed);

        mirrored.Sprite = Sprite.From(Plain(SKColors.Lime, static () => { }));
        // Once somebody looks, the sheet must show the present lime picture and not a red one from
        // the loop.
        sheet.Enabled = true;
        Assert.Equal(SKColors.Lime, At(0, 0));
    }

    /// <summary>
    /// A fill replaces the whole target, so an older fill that was never looked at needs its source
    /// no longer. Of ten sources only the last may still be held, which leaves nine freed.
    /// </summary>
    [Fact]
    public void ATargetThatIsFilledAnewForgetsWhatNobodySaw()
    {
        var (target, freed) = (new RenderTarget(16, 9), 0);
        for (var fills = 0; fills < 10; fills++)
        {
            var source = Plain(SKColors.Red, () => freed++);
            target.Fill(source);
            source.Free();
        }
        Assert.Equal(9, freed);
    }

    /// <summary>
    /// The image of 1000 covers 5 units to each side. A quarter fill starts at the left unless told
    /// otherwise, so it ends at x = -2.5; from the top it ends at y = 2.5, and clockwise it is the
    /// upper right quarter. The mask cuts a child reaching 9.5 down to 5. The group's alpha of 0
    /// hides its large image but not the small child that ignores its parents.
    /// </summary>
    [Theory]
    [InlineData("""<Image fill="0.25"/>""", -4, 4, 0, 0)]
    [InlineData("""<Image fill="0.25" fillOrigin="Top"/>""", 0, 4, 0, 0)]
    [InlineData("""<Image fill="0.25" fillOrigin="Clockwise"/>""", 2, 2, -2, 2)]
    [InlineData("""<Mask/><object size="1900 100"><Image/></object>""", 4, 0, 6, 0)]
    [InlineData("""<CanvasGroup alpha="0"/><Image/><object size="100 100"><CanvasGroup ignoresParents="true"/><Image/></object>""", 0, 0, 2, 0)]
    public void AnImageCoversOnlyItsPart(string parts, float shownX, float shownY, float emptyX, float emptyY)
    {
        e.Make($"""<object><Canvas/><object size="1000 1000">{parts}</object></object>""");
        Assert.Equal((SKColors.White, SKColors.Black), (At(shownX, shownY), At(emptyX, emptyY)));
    }

    [Fact]
    public void ACanvasThatWasMadeAloneFillsTheOneItIsPutBelow()
    {
        var view = e.Make("""<object anchors="0 0 1 1" size="0 0"><Canvas/></object>""");
        // The view first lives for two frames as a canvas of its own, so any size it got there
        // must give way to its anchors once it has a parent. Keeping the local values keeps those
        // anchors stretched.
        e.Run(2);
        view.SetParent(e.Make("<object><Canvas/></object>"), keepWorld: false);
        e.Run(2);
        Assert.Equal(Screen.Size, view.Rect.Size);
    }

    /// <summary>
    /// The scale is 0.1 in all three windows and the picture is centred. In 192 by 192 it starts at
    /// row 42, so y is 42 + 1; in 400 by 108 it starts at column 104, so x is 104 + 190.
    /// </summary>
    [Theory]
    [InlineData(192, 108, 190, 1)]
    [InlineData(192, 192, 190, 43)]
    [InlineData(400, 108, 294, 1)]
    public void TheUpperRightCornerIsTheSamePlaceInAnyWindow(int width, int height, int x, int y)
    {
        var corner = e.Make("""<object><Canvas/><object name="c" anchors="1 1" size="100 100"><Image/></object></object>""").Need("c");
        Assert.Equal(new Vector2(1920, 1080), corner.Position.XY);
        using var picture = e.Picture(width, height);
        Assert.Equal(SKColors.White, picture.GetPixel(x, y));
        // The image is centred on the corner, so a quarter of it, 50 by 50 units or 5 by 5 pixels,
        // is on the screen. Anything drawn into the bars beside the picture would raise the count.
        Assert.Equal(25, picture.Pixels.Count(pixel => pixel == SKColors.White));
        Near(new(1900, 1070), new PixelSize(width, height).ToScreen(new(x, y)), 0.01f);
    }

    [Fact]
    public void DrawingInBandsGivesTheSamePicture()
    {
        // A half transparent, turned sprite and large text cross the bands; a strip drawn twice or
        // left out would change many pixels.
        Show("""<object angle="30" scale="7"><SpriteRenderer/></object>""", Red with { A = 0.5f });
        e.Make("""<object><Canvas/><Text content="Bands 带" size="400" alignment="Center"/></object>""");
        using var whole = e.Picture(384, 216);
        using var banded = new BandedSurface(new(384, 216));
        // The same surface is recorded and read three times, so leftovers of an earlier frame
        // would show up too. Up to 20 of the 82944 pixels may differ.
        for (var frame = 0; frame < 3; frame++)
        {
            Renderer.DrawFrame(banded.Record(), new Bounds(0, 0, 384, 216));
            Assert.NotNull(banded.Pixels);
        }
        Assert.InRange(whole.Pixels.Zip(banded.Pixels.Pixels).Count(pair => pair.First != pair.Second), 0, 20);
    }

    [Fact]
    public void WhatHasBeenDrawnOfATargetStaysWhenTheTargetIsDrawnAnew()
    {
        using var screen = new BandedSurface(new(384, 216));
        var target = new RenderTarget(96, 216);
        // Each round paints only the left half of the target, which must start out empty, and
        // notes its image on the screen. Pixels is read after the third round, so the first two
        // images must have kept their colours although the target has been painted over since.
        foreach (var (x, color) in new[] { (0, SKColors.Red), (96, SKColors.Blue), (192, SKColors.Lime) })
        {
            target.BeginDrawing().DrawRect(0, 0, 48, 216, new SKPaint { Color = color });
            screen.Record().DrawImage(target.Image, x, 0, Skia.Hard);
        }
        var row = Enumerable.Range(0, 6).Select(i => screen.Pixels.GetPixel(i * 48 + 20, 150));
        Assert.Equal([SKColors.Red, default, SKColors.Blue, default, SKColors.Lime, default], row);
    }

    /// <param name="freed">Called once nothing holds its pixels any more.</param>
    private static Texture Plain(SKColor color, Action freed)
    {
        // The image made here uses the bitmap's memory without copying it. The bitmap may
        // therefore be disposed only in the release callback, which runs when the last user of the
        // pixels lets go; that is what freed counts.
        var pixels = new SKBitmap(100, 100);
        pixels.Erase(color);
        return new("", () => SKImage.FromPixels(pixels.PeekPixels(), (_, _) =>
        {
            pixels.Dispose();
            freed();
        }));
    }

    /// <summary>
    /// Ignores the camera's own picture. Shown must be set before the first frame is drawn.
    /// </summary>
    private sealed class OtherPicture : Component
    {
        public Texture Shown = null!;

        protected override void OnPostProcess(RenderTarget source, RenderTarget target) => target.Fill(Shown);
    }

    private sealed class BlueFilter : Component
    {
        protected override void OnPostProcess(RenderTarget source, RenderTarget target)
        {
            var material = new Material();
            material.SetColor(Shader.TintColor, Blue);
            target.Fill(source, material);
        }
    }
}
