namespace Duskwharf;

/// <summary>Draws its camera's finished picture through a shader.</summary>
public abstract class PostEffectBase : Component
{
    public Shader? shader;

    private Material? _material;

    /// <summary>None while there is no shader that this machine can run.</summary>
    public Material? _Material => _material ??= GenerateMaterial(shader);

    public static Material? GenerateMaterial(Shader? shader) => shader is null ? null : new Material(shader);

    protected virtual void SetValues(Material material) { }

    protected sealed override void OnPostProcess(RenderTarget source, RenderTarget target)
    {
        target.Fill(source);
        if (_Material is not { } material)
            return;
        SetValues(material);
        target.Overlay(source, material);
    }
}

/// <summary>Smears the picture away from a point, as when she gets up too fast.</summary>
public class RadialBlurEffect : PostEffectBase
{
    public float blurFactor = 1;

    /// <summary>In fractions of the screen.</summary>
    public Vector2 blurCenter = new(0.5f);

    protected override void SetValues(Material material)
    {
        material.SetFloat("_BlurFactor", blurFactor);
        material.SetVector("_BlurCenter", new(blurCenter, 0, 0));
    }
}

/// <summary>The same, with red, green and blue smeared by different amounts.</summary>
public sealed class RadialBlurEffect_ColorOffset : RadialBlurEffect
{
    public float uv_R_Offset = 1, uv_G_Offset = 1, uv_B_Offset = 1;

    protected override void SetValues(Material material)
    {
        base.SetValues(material);
        material.SetVector("_UV_Offset", new(uv_R_Offset, uv_G_Offset, uv_B_Offset, 0));
    }
}
