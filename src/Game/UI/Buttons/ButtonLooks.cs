namespace Duskwharf;

/// <summary>The tints of a button's states.</summary>
public sealed record ColorBlock
{
    public Color normalColor { get; init; } = Color.White;
    public Color highlightedColor { get; init; } = Color.FromBytes(245, 245, 245);
    public Color pressedColor { get; init; } = Color.FromBytes(200, 200, 200);
    public Color disabledColor { get; init; } = Color.FromBytes(200, 200, 200, 128);
    public float colorMultiplier { get; init; } = 1;
    public float fadeDuration { get; init; } = 0.1f;
}

/// <summary>The sprites of a button's states. The normal one is the image's own.</summary>
public sealed record SpriteState
{
    public Sprite? highlightedSprite { get; init; }
    public Sprite? pressedSprite { get; init; }
    public Sprite? disabledSprite { get; init; }
}

/// <summary>The animator triggers of a button's states.</summary>
public sealed record AnimationTriggers
{
    public string normalTrigger { get; init; } = "Normal";
    public string highlightedTrigger { get; init; } = "Highlighted";
    public string pressedTrigger { get; init; } = "Pressed";
    public string disabledTrigger { get; init; } = "Disabled";

    internal void SetOnly(string trigger, Animator animator)
    {
        foreach (var each in (ReadOnlySpan<string>)[normalTrigger, highlightedTrigger, pressedTrigger, disabledTrigger])
            animator.ResetTrigger(each);
        animator.SetTrigger(trigger);
    }
}
