/*
 * Checks lines, meshes, masks, tiles, bordered sprites, particles, lenses, shaders from content
 * files and the smoothing between physics steps. A test builds a piece from XML and compares a
 * pixel it must cover with one it must leave black, through At, where one unit is ten pixels. The
 * tests for gaps draw larger pictures and search whole areas. Particles and bodies need time, so
 * those tests run the engine before they look.
 */
using SkiaSharp;

namespace Engine2D.Tests;

/// <summary>Lines, masks, particles and the other pieces that puzzles are drawn with.</summary>
public sealed class PieceTests : PictureTest
{
    /// <summary>
    /// Closing the line adds the leg from (3, 4) back to (-3, 0), which passes through (0, 2). A
    /// flat end stops at x = 3, the usual one reaches half the width further, to 4. Without
    /// triangles a mesh fills its outline; 0 1 2 leaves just the lower right half.
    /// </summary>
    [Theory]
    [InlineData("""<LineRenderer width="1" points="-3 0, 3 0, 3 4"/>""", 0, 0, 0, 2)]
    [InlineData("""<LineRenderer width="1" points="-3 0, 3 0, 3 4" closed="true"/>""", 0, 2, 0, 4)]
    [InlineData("""<LineRenderer width="2" points="-3 0, 3 0" ends="Flat"/>""", 2.8f, 0.7f, 3.3f, 0)]
    [InlineData("""<LineRenderer width="2" points="-3 0, 3 0"/>""", 3.3f, 0, 4.2f, 0)]
    [InlineData("""<MeshRenderer points="0 0, 4 0, 4 4, 0 4"/>""", 1, 3, -1, 1)]
    [InlineData("""<MeshRenderer points="0 0, 4 0, 4 4, 0 4" triangles="0 1 2"/>""", 3, 1, 1, 3)]
    public void AShapeLiesWhereItsPointsSay(string component, float shownX, float shownY, float emptyX, float emptyY)
    {
        e.Make($"<object>{component}</object>");
        Assert.Equal((SKColors.White, SKColors.Black), (At(shownX, shownY), At(emptyX, emptyY)));
    }

    [Fact]
    public void ALineFollowsItsListAndItsObjectUnlessItsPointsLieInTheWorld()
    {
        var line = e.Make("""<object pos="0 4"><LineRenderer width="1" points="0 0, 2 0"/></object>""").Need<LineRenderer>();
        Assert.Equal(SKColors.White, At(1, 4));
        // The list is live: changing a point in place moves the line with no further call. It now
        // runs from (0, 4) down to (0, 2), and with InWorld from (0, 0) to (0, -2).
        line.Points[1] = new(0, -2);
        Assert.Equal((SKColors.Black, SKColors.White), (At(1, 4), At(0, 3)));
        line.InWorld = true;
        Assert.Equal((SKColors.Black, SKColors.White), (At(0, 3), At(0, -1)));
    }

    /// <summary>
    /// A mask of 2 by 2 reaches 1 to each side, and a pivot at its left edge moves it to x from 0
    /// to 2. A mask with a sprite cuts along the picture's shape, so the corner at (3.5, 3.5)
    /// counts as outside.
    /// </summary>
    [Theory]
    [InlineData("""<SpriteMask size="2 2"/>""", 0.5f, 0, 1.5f, 0)]
    [InlineData("""<SpriteMask size="2 2" pivot="0 0.5"/>""", 1.5f, 0, -0.5f, 0)]
    [InlineData("""<SpriteMask size="2 2" outside="true"/>""", 1.5f, 0, 0.5f, 0)]
    [InlineData("""<SpriteMask sprite="wharf/bollard" size="8 8"/>""", 0, 1, 3.5f, 3.5f)]
    [InlineData("""<SpriteMask sprite="wharf/bollard" size="8 8" outside="true"/>""", 3.5f, 3.5f, 0, 1)]
    public void AMaskCutsWhatLiesBelowItAndNothingElse(string mask, float shownX, float shownY, float emptyX, float emptyY)
    {
        Show($"""<object>{mask}<object><SpriteRenderer size="8 8"/></object></object>""", Red);
        // This square is no child of the mask. The cases with outside="false" by default would cut
        // it away if the mask worked on everything.
        Show("""<object pos="-6 0"><SpriteRenderer/></object>""", Blue);
        Assert.Equal((SKColors.Red, SKColors.Black, SKColors.Blue), (At(shownX, shownY), At(emptyX, emptyY), At(-6, 0)));
    }

    [Fact]
    public void ATurnedMaskInsideAnotherIsCutByBoth()
    {
        // The outer mask lets y through from -1 to 1. The inner one, turned by 45 degrees, reaches
        // 2.83 along the axes, so (0, 2) is lost to the outer and (3.5, 0) to the inner.
        Show("""<object><SpriteMask size="9 2"/><object angle="45"><SpriteMask size="4 4"/><object><SpriteRenderer size="9 9"/></object></object></object>""", Red);
        Assert.Equal((SKColors.Red, SKColors.Black, SKColors.Black), (At(2.5f, 0), At(0, 2), At(3.5f, 0)));
    }

