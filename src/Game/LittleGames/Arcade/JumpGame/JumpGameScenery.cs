/*
 * Moves the scenery of the jump game to the left at the speed that JumpGame.Instance gives. An
 * obstacle slides across once and destroys itself. A layer lays its child tiles edge to edge when
 * created, then shifts them in each frame and sends the leftmost to the end, so the order of the
 * children must match their order on screen.
 */
using Duskwharf.ExtensionX;

namespace Duskwharf;

/// <summary>Comes from the right, and is gone when it has crossed the field.</summary>
public sealed class JumpGameObstacle : BaseBehaviour
{
    public required Rect Collider;

    /// <summary>
    /// An obstacle starts outside the window, so being outside counts as gone only after it has
    /// been inside. Without the flag it would be destroyed in its first frame.
    /// </summary>
    private bool _isEnter;

    protected override void OnFrame()
    {
        var game = JumpGame.Instance!;
        Object.Rect.AnchoredPosition -= new Vector2(game.MoveSpeed * Clock.Step, 0);
        var isInside = game.OverlapWindowBound(Object.Rect);
        if (_isEnter && !isInside)
            Object.Destroy();
        _isEnter |= isInside;
    }
}

/// <summary>An endless row of tiles: the one that has left on the left comes back on the right.</summary>
public abstract class JumpGameLayer : Component
{
    [NotData]
    public List<Sprite>? Sprites { get; set; }

    protected virtual float Factor => 1;

    public Sprite? RandomSprite() => Sprites is { Count: > 0 } sprites ? sprites[Rng.Int(0, sprites.Count)] : null;

    protected override void OnCreate()
    {
        var x = 0f;
        foreach (var tile in Object.Children)
        {
            var (rect, size) = (tile.Rect, tile.Rect.Size);
            rect.Anchors = new(new(0, 0.5f), new(0, 0.5f));
            (rect.Pivot, rect.Size, rect.AnchoredPosition) = (new(0, 0.5f), size, new(x, 0));
            x += size.X;
        }
    }

    protected override void OnFrame()
    {
        if (Object.ChildCount == 0 || JumpGame.Instance is not { MoveSpeed: > 0 and var speed })
            return;
        for (var i = 0; i < Object.ChildCount; i++)
            Object.Child(i).Rect.AnchoredPosition -= new Vector2(speed * Factor * Clock.Step, 0);
        var first = Object.Child(0);
        if (first.Rect.AnchoredPosition.X > -first.Rect.Width)
            return;
        var last = Object.Child(Object.ChildCount - 1).Rect;
        // Joined to the last tile's present edge, so that overshoot opens no gap: with two tiles
        // 10 wide at -10.3 and -0.3, the first goes to 9.7.
        first.Rect.AnchoredPosition = new(last.AnchoredPosition.X + last.Width, 0);
        first.SetLast();
        if (RandomSprite() is { } sprite)
            first.Need<Image>().Sprite = sprite;
    }
}

public sealed class JumpGameScrollGround : JumpGameLayer;

public sealed class JumpGameBackground : JumpGameLayer
{
    /// <summary>How fast it moves beside the ground.</summary>
    public float _speedFactor = 1;

    protected override float Factor => _speedFactor;
}
