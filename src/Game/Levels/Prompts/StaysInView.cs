namespace Duskwharf;

/// <summary>What stands over a thing at the edge of the view moves in as far as its words are long. It rises where it would hide another thing.</summary>
public sealed class StaysInView : Component
{
    private const float Margin = 0.1f, Highest = 0.9f, Step = 0.1f;

    private int shownInFrame;
    private float rise;

    protected override void OnActivate() => (shownInFrame, rise) = (Clock.FrameCount, 0);

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera || Object.Parent is not { } thing)
            return;
        var (middle, home) = (camera.Object.Position.X, thing.Position);
        var room = Math.Max(0, camera.ViewHalfHeight * camera.Aspect - Margin - Object.Rect.Bounds.Size.X / 2);
        var place = new Vector2(Math.Clamp(home.X, middle - room, middle + room), home.Y);

        // By then it is known how long the words are.
        if (Clock.FrameCount == shownInFrame + 1)
            rise = RiseAt(place);
        Object.Position = Object.Position.WithXY(place with { Y = rise == 0 ? Object.Position.Y : home.Y + rise });
    }

    private float RiseAt(Vector2 place)
    {
        if (Object.GetAbove<OperationTip>() is not { } mine)
            return 0;
        var others = OperationTip.ThingsInView.Where(other => !other.Tip.IsForTheSameAs(mine)).Select(static other => other.Box).ToList();
        return Enumerable.Range(0, (int)(Highest / Step) + 1).Select(static steps => steps * Step).MinBy(rise => Step * rise + others.Sum(other => HiddenPart(other, rise)));

        float HiddenPart(Bounds other, float rise)
        {
            var hidden = Bounds.Around(place + new Vector2(0, rise), Object.Rect.Bounds.Size).Intersect(other);
            return hidden.IsEmpty ? 0 : hidden.Width * hidden.Height / (other.Width * other.Height) + (hidden.Contains(other.Center) ? 1 : 0);
        }
    }
}
