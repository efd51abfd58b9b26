namespace Duskwharf;

/// <summary>A place where the key can lie, and where it comes to from there, as seen on the screen.</summary>
public sealed class PuzzleBoxPoint : Component
{
    public Navigation NavigationInfo = new();

    private Navigation initial = new();

    public void Initialize() => initial = NavigationInfo;

    public void Reset() => NavigationInfo = initial;

    /// <summary>The links turn with the box.</summary>
    public void OnChassisRotate(bool clockwise)
    {
        var (left, right, above, below) = (NavigationInfo.LeftPoint, NavigationInfo.RightPoint, NavigationInfo.AbovePoint, NavigationInfo.BelowPoint);
        NavigationInfo = clockwise
            ? new() { LeftPoint = below, RightPoint = above, AbovePoint = left, BelowPoint = right }
            : new() { LeftPoint = above, RightPoint = below, AbovePoint = right, BelowPoint = left };
    }

    public sealed class Navigation
    {
        public PuzzleBoxPoint? LeftPoint { get; set; }
        public PuzzleBoxPoint? RightPoint { get; set; }
        public PuzzleBoxPoint? AbovePoint { get; set; }
        public PuzzleBoxPoint? BelowPoint { get; set; }
    }
}

public sealed class PuzzleBoxKey : Component
{
    /// <summary>Has a shake for each side on which the box can stand.</summary>
    public required Animator KeyAnimator;

    private static readonly string[] shakes = ["UpDown", "LeftDown", "DownUp", "RightDown"];

    public IEnumerator PlayShakeAnim(int rotateLevel) => AnimatorUtil.WaitForAnimPlayOver(KeyAnimator, shakes[rotateLevel]);
}
