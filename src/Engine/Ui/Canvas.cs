namespace Engine2D;

public enum CanvasMode
{
    /// <summary>A space of its own, in reference pixels from the lower left corner, in front of all cameras.</summary>
    Screen,

    /// <summary>In the scene, and 1080 units high in its camera's view.</summary>
    Camera,

    /// <summary>In the scene, as large as its object's scale makes it: 0.01 is the measure of the levels.</summary>
    World,
}

/// <summary>The ground of UI objects. One below another keeps that one's mode and is sorted by its own order.</summary>
public sealed class Canvas : Component, IUiElement
{
    private static readonly PerWorld<List<Canvas>> active = new(() => []);

    // A view is often made alone and then put below another canvas, where its own measures hold.
    private Vector2? ownSizeDelta;

    public CanvasMode Mode
    {
        get;
        set
        {
            field = value;
            if (WasCreated)
                Place();
        }
    }

    public int Order { get; set; }
    public SortingLayer SortingLayer { get; set; }

    /// <summary>For the mode of that name; with none, the camera above the canvas, or else the main one.</summary>
    public Camera? Camera { get; set; }

    /// <summary>The topmost canvas above an object, which decides the space that it lies in.</summary>
    public static Canvas? RootOf(SceneObject? at) => at is null ? null : RootOf(at.Parent) ?? at.Get<Canvas>();

    public static bool IsOnScreen(SceneObject at) => RootOf(at) is { Mode: CanvasMode.Screen };

    internal static void PlaceAll() => active.Value.ForEach(static canvas => canvas.Place());

    /// <summary>Whoever is created with a canvas finds its rectangle in place.</summary>
    internal override void OnEntering() => Place();

    protected override void OnActivate()
    {
        active.Value.Add(this);
        Place();
    }

    protected override void OnDeactivate() => active.Value.Remove(this);

    private void Place()
    {
        if (Mode == CanvasMode.World)
            return;
        var rect = Object.Rect;
        if (RootOf(Object) != this)
        {
            (rect.SizeDelta, ownSizeDelta) = (ownSizeDelta ?? rect.SizeDelta, null);
            return;
        }
        ownSizeDelta ??= rect.SizeDelta;
        rect.Size = Screen.Size;
        if (Mode == CanvasMode.Screen)
        {
            (Object.WorldScale, Object.Angle) = (Vector2.One, 0);
            Object.Position = Object.Position.WithXY(Screen.Size * rect.Pivot);
        }
        else if ((Is.Alive(Camera) ? Camera : Object.GetAbove<Camera>() ?? Camera.Main) is { } camera)
        {
            (Object.WorldScale, Object.Angle) = (new Vector2(2 * camera.ViewHalfHeight / Screen.Height), camera.Object.Angle);
            Object.Position = Object.Position.WithXY(camera.ToWorld(Screen.Size * rect.Pivot));
        }
    }
}

/// <summary>Only holds its values, for code that reads and writes them: the screen is always the reference screen.</summary>
public sealed class CanvasScaler : Component
{
    public Vector2 ReferenceSize { get; set; } = Screen.Size;
    public float Match { get; set; }
}
