namespace Duskwharf;

/// <summary>The camera rig of a level. So far it stands still.</summary>
public sealed class CameraControl : GameComponent
{
    private const string CameraName = "Main Camera";

    public Camera? Camera => (Object.Name == CameraName ? Object : Object.Find(CameraName))?.Get<Camera>();
}
