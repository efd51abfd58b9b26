using SkiaSharp;

namespace Engine2D;

/// <summary>A material's shader, filled with its values. It is kept until one of them is another.</summary>
internal sealed class ShaderProgram
{
    private (Shader?, Sprite?, int, Color) builtFor;
    private int version;
    private Vector4[] values = [];
    private SKShader? built;
    private Task<SKImage>? baking;
    private SKImage? baked;

    public SKShader For(Material material, Sprite sprite, SKImage image, Color tint)
    {
        var wanted = (material.Shader, sprite, sprite.Texture.Version, tint);
        if (built is null || builtFor != wanted || version != material.Version)
            Refresh(material, sprite, image, tint, isSameSprite: built is not null && builtFor == wanted);
        (builtFor, version) = (wanted, material.Version);
        return built!;
    }

    /// <summary>
    /// What the shader of the last <see cref="For"/> gives, as a picture: the processor runs programs far too slowly for
    /// every frame. None until a worker has made it.
    /// </summary>
    public SKImage? Baked(Bounds pixels)
    {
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

    private void Refresh(Material material, Sprite sprite, SKImage image, Color tint, bool isSameSprite)
    {
        var effect = material.Shader.Effect;
        var before = values;
        values =
        [
            .. effect.Uniforms.Select(name => name switch
            {
                "area" => new Vector4(sprite.Rect.Min.X, sprite.Rect.Min.Y, sprite.Rect.Max.X, sprite.Rect.Max.Y),
                "unit" => new Vector4(sprite.Resolution),
                "tint" => tint.Channels,
                _ => material.GetVector(name),
            }),
        ];

        // An outline that was switched off and on again is the same outline.
        if (isSameSprite && values.SequenceEqual(before))
            return;

        using var picture = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sprite.Texture.Sampling);
        using var children = new SKRuntimeEffectChildren(effect) { ["image"] = picture };
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        foreach (var (name, value) in effect.Uniforms.Zip(values))
            uniforms[name] = new[] { value.X, value.Y, value.Z, value.W };
        Graphics.Current.Release(built);
        Graphics.Current.Release(baked);
        (built, baking, baked) = (Graphics.Current.Hold(effect.ToShader(uniforms, children), this), null, null);
    }
}
