namespace Duskwharf;

/// <summary>Makes a layer look far or near by how much of the camera's way it shows.</summary>
public sealed class Parallax : Component
{
    /// <summary>For x and y: 0 stands still on the screen, 1 moves like the ground, more lies in front of it.</summary>
    public Vector2 Factor = Vector2.One;

    /// <summary>The place of the camera from which the layer is seen as it was drawn; right before it, unless this says otherwise.</summary>
    public Vector2? DrawnFrom;

    private Vector3 home;
    private Vector2 drawnFrom;
    private SceneObject? stage;
    private Camera? camera;

    protected override void OnCreate() => home = Object.LocalPosition;

    // A level and a movie may be there together, and each has its own camera.
    protected override void OnStartup()
    {
        for (stage = Object.Parent; stage is not null && (camera = stage.AllBelow<Camera>().Find(static camera => camera.IsMain)) is null;)
            stage = stage.Parent;
        drawnFrom = DrawnFrom ?? ToStage(Object.Position.XY);
    }

    protected override void OnLateFrame()
    {
        if ((camera ?? Camera.Main)?.Object.Position.XY is { } eye)
            Object.LocalPosition = home.WithXY(home.XY + (ToStage(eye) - drawnFrom) * (Vector2.One - Factor));
    }

    private Vector2 ToStage(Vector2 place) => stage?.ToLocal(place) ?? place;
}
