namespace Duskwharf.LevelEdit;

/// <summary>Reaches as high as what floats on it.</summary>
public sealed class Liquid : Component
{
    public required SceneObject Float;

    /// <summary>Its height without any scale.</summary>
    public float FullHeight = 1;

    protected override void OnLateFrame() => Object.LocalScale = new(1, (Float.LocalPosition.Y - Object.LocalPosition.Y) / FullHeight);
}