    [Fact]
    public void TilesKeepTheirSizeAndTheLastIsCut()
    {
        using var half = new SKBitmap(100, 100);
        half.Erase(SKColors.White);
        half.Erase(SKColors.Red, SKRectI.Create(50, 100));
        var tiles = Show("""<object><SpriteRenderer tiled="true" size="4.4 1"/></object>""", Color.White);
        tiles.Sprite = Sprite.From(Texture.FromPng(half.Encode(SKEncodedImageFormat.Png, 100).ToArray())!);
        // The row starts at -2.2 and is read every half tile from 0.25 into the first, so red and
        // white take turns. The fifth tile is cut to 0.4, which still shows its red; the tenth
        // look lies past the end at 2.2.
        var row = string.Concat(Enumerable.Range(0, 10).Select(i => At(-1.95f + i * 0.5f, 0) is { Blue: 0, Red: 0 } ? '-' : At(-1.95f + i * 0.5f, 0) == SKColors.Red ? 'r' : 'w'));
        Assert.Equal("rwrwrwrwr-", row);
    }

    [Fact]
    public void ATurnedSpriteWithABorderHasNoGaps()
    {
        var card = Show("""<object><SpriteRenderer sliced="true" size="3 4"/></object>""", Color.White);
        card.Sprite = new("card", square.Texture, square.Rect, square.Pivot, square.NativeSize) { Border = new(45, 45, 45, 45) };
        // So far from the origin floats are coarse, about 0.00024 apart, which would open cracks
        // between the nine parts if their edges were rounded separately.
        card.Object.Position = camera.Object.Position = new(0, -4000, 0);
        for (var step = 1; step < 40; step++)
        {
            card.Object.Angle = step / 4f;
            using var picture = e.Picture(1920, 1080);
            // At 100 pixels to the unit the card reaches 150 by 200 from its middle. The searched
            // 110 by 160 stays inside it at all angles up to 9.75 degrees, so any pixel that is
            // not white is a gap.
            var gaps = from x in Enumerable.Range(-110, 220)
                       from y in Enumerable.Range(-160, 320)
                       where picture.GetPixel(960 + x, 540 + y) != SKColors.White
                       select (x, y);
            Assert.Equal([], gaps);
        }
    }

    [Theory]
    [InlineData(960, 540)]
    [InlineData(1366, 768)]
    public void AnImageWithABorderHasNoGapsInASmallWindow(int width, int height)
    {
        var button = e.Make("<object><Canvas/><object><Image/></object></object>").GetBelow<Image>()!;
        button.Sprite = new("button", square.Texture, square.Rect, square.Pivot, square.NativeSize) { Border = new(21, 22, 23, 24) };
        // The forty sizes and places make the borders fall on ever different fractions of a pixel,
        // at a scale of 0.5 or about 0.71.
        for (var step = 0; step < 40; step++)
        {
            button.Object.Rect.Size = new(201 + step, 78 + step % 7);
            button.Object.Rect.AnchoredPosition = new(step * 13 % 7, step * 3.5f);
            using var picture = e.Picture(width, height);
            // Four units are taken off each side so that the soft outer edge is not mistaken for a
            // gap. Bounds count upwards and picture rows downwards, hence height - 1 - y.
            var (scale, inside) = (width / (float)Screen.Width, button.Object.Rect.Bounds.Grown(-4));
            var gaps = from x in Enumerable.Range((int)(inside.Min.X * scale), (int)(inside.Width * scale))
                       from y in Enumerable.Range((int)(inside.Min.Y * scale), (int)(inside.Height * scale))
                       where picture.GetPixel(x, height - 1 - y) != SKColors.White
                       select (step, x, y);
            Assert.Equal([], gaps);
        }
    }

    [Fact]
    public void ParticlesComeAtTheirRateAndEndAfterTheirLife()
    {
        var steam = e.Make("""<object><ParticleSystem rate="20" burst="5" life="0.5 0.5" speed="2 2" size="1 1"/></object>""").Need<ParticleSystem>();
        steam.Sprite = square;
        // The burst is there before the first step. Later 20 a second living 0.5 seconds keep
        // about 10 alive, and the burst is long gone.
        Assert.Equal(5, steam.Count);
        e.RunSeconds(2);
        Assert.InRange(steam.Count, 9, 11);
        Assert.True(At(0, 0.3f).Red > 100);
        // Stop ends the supply but lets living particles finish: a quarter second later about half
        // are left, and after their full life none, which also ends IsPlaying.
        steam.Stop();
        e.RunSeconds(0.25);
        Assert.InRange(steam.Count, 4, 6);
        e.RunSeconds(0.5);
        Assert.Equal((0, false), (steam.Count, steam.IsPlaying));
    }

