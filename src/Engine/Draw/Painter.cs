using SkiaSharp;

namespace Engine2D;

/// <summary>
/// Puts sprites onto a surface in the cheapest way that gives the same picture; docs/performance.md tells what each
/// way is worth. Borrow one with <see cref="Begin"/> and dispose it to finish.
/// </summary>
internal sealed class Painter : IDisposable
{
    private static readonly PerWorld<Stack<Painter>> spare = new(() => []);

    private readonly SKPaint paint = new();
    private readonly SpriteBatch batch = new();
    private readonly bool isSoftware = Graphics.Current.IsSoftware;
    private SKCanvas canvas = null!;
    private bool keepsCopies;
    private Bounds appliedClip;
    private (CutMask? Mask, Matrix3x2 View) cut;

    /// <summary>From the world to the pixels of the surface. At the start the world is the reference screen.</summary>
    public Matrix3x2 View { get; set; }

    /// <summary>In pixels of the surface.</summary>
    public Bounds Clip { get; set; }

    /// <summary>Passes over pictures that are not decoded yet, and has that done. For a drawing that nobody will see.</summary>
    public bool NeverWaits { get; set; }

    /// <summary>Smooths no picture, whatever it asks for, and puts each onto whole pixels.</summary>
    public bool IsHard { get; set; }

    /// <summary>Cuts what is drawn from now on.</summary>
    public CutMask? Cut
    {
        set
        {
            if (cut.Mask == value)
                return;
            batch.Flush(canvas);
            canvas.Restore();
            cut.Mask?.End(canvas, cut.View);
            cut = (value, View);
            value?.Begin(canvas, View);
            canvas.Save();
            appliedClip = default;
        }
    }

    /// <param name="isScreen">The same things will be drawn here again and again, so that preparing them pays.</param>
    public static Painter Begin(SKCanvas canvas, Bounds area, bool isScreen = false)
    {
        var painter = spare.Value.TryPop(out var used) ? used : new Painter();
        painter.canvas = canvas;
        (painter.keepsCopies, painter.NeverWaits, painter.IsHard) = (isScreen && painter.isSoftware, false, false);
        painter.View = new(area.Width / Screen.Width, 0, 0, -area.Height / Screen.Height, area.Min.X, area.Max.Y);
        (painter.Clip, painter.appliedClip) = (area, default);
        canvas.Save();
        return painter;
    }

    /// <summary>True when solid pixels are still solid after being drawn like this.</summary>
    public static bool LeavesSolid(Color color, Material? material) => color.A >= 1 && (material is null
        || (material.Blend == Blend.Normal && material.Shader.IsIdle(material) && material.GetColor(Shader.TintColor).A >= 1
            && material.GetTexture(Shader.MainTexture) is null));

    /// <summary>True when something of the box may be seen.</summary>
    public bool Sees(Bounds box, Matrix3x2 toWorld) => box.Transformed(toWorld * View).Overlaps(Clip);

    /// <summary>The canvas, ready to be drawn on in an object's own coordinates.</summary>
    public SKCanvas Canvas(Matrix3x2 toWorld) => Direct(toWorld * View);

    /// <summary>The one paint, set up afresh.</summary>
    public SKPaint Paint(Color color, SKBlendMode blend = SKBlendMode.SrcOver)
    {
        paint.Color = color.ToSkia();
        paint.BlendMode = blend;
        return paint;
    }

    /// <param name="ground">What the material's program takes for the whole, if the box is only a part.</param>
    public void DrawBox(Bounds box, Matrix3x2 toWorld, Color color, Material? material = null, Bounds? ground = null)
    {
        if (material is not null)
            color *= material.GetColor(Shader.TintColor);
        if (color.A <= 0)
            return;
        var blend = (material?.Blend ?? Blend.Normal).ToSkia();
        if (material is null || material.Shader.IsIdle(material))
            Canvas(toWorld).DrawRect(box.ToSkia(), Paint(color, blend));
        else
            DrawEffect(box, toWorld * View, (material.Program ??= new()).For(material, Ground.Of(ground ?? box), color), blend);
    }

