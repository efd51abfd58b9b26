using SkiaSharp;

namespace Engine2D;

/// <summary>What a program colours: a sprite, in pixels of its texture, or a plain box in the units of its object.</summary>
/// <param name="Area">What may be read of the texture. Like the frame: left, top, right, bottom.</param>
internal readonly record struct Ground(Texture? Texture, Vector4 Area, Vector4 Frame, float Unit)
{
    public static Ground Of(Sprite sprite)
    {
        var (area, frame) = (sprite.Rect, sprite.FrameInPixels);
        return new(sprite.Texture, new(area.Min, area.Max.X, area.Max.Y), new(frame.Min, frame.Max.X, frame.Max.Y), sprite.Resolution);
    }

    public static Ground Of(Bounds box)
    {
        var edges = new Vector4(box.Min.X, box.Max.Y, box.Max.X, box.Min.Y);
        return new(null, edges, edges, 1);
    }
}

/// <summary>A material's shader, filled with its values. It is kept until one of them is another.</summary>
internal sealed class ShaderProgram
{
    // What changes all the time is drawn as it comes.
    private const int DrawsUntilSettled = 10;

    private (Shader?, Ground, int, Color) builtFor;
    private int version;
    private int drawsSinceChange;
    private Vector4[] values = [];
    private SKShader? built;
    private Task<SKImage>? baking;
    private SKImage? baked;

    public SKShader For(Material material, Ground ground, Color tint)
    {
        var wanted = (material.Shader, ground, ground.Texture?.Version ?? 0, tint);
        if (built is null || builtFor != wanted || version != material.Version || material.Shader.UsesTime || material.Shader.Effect.Children.Count > 1)
            Refresh(material, ground, tint, isSameGround: built is not null && builtFor == wanted);
        (builtFor, version) = (wanted, material.Version);
        return built!;
    }

    /// <summary>
    /// What the shader of the last <see cref="For"/> gives, as a picture: the processor runs programs far too slowly for
    /// every frame. None until a worker has made it.
    /// </summary>
    public SKImage? Baked(Bounds pixels, bool atOnce)
    {
        if (baking is null && !atOnce && drawsSinceChange++ < DrawsUntilSettled)
            return null;
        baking ??= StartBaking(new SKPaint { Shader = built, BlendMode = SKBlendMode.Src }, pixels);
        return baking.IsCompletedSuccessfully ? baked ??= Graphics.Current.Hold(baking.Result, this) : null;
    }

    private static Task<SKImage> StartBaking(SKPaint paint, Bounds pixels) => Worker.Run(() =>
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(pixels.Width), (int)MathF.Ceiling(pixels.Height)));
        surface.Canvas.Translate(-pixels.Min.X, -pixels.Min.Y);
        surface.Canvas.DrawPaint(paint);
        paint.Dispose();
        return surface.Snapshot();
    });

    private static SKShader Reader(Texture? texture) => texture?.Image is { } image
        ? image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, texture.Sampling)
        : SKShader.CreateColor(SKColors.White);

    private void Refresh(Material material, Ground ground, Color tint, bool isSameGround)
    {
        var effect = material.Shader.Effect;
        var hasChanged = !isSameGround || effect.Children.Count > 1;
        if (values.Length != effect.Uniforms.Count)
            values = new Vector4[effect.Uniforms.Count];
        for (var i = 0; i < values.Length; i++)
        {
            var value = effect.Uniforms[i] switch
            {
                "area" => ground.Area,
                "frame" => ground.Frame,
                "unit" => new Vector4(ground.Unit),
                "tint" => tint.Channels,
                "time" => material.Shader.UsesTime ? new Vector4((float)Clock.Now) : default,
                var name => material.GetVector(name),
            };
            hasChanged |= values[i] != value;
            values[i] = value;
        }

        // An outline that was switched off and on again is the same outline.
        if (!hasChanged)
            return;

        using var children = new SKRuntimeEffectChildren(effect);
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        using var readers = Scratch<SKShader>.Rent();
        foreach (var name in effect.Children)
        {
            readers.List.Add(Reader(name == "image" ? ground.Texture : material.GetTexture(name)));
            children[name] = readers.List[^1];
        }
        for (var i = 0; i < values.Length; i++)
            uniforms[effect.Uniforms[i]] = new[] { values[i].X, values[i].Y, values[i].Z, values[i].W };
        Graphics.Current.Release(built);
        Graphics.Current.Release(baked);
        (built, baking, baked, drawsSinceChange) = (Graphics.Current.Hold(effect.ToShader(uniforms, children), this), null, null, 0);
        readers.List.ForEach(static reader => reader.Dispose());
    }
}
