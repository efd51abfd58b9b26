namespace Engine2D;

/// <summary>Shows the scene from its object's place and tilt, without perspective.</summary>
public sealed class Camera : Component
{
    private static readonly PerWorld<List<Camera>> active = new(() => []);

    private float? aspect;

    /// <summary>The enabled camera that is marked as main; there may be none.</summary>
    public static Camera? Main => active.Value.Find(static camera => camera.IsMain && camera.ActiveAndEnabled);

    public bool IsMain { get; set; }

    /// <summary>In units of the world. The default shows one canvas unit of the art as one reference pixel.</summary>
    public float ViewHalfHeight { get; set; } = Screen.Height / Sprite.PixelsPerUnit / 2;

    /// <summary>A camera of a higher order draws later, among those of one screen.</summary>
    public int Order { get; set; }

    public LayerMask Layers { get; set; } = Engine2D.Layers.Drawn;

    /// <summary>With none, what earlier cameras have drawn stays.</summary>
    public Color? Clear { get; set; } = Color.Black;

    /// <summary>With none, the camera draws onto the screen. Into a target it draws only when somebody looks at that.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Width by height of what is seen: that of the target or the screen until it is set.</summary>
    [NotData]
    public float Aspect
    {
        get => aspect ?? (Target is { } target ? (float)target.Width / target.Height : (float)Screen.Width / Screen.Height);
        set => aspect = value;
    }

    internal Matrix3x2 WorldToScreen =>
        Matrix3x2.CreateTranslation(-Object.Position.XY)
        * Matrix3x2.CreateRotation(float.DegreesToRadians(-Object.Angle))
        * Matrix3x2.CreateScale(Screen.Size / 2 / new Vector2(ViewHalfHeight * Aspect, ViewHalfHeight))
        * Matrix3x2.CreateTranslation(Screen.Size / 2);

    /// <summary>Gives reference pixels, y up.</summary>
    public Vector2 ToScreen(Vector2 world) => Vector2.Transform(world, WorldToScreen);

    public Vector2 ToScreen(Vector3 world) => ToScreen(world.XY);

    public Vector2 ToWorld(Vector2 screen) => Matrix3x2.Invert(WorldToScreen, out var back) ? Vector2.Transform(screen, back) : Object.Position.XY;

    /// <summary>Draws the scene without UI into <see cref="Target"/>, now. The camera need not be enabled.</summary>
    public void Render()
    {
        if (Exists && !World.Current.Host.IsOneOfMany)
            Renderer.DrawIntoTarget(this, Target ?? throw new InvalidOperationException($"{this} has no target to render into."));
    }

    /// <summary>
    /// What it sees now, without UI, as a PNG of that size. A worker makes it from a larger one, so that nothing is jagged, and
    /// without a graphics card it draws that too: here it is only noted down.
    /// </summary>
    public Task<byte[]> Photograph(int width, int height)
    {
        var host = World.Current.Host;
        if (host.IsOneOfMany)
            return Task.FromResult<byte[]>([]);
        var (large, area) = Renderer.Photograph(this, width, height);
        return host.Work(() =>
        {
            using (large)
                return large.ToPng(area, width, height);
        });
    }

    /// <summary>Has the pictures made that it will show next, for a camera that something still covers.</summary>
    public void Prepare() => Renderer.Prepare(this);

    /// <summary>Takes over another camera's settings and place, but not its mark as main.</summary>
    public void CopyFrom(Camera other)
    {
        (ViewHalfHeight, Order, Layers, Clear, Target, aspect) = (other.ViewHalfHeight, other.Order, other.Layers, other.Clear, other.Target, other.aspect);
        (Object.Position, Object.Angle) = (other.Object.Position, other.Object.Angle);
    }

    /// <summary>The cameras that draw, back to front.</summary>
    internal static void CollectActive(List<Camera> found)
    {
        foreach (var camera in active.Value)
        {
            if (camera.ActiveAndEnabled)
                found.Add(camera);
        }
        found.Sort(static (a, b) => (Foreground.PlaceOf(a.Object), a.Order, a.Serial).CompareTo((Foreground.PlaceOf(b.Object), b.Order, b.Serial)));
    }

    protected override void OnActivate() => active.Value.Add(this);

    protected override void OnDeactivate() => active.Value.Remove(this);
}