    /// <summary>The triangles bring their colours along, and places on the picture in pixels of its texture.</summary>
    public void DrawVertices(SKVertices vertices, Matrix3x2 toWorld, Sprite? picture, Material? material)
    {
        var target = Canvas(toWorld);
        Paint(Color.White, (material?.Blend ?? Blend.Normal).ToSkia());
        if (picture is not null && material is not null && !material.Shader.IsIdle(material))
        {
            paint.Shader = (material.Program ??= new()).For(material, Ground.Of(picture), Color.White);
            target.DrawVertices(vertices, SKBlendMode.Modulate, paint);
        }
        else if (picture?.Texture.Image is { } image)
        {
            using var reader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, picture.Texture.Sampling);
            paint.Shader = reader;
            target.DrawVertices(vertices, SKBlendMode.Modulate, paint);
        }
        else
        {
            target.DrawVertices(vertices, SKBlendMode.Dst, paint);
        }
        paint.Shader = null;
    }

    /// <summary>Fills a box with copies of the sprite, from the lower left corner.</summary>
    public void DrawTiles(Sprite sprite, Bounds box, Vector2 tile, Matrix3x2 toWorld, Color color, Material? material)
    {
        for (var y = box.Min.Y; y < box.Max.Y && tile.Y > 0; y += tile.Y)
        {
            for (var x = box.Min.X; x < box.Max.X && tile.X > 0; x += tile.X)
            {
                var part = Vector2.Min(Vector2.One, (box.Max - new Vector2(x, y)) / tile);
                DrawSprite(sprite, new Bounds(x, y, tile.X, tile.Y), toWorld, color, material, part == Vector2.One ? null : new(Vector2.Zero, part));
            }
        }
    }

    /// <summary>Stretches the middle of a sprite over a box, and keeps its rim as wide as it is.</summary>
    /// <param name="filled">The part of the box to draw.</param>
    /// <param name="pixel">The measure of one of the sprite's own pixels in the box.</param>
    public void DrawSliced(Sprite sprite, Bounds box, Bounds filled, float pixel, Matrix3x2 toWorld, Color color, Material? material)
    {
        var rim = sprite.Border;
        var measure = Math.Min(pixel, Math.Min(box.Width / rim.Size.X, box.Height / rim.Size.Y));
        var middle = OnWholePixels(new Edges(rim.Left * measure, rim.Bottom * measure, rim.Right * measure, rim.Top * measure).Inside(box), toWorld * View);
        var ownMiddle = rim.Inside(new Bounds(Vector2.Zero, sprite.NativeSize));
        ReadOnlySpan<Vector2> to = [box.Min, middle.Min, middle.Max, box.Max];
        ReadOnlySpan<Vector2> from = [Vector2.Zero, ownMiddle.Min / sprite.NativeSize, ownMiddle.Max / sprite.NativeSize, Vector2.One];
        var isTurned = toWorld.M12 != 0 && color is { R: 1, G: 1, B: 1 } && material is null;
        for (var cell = 0; cell < 9; cell++)
        {
            var (source, target) = (Cell(from, cell), Cell(to, cell));
            if (source.IsEmpty || !target.Overlaps(filled))
                continue;
            // The frame that the whole sprite would have if all of it were stretched like this cell.
            var size = target.Size / source.Size;
            var corner = target.Min - source.Min * size;
            var shown = target.Intersect(filled);
            var part = new Bounds((shown.Min - corner) / size, (shown.Max - corner) / size);
            var frame = new Bounds(corner, corner + size);
            if (isTurned)
                DrawCell(sprite, part, shown.Intersect(frame.Part(sprite.Filled)), toWorld, color);
            else
                DrawSprite(sprite, frame, toWorld, color, material, part);
        }

        static Bounds Cell(ReadOnlySpan<Vector2> lines, int cell) =>
            new(new Vector2(lines[cell % 3].X, lines[cell / 3].Y), new Vector2(lines[cell % 3 + 1].X, lines[cell / 3 + 1].Y));
    }

    /// <param name="frame">Where the sprite's frame lies, in the object's coordinates.</param>
    /// <param name="part">The fractions of the frame to draw; all of it by default.</param>
    public void DrawSprite(Sprite sprite, Bounds frame, Matrix3x2 toWorld, Color color, Material? material, Bounds? part = null)
    {
        if (material is not null)
        {
            color *= material.GetColor(Shader.TintColor);
            if (material.GetTexture(Shader.MainTexture) is { } replacement)
                sprite = Sprite.From(replacement);
        }
        var pixels = part is null ? sprite.Rect : sprite.PixelsIn(part.Value);
        if (color.A <= 0 || pixels.IsEmpty)
            return;
        var effect = material is not null && !material.Shader.IsIdle(material) ? material : null;
        if (effect is not null)
            pixels = pixels.Grown(effect.Shader.Reach(effect) * sprite.Resolution);
        var toSurface = sprite.PixelsTo(frame) * toWorld * View;
        var shown = pixels.Transformed(toSurface);
        if (!shown.Overlaps(Clip))
        {
            if (keepsCopies && sprite.ShownCopy is not { IsMade: true } && shown.Overlaps(Clip.Grown(Clip.Width / 4)))
                sprite.Texture.ComeNear();
            return;
        }
        if (NeverWaits && !(keepsCopies && sprite.ShownCopy is { IsMade: true }) && !sprite.Texture.Prepare())
            return;

        var blend = (material?.Blend ?? Blend.Normal).ToSkia();
        if (effect is not null)
        {
            var program = effect.Program ??= new();
            var shader = program.For(effect, Ground.Of(sprite), color);
            if (keepsCopies && part is null && program.Baked(pixels, atOnce: effect.Shader.AddsToSprite) is { } baked)
                Direct(toSurface).DrawImage(baked, pixels.Min.X, pixels.Min.Y, sprite.Texture.Sampling, Paint(Color.White, blend));
            else if (keepsCopies && part is null && effect.Shader.AddsToSprite)
                DrawPart(sprite, sprite.Rect, toSurface, color, blend);
            else
                DrawEffect(pixels, toSurface, shader, blend);
        }
        else if (keepsCopies && part is null && color is { R: 1, G: 1, B: 1 } && ShownCopy.Of(sprite, toSurface, shown) is { } copy)
        {
            var (corner, size) = (Vector2.Round(shown.Min), Vector2.Round(shown.Size));
            if (size == new Vector2(copy.Width, copy.Height))
                Direct(Matrix3x2.Identity).DrawImage(copy, corner.X, corner.Y, Skia.Hard, Paint(color, blend));
            else
                Direct(Matrix3x2.Identity).DrawImage(copy, shown.ToSkia(), Skia.Smooth, Paint(color, blend));
        }
        else
        {
            ApplyClip();
            DrawPart(sprite, pixels, toSurface, color, blend);
        }
    }

    /// <summary>Until <see cref="EndWedge"/>, draws only in a slice of the box that starts at its top and runs counter-clockwise.</summary>
    public void BeginWedge(Bounds box, Matrix3x2 toWorld, float degrees)
    {
        using var outline = new SKPathBuilder();
        outline.MoveTo(box.Center.X, box.Center.Y);
        outline.ArcTo(Bounds.Around(box.Center, box.Size * 2).ToSkia(), 90, degrees, forceMoveTo: false);
        using var wedge = outline.Detach();
        Canvas(toWorld).Save();
        canvas.ClipPath(wedge, antialias: true);
    }

    public void EndWedge()
    {
        batch.Flush(canvas);
        canvas.Restore();
    }

    public void Dispose()
    {
        Cut = null;
        batch.Flush(canvas);
        canvas.Restore();
        spare.Value.Push(this);
    }

    private SKSamplingOptions SamplingOf(Sprite sprite) => IsHard ? Skia.Hard : sprite.Texture.Sampling;

    /// <summary>Of cells that meet in the middle of a pixel, neither may fill it.</summary>
    private static Bounds OnWholePixels(Bounds box, Matrix3x2 toSurface)
    {
        var (scale, origin) = (new Vector2(toSurface.M11, toSurface.M22), toSurface.Translation);
        return toSurface is { M12: 0, M21: 0, M11: not 0, M22: not 0 } ? new(Near(box.Min), Near(box.Max)) : box;

        Vector2 Near(Vector2 corner) => (Vector2.Round(corner * scale + origin) - origin) / scale;
    }

    // All cells share one matrix. With one each, rounding leaves gaps between neighbours that are turned.
    private void DrawCell(Sprite sprite, Bounds part, Bounds box, Matrix3x2 toWorld, Color color)
    {
        var pixels = sprite.PixelsIn(part);
        if (color.A <= 0 || pixels.IsEmpty || box.IsEmpty || (NeverWaits && !sprite.Texture.Prepare()) || sprite.Texture.Image is not { } image)
            return;
        var target = new SKRect(box.Min.X, -box.Max.Y, box.Max.X, -box.Min.Y);
        Direct(Matrix3x2.CreateScale(1, -1) * toWorld * View).DrawImage(image, pixels.ToSkia(), target, SamplingOf(sprite), Paint(color));
    }

    private void DrawPart(Sprite sprite, Bounds pixels, Matrix3x2 toSurface, Color color, SKBlendMode blend)
    {
        if (sprite.Texture.Image is not { } image)
            return;
        if (IsHard)
        {
            var corner = Vector2.Transform(pixels.Min, toSurface);
            toSurface *= Matrix3x2.CreateTranslation(Vector2.Round(corner) - corner);
        }
        // The processor has a loop of its own for plain pictures, and takes three times as long when they come in a batch.
        if (isSoftware && color is { R: 1, G: 1, B: 1 })
            Direct(toSurface).DrawImage(image, pixels.ToSkia(), pixels.ToSkia(), SamplingOf(sprite), Paint(color, blend));
        else
            batch.Add(canvas, image, SamplingOf(sprite), blend, pixels, toSurface, color);
    }

    private void DrawEffect(Bounds box, Matrix3x2 toSurface, SKShader shader, SKBlendMode blend)
    {
        var target = Direct(toSurface);
        Paint(Color.White, blend).Shader = shader;
        target.DrawRect(box.ToSkia(), paint);
        paint.Shader = null;
    }

    private SKCanvas Direct(Matrix3x2 toSurface)
    {
        ApplyClip();
        batch.Flush(canvas);
        canvas.SetMatrix(toSurface.ToSkia());
        return canvas;
    }

    private void ApplyClip()
    {
        if (appliedClip == Clip)
            return;
        batch.Flush(canvas);
        canvas.Restore();
        canvas.Save();
        canvas.ClipRect(Clip.ToSkia());
        appliedClip = Clip;
    }
}
