using SkiaSharp;

namespace Engine2D;

/// <summary>A material's shader, filled with its values. It is kept until one of them changes.</summary>
internal sealed class ShaderProgram
{
    private (Shader?, int, Sprite?, int, Color) builtFor;
    private SKShader? built;

    public SKShader For(Material material, Sprite sprite, SKImage image, Color tint)
    {
        var wanted = (material.Shader, material.Version, sprite, sprite.Texture.Version, tint);
        if (built is not null && builtFor == wanted)
            return built;

        var effect = material.Shader.Effect;
        using var picture = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sprite.Texture.Sampling);
        using var children = new SKRuntimeEffectChildren(effect) { ["image"] = picture };
        using var uniforms = new SKRuntimeEffectUniforms(effect);
        foreach (var name in effect.Uniforms)
        {
            var value = name switch
            {
                "area" => new Vector4(sprite.Rect.Min.X, sprite.Rect.Min.Y, sprite.Rect.Max.X, sprite.Rect.Max.Y),
                "unit" => new Vector4(sprite.Resolution),
                "tint" => tint.Channels,
                _ => material.GetVector(name),
            };
            uniforms[name] = new[] { value.X, value.Y, value.Z, value.W };
        }
        Graphics.Current.Release(built);
        builtFor = wanted;
        return built = Graphics.Current.Hold(effect.ToShader(uniforms, children), this);
    }
}
