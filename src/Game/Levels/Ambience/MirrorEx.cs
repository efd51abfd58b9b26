/*
 * Draws a wall mirror by letting RtCam render into a texture, sized from its view and the screen's
 * proportions, that RenderSprite displays. OnStartup builds the texture and scales the surface to
 * match, OnFrame reapplies texture, opacity and order so that later changes show, and OnTeardown
 * frees the texture.
 */
namespace Duskwharf.LevelEdit;

/// <summary>A mirror on a wall: a camera of its own films what stands before it. That one must not see the mirror.</summary>
[Needs("RenderSprite/MeshRenderer")]
public sealed class MirrorEx : Component
{
    public required Camera RtCam;
    public float Alpha;
    public int SortingOderInLayer;

    /// <summary>Shows it mirrored.</summary>
    public bool NormalDirLeft = true;

    private RenderTarget? rt;
    private MeshRenderer RenderSprite = null!;

    protected override void OnStartup()
    {
        RenderSprite = Object.Need<MeshRenderer>("RenderSprite");
        var halfHeight = RtCam.ViewHalfHeight * Sprite.PixelsPerUnit;
        // With a half height of 200 pixels on a 1920 by 1080 screen this is about 355.6, so the
        // target becomes 711 by 400.
        var halfWidth = halfHeight * Screen.Width / Screen.Height;
        rt = new((int)(2 * halfWidth), (int)(2 * halfHeight), Filter.Point);
        // Back from pixels to units; the negative width is what flips the picture.
        RenderSprite.Object.LocalScale = new(2 * halfWidth / Sprite.PixelsPerUnit * (NormalDirLeft ? -1 : 1), 2 * halfHeight / Sprite.PixelsPerUnit);
        RtCam.Target = rt;
        OnFrame();
    }

    protected override void OnFrame()
    {
        var material = RenderSprite.Material;
        if (material.Has(Shader.MainTexture))
        {
            material.SetTexture(Shader.MainTexture, rt);
            material.SetColor(Shader.TintColor, material.GetColor(Shader.TintColor) with { A = Alpha });
        }
        RenderSprite.Order = SortingOderInLayer;
    }

    protected override void OnTeardown() => rt?.Free();
}
