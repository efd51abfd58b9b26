namespace Duskwharf;

/// <summary>The shadow of something that is lifted: it stays on the ground below, and fades with the height.</summary>
public sealed class GroundShadow : Component
{
    private const float Reach = 8, Gone = 3.5f;

    private SpriteRenderer Picture => field ??= Object.Need<SpriteRenderer>();

    protected override void OnLateFrame()
    {
        var from = Object.Parent!.Position.XY + new Vector2(0, Gone);
        if (Physics.Ray(from, -Vector2.UnitY, Reach, Def.Mask.Ground) is not { } ground)
            return;
        Object.Position = Object.Position.WithXY(new(from.X, ground.Point.Y));
        Picture.Color = Picture.Color with { A = Mathx.Clamp01(1 - HeightOver(ground.Point.Y) / Gone) };
    }

    private float HeightOver(float ground) => Math.Max(0, (Object.Parent!.Get<Shape>()?.Bounds.Min.Y ?? Object.Parent.Position.Y) - ground);
}