    [Theory]
    [InlineData("false", 0)]
    [InlineData("true", 5)]
    public void ParticlesStayBehindUnlessTheyAreAttached(string attached, float seenAt)
    {
        var sparks = e.Make($"""<object><ParticleSystem burst="1" life="9 9" speed="0 0" size="1 1" attached="{attached}" endColor="#FFFFFF"/></object>""").Need<ParticleSystem>();
        sparks.Sprite = square;
        // The particle has no speed, so it stays at 0 where it was born unless it is attached and
        // goes along to 5. The other of the two places must be empty.
        sparks.Object.Position = new(5, 0, 0);
        Assert.Equal((SKColors.White, SKColors.Black), (At(seenAt, 0), At(5 - seenAt, 0)));
    }

    /// <summary>
    /// Both lenses cover 4 units, reaching 2 to each side. At a zoom of 3 the red square's edge
    /// moves from 0.5 to 1.5, while 2.2 lies outside the glass.
    /// </summary>
    [Theory]
    [InlineData("""<object><Lens size="4 4" zoom="3" order="1"/></object>""")]
    [InlineData("""<object><Canvas/><object><Lens size="400 400" zoom="3"/></object></object>""")]
    public void ALensMagnifiesWhatLiesUnderItAndRevealsItsLayers(string lens)
    {
        Show("""<object><SpriteRenderer/></object>""", Red);
        Show("""<object pos="-0.5 0" layer="IgnoreRender"><SpriteRenderer size="0.2 0.2"/></object>""", Blue);
        Assert.Equal(SKColors.Black, At(1, 0));
        var glass = e.Make(lens).GetBelow<Lens>()!;
        Assert.Equal((SKColors.Red, SKColors.Red, SKColors.Black), (At(1, 0), At(-1.5f, 0), At(2.2f, 0)));
        // The blue square at -0.5 is on a layer the camera leaves out; through the lens it appears
        // at -1.5 once that layer is revealed.
        glass.Reveals = Layers.Mask("IgnoreRender");
        Assert.Equal(SKColors.Blue, At(-1.5f, 0));
        (glass.Zoom, glass.Blur) = (1, 10);
        Assert.InRange(At(0.6f, 0).Red, 20, 220);
    }

    [Fact]
    public void TheContentBringsItsOwnShadersForSpritesAndPlainBoxes()
    {
        // Place runs from 0 to 1 across the shape with y upwards, so the condition keeps the upper
        // left quarter. Both files are added before the XML that names the material.
        e.AddFile("materials/half.sksl", "uniform float4 _Edge;\nhalf4 main(float2 p) { return premultiplied(tint) * half(place(p).x < _Edge.x && place(p).y > 0.5); }");
        e.AddFile("materials/half.xml", """<material shader="half"><float name="_Edge" value="0.5"/></material>""");
        Show("""<object><SpriteRenderer size="4 4" material="half"/></object>""", Red);
        // The box spans x from 3 to 7 in world units, so (4, 1) is its upper left quarter, like
        // (-1, 1) for the sprite.
        e.Make("""<object><Canvas/><object pos="500 0" size="400 400"><Image material="half" color="#0000FF"/></object></object>""");
        Assert.Equal((SKColors.Red, SKColors.Black, SKColors.Black), (At(-1, 1), At(1, 1), At(-1, -1)));
        Assert.Equal((SKColors.Blue, SKColors.Black, SKColors.Black), (At(4, 1), At(6, 1), At(4, -1)));
    }

    /// <summary>
    /// The position in the message counts lines of the content file itself. A shader that fails
    /// gives null and exactly one logged error.
    /// </summary>
    [Theory]
    [InlineData("half4 main(float2 p) {\n return nothing;\n}", "materials/broken.sksl(2,1): unknown identifier 'nothing'")]
    [InlineData("uniform float _Size;\nhalf4 main(float2 p) { return half4(_Size); }", "materials/broken.sksl(1,1): every uniform must be a float4")]
    public void ABrokenShaderNamesItsLine(string program, string message)
    {
        e.AddFile("materials/broken.sksl", program);
        Assert.Null(Shader.Find("broken"));
        Assert.Contains(message, Assert.Single(Errors()));
    }

    [Fact]
    public void WhatMovesInPhysicsStepsIsSeenBetweenThemAndAJumpAtOnce()
    {
        var body = e.Make("""<object><Body kind="Kinematic" velocity="5 0"/><object><SpriteRenderer/></object></object>""").Need<Body>();
        body.Object.GetBelow<SpriteRenderer>()!.Sprite = square;
        // Three steps at speed 5 bring the body to 0.3, so a step is 0.02 seconds. Half a step
        // later no new one is due, and the shown place lies halfway between 0.2 and 0.3.
        StepPhysics(3);
        e.Step(Clock.PhysicsStep / 2);
        Near(0.3f, body.Object.Position.X);
        Near(0.25f, body.ShownPosition.X);
        // A place set by hand must not be blended with the old one. The square then spans 3.5 to
        // 4.5, so 4.4 is white only if the jump is shown in full.
        body.Object.Position = new(4, 0, 0);
        Near(4, body.ShownPosition.X);
        Assert.Equal(SKColors.White, At(4.4f, 0));
    }
}
