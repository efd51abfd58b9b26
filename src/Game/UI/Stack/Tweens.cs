namespace Duskwharf;

public sealed class UITween : Component
{
    public Tweens TweenData = new();
}

public sealed record Vec3Tween
{
    /// <summary>Seconds, in and out alike.</summary>
    public float Time { get; init; }

    public Vector3 From { get; init; }

    public Vector3 To { get; init; }
}

/// <summary>How a view comes and goes. Positions are fractions of the screen, and of a rotation only z counts.</summary>
public sealed class Tweens
{
    public Vec3Tween SPosition = new(), SRotation = new(), SScale = new();

    /// <summary>Where it ends when it hides.</summary>
    public Vector3 EPosition, ERotation, EScale;

    public bool IsPosition, IsScale, IsRotation;
    public Ease TweenType;

    private Tween? _Handler;

    /// <summary>The last one that hiding has started.</summary>
    public Tween? GetTweenHandler() => _Handler;

    public void PerformOnShowTweens(SceneObject view)
    {
        if (IsPosition)
            view.Position = OnScreen(SPosition.From);
        if (IsScale)
            view.LocalScale = SScale.From.XY;
        if (IsRotation)
            view.LocalAngle = SRotation.From.Z;
        Start(view, SPosition.To, SScale.To, SRotation.To, null);
    }

    /// <param name="callBack">Called once for each channel that moves.</param>
    public void PerformOnHideTweens(SceneObject view, Action? callBack) => _Handler = Start(view, EPosition, EScale, ERotation, callBack);

    private static Vector3 OnScreen(Vector3 fractions) => fractions.WithXY(fractions.XY * Screen.Size);

    private Tween? Start(SceneObject view, Vector3 position, Vector3 scale, Vector3 rotation, Action? onEnd)
    {
        Tween? last = null;
        if (IsPosition)
            (last = Tween.Move(view, OnScreen(position), SPosition.Time, TweenType)).OnDone = onEnd;
        if (IsScale)
            (last = Tween.Scale(view, scale.XY, SScale.Time, TweenType)).OnDone = onEnd;
        if (IsRotation)
            (last = Tween.Turn(view, rotation.Z, SRotation.Time, TweenType)).OnDone = onEnd;
        return last;
    }
}
