/*
 * Brings a view in and takes it out through three channels, position, scale and rotation, each
 * with a flag of its own. Showing puts the view at From and tweens it to To; hiding starts
 * wherever the view stands and goes to the E value in the same time. UIViewBehaviour calls the two
 * Perform methods, and ViewManager asks GetTweenHandler for the hiding tween so that it can
 * destroy the view after it.
 */
namespace Duskwharf;

public sealed class UITween : Component
{
    /// <summary>
    /// UIViewBehaviour falls back on this when no Tweens has been set on the view itself.
    /// </summary>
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

    /// <summary>
    /// Set by the End methods alone. Hiding runs position, scale, rotation, so with position and
    /// rotation on it ends up holding the rotation's tween. Showing does not clear it, so a reader
    /// has to check that it is still running.
    /// </summary>
    private Tween? _Handler;

    /// <summary>The last one that hiding has started.</summary>
    public Tween? GetTweenHandler() => _Handler;

    public void PerformOnShowTweens(SceneObject view)
    {
        DoPositionTween(view);
        DoScaleTween(view);
        DoRotationTween(view);
    }

    /// <param name="callBack">Called once for each channel that moves.</param>
    public void PerformOnHideTweens(SceneObject view, Action? callBack)
    {
        // With no flag on, nothing starts and callBack is not called, so UIViewBehaviour.Hide
        // tests the flags first and deactivates the object itself.
        EndDoPositionTween(view, callBack);
        EndDoScaleTween(view, callBack);
        EndDoRotationTween(view, callBack);
    }

    public void DoPositionTween(SceneObject view, Action? onTweenEnd = null)
    {
        if (!IsPosition)
            return;
        view.Position = OnScreen(SPosition.From);
        Move(view, SPosition.To).OnDone = onTweenEnd;
    }

    public void DoScaleTween(SceneObject view, Action? onTweenEnd = null)
    {
        if (!IsScale)
            return;
        view.LocalScale = SScale.From.XY;
        Scale(view, SScale.To).OnDone = onTweenEnd;
    }

    public void DoRotationTween(SceneObject view, Action? onTweenEnd = null)
    {
        if (!IsRotation)
            return;
        view.LocalAngle = SRotation.From.Z;
        Turn(view, SRotation.To).OnDone = onTweenEnd;
    }

    public void EndDoPositionTween(SceneObject view, Action? onTweenEnd = null)
    {
        if (IsPosition)
            (_Handler = Move(view, EPosition)).OnDone = onTweenEnd;
    }

    public void EndDoScaleTween(SceneObject view, Action? onTweenEnd = null)
    {
        if (IsScale)
            (_Handler = Scale(view, EScale)).OnDone = onTweenEnd;
    }

    public void EndDoRotationTween(SceneObject view, Action? onTweenEnd = null)
    {
        if (IsRotation)
            (_Handler = Turn(view, ERotation)).OnDone = onTweenEnd;
    }

    /// <summary>
    /// On a screen of 1920 by 1080, (0.5, 0) becomes (960, 0), while z is not scaled. The size is
    /// read at each call, so a tween aims at the screen as it was when it began.
    /// </summary>
    private static Vector3 OnScreen(Vector3 fractions) => fractions.WithXY(fractions.XY * Screen.Size);

    private Tween Move(SceneObject view, Vector3 to) => Tween.Move(view, OnScreen(to), SPosition.Time, TweenType);

    private Tween Scale(SceneObject view, Vector3 to) => Tween.Scale(view, to.XY, SScale.Time, TweenType);

    private Tween Turn(SceneObject view, Vector3 to) => Tween.Turn(view, to.Z, SRotation.Time, TweenType);
}
