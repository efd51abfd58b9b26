namespace Duskwharf;

/// <summary>A sheet of water that shows a reflection and goes along with the view.</summary>
public sealed class WaterEx : Component
{
    /// <summary>With none, it follows the main camera.</summary>
    public SceneObject? _BindCameraTarget;

    /// <summary>Draws the reflection into a picture of its own.</summary>
    public Camera? ReflexCamera;

    private Material _MyMaterial = null!;

    /// <summary>With none, the sheet shows nothing but itself.</summary>
    [NotData]
    public RenderTarget? _Reflex { get; set; }

    // A sprite will do as well, and the processor draws it ten times as fast as a mesh.
    protected override void OnCreate() => _MyMaterial = Object.Need<SortedDrawable>().Material;

    protected override void OnStartup() => _Reflex ??= ReflexCamera?.Target;

    // As late as its camera, or the reflection would slide whenever the view moves.
    protected override void OnLateFrame()
    {
        WaterCamera.Follow(Object, _BindCameraTarget);
        if (_MyMaterial.Has(Shader.MainTexture))
            _MyMaterial.SetTexture(Shader.MainTexture, _Reflex);
    }
}

/// <summary>A sheet of water that shows the coarse picture of its own camera.</summary>
public sealed class WaterPixel : Component
{
    public required WaterPixelCamera MyPixelCamera;

    private Material _MyMaterial = null!;
    private RenderTarget? _Reflex;

    protected override void OnCreate() => _MyMaterial = Object.Need<MeshRenderer>().Material;

    protected override void OnStartup() => _Reflex = MyPixelCamera.GetTexture();

    protected override void OnFrame()
    {
        if (_Reflex is not null && _MyMaterial.Has(Shader.MainTexture))
            _MyMaterial.SetTexture(Shader.MainTexture, _Reflex);
    }
}

/// <summary>Goes sideways with the player's camera, and stays at its height.</summary>
public sealed class WaterCamera : Component
{
    /// <summary>With none, it follows the main camera.</summary>
    public SceneObject? BindPlayerCamera;

    internal static void Follow(SceneObject follower, SceneObject? camera)
    {
        if ((camera ?? Camera.Main?.Object) is { } leader)
            follower.Position = follower.Position with { X = leader.Position.X };
    }

    // The player's camera moves in the late part of a frame too, and a reflection must not lag behind it.
    protected override void OnLateFrame() => Follow(Object, BindPlayerCamera);
}

/// <summary>Makes its camera draw coarse pixels into a picture of its own.</summary>
public sealed class WaterPixelCamera : Component
{
    /// <summary>The part of the screen's width and height at which it draws.</summary>
    public float lowPixelRatio = 0.5f;

    /// <summary>Smooth lets them run into each other, as on a wet road.</summary>
    public Filter filter = Filter.Point;

    private RenderTarget? lowPixelRenderTexture;

    public RenderTarget? GetTexture() => lowPixelRenderTexture;

    protected override void OnCreate() => Object.Need<Camera>().Target = lowPixelRenderTexture =
        new((int)(lowPixelRatio * Screen.Width), (int)(lowPixelRatio * Screen.Height), filter);

    protected override void OnTeardown() => lowPixelRenderTexture?.Free();
}
