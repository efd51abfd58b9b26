namespace Duskwharf;

/// <summary>Makes its camera draw coarse pixels, which a second camera then puts on the screen.</summary>
public sealed class CameraRenderImage : SceneSingleton<CameraRenderImage>
{
    /// <summary>The part of the screen's width and height at which it draws.</summary>
    public float lowPixelRatio = 0.5f;

    /// <summary>Carries a camera and a <see cref="PixelCamera"/>.</summary>
    public required SceneObject lowPixelModeCamera;

    private RenderTarget? lowPixelRenderTexture;

    public static CameraRenderImage? Ins => Instance;

    [NotData]
    public bool LowPixelMode
    {
        get;
        set => (Object.Need<Camera>().Target, lowPixelModeCamera.Active) = ((field = value) ? lowPixelRenderTexture : null, value);
    }

    protected override void OnStartup()
    {
        lowPixelRenderTexture = new((int)(lowPixelRatio * Screen.Width), (int)(lowPixelRatio * Screen.Height), Filter.Point) { TakesHardPixels = true };
        lowPixelModeCamera.Need<PixelCamera>().InputTexture = lowPixelRenderTexture;
        LowPixelMode = true;
    }

    protected override void OnTeardown() => lowPixelRenderTexture?.Free();
}
