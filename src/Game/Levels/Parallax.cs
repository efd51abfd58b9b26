namespace Duskwharf;

/// <summary>Makes a layer look far or near by how much of the camera's way it shows.</summary>
public sealed class Parallax : Component
{
    /// <summary>For x and y: 0 stands still on the screen, 1 moves like the ground, more lies in front of it.</summary>
    public Vector2 Factor = Vector2.One;

    /// <summary>The place of the camera from which the layer is seen as it was drawn.</summary>
    public Vector2 DrawnFrom;

    private Vector3 home;

    protected override void OnCreate() => home = Object.LocalPosition;

    protected override void OnLateFrame()
    {
        if (Camera.Main is { } camera)
            Object.LocalPosition = home.WithXY(home.XY + (camera.Object.Position.XY - DrawnFrom) * (Vector2.One - Factor));
    }
}
