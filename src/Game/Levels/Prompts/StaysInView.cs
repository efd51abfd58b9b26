namespace Duskwharf;

/// <summary>What stands over a thing at the edge of the view moves in as far as its words are long.</summary>
public sealed class StaysInView : Component
{
    private const float Margin = 0.1f;

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera || Object.Parent is not { } thing)
            return;
        var (middle, home) = (camera.Object.Position.X, thing.Position);
        var room = Math.Max(0, camera.ViewHalfHeight * camera.Aspect - Margin - Object.Rect.Bounds.Size.X / 2);
        var place = Object.Position;
        Object.Position = new(Math.Clamp(home.X, middle - room, middle + room), place.Y, place.Z);
    }
}
