/*
 * Plays a figure's appearance, its vanishing when hit and its walk to the end point, and reports
 * the end of each through callbacks. Init, Hide and StartMove put their routines in the one
 * MoveTask slot. Init places the figure at the start, whereas Hide and StartMove go on from where
 * it stands.
 */
namespace Duskwharf;

/// <summary>Somebody who hangs about, vanishes when hit, and comes nearer in the end.</summary>
[NeedsStatesIn("TargetAnimator", "Appear", "Idle", "Move", "Disappear")]
public sealed class ShootTargetWraith : Component
{
    public required SceneObject TargetObject;
    public required Animator TargetAnimator;

    /// <summary>Seconds from the start to the end.</summary>
    public float MoveTime;

    public required SceneObject MoveStartPoint, MoveEndPoint;

    private const float GoneSeconds = 0.8f;

    private readonly Slot MoveTask = new();

    /// <summary>
    /// Becomes true after the first "Appear" has played out; later calls of Init go straight to
    /// "Idle".
    /// </summary>
    public bool IsInitialize { get; private set; }

    /// <summary>Units a second; below 0 it goes to the left.</summary>
    private float MoveSpeed => (MoveEndPoint.Position.X - MoveStartPoint.Position.X) / MoveTime;

    public void Init(Action callback) => MoveTask.Routine = RunNow(Appear(callback));

    public void Hide(Action callback) => MoveTask.Routine = RunNow(Vanish(callback));

    public void StartMove(Action moveOverCallback, Action attackOverCallback) => MoveTask.Routine = RunNow(Move(moveOverCallback, attackOverCallback));

    /// <summary>
    /// Also stops an unfinished Init or Hide, whose callback is then not called.
    /// </summary>
    public void StopMove() => MoveTask.Stop();

    public void Disappear() => TargetAnimator.Play("Disappear");

    private IEnumerator Appear(Action callback)
    {
        TargetObject.Position = MoveStartPoint.Position;
        TargetObject.Active = true;
        if (!IsInitialize)
        {
            yield return AnimatorUtil.WaitForAnimPlayOver(TargetAnimator, "Appear");
            IsInitialize = true;
        }
        TargetAnimator.Play("Idle");
        callback();
    }

    private IEnumerator Vanish(Action callback)
    {
        Disappear();
        // The figure stays away this long before it appears again on the same spot.
        yield return Wait.Seconds(GoneSeconds);
        yield return AnimatorUtil.WaitForAnimPlayOver(TargetAnimator, "Appear");
        TargetAnimator.Play("Idle");
        callback();
    }

    private IEnumerator Move(Action moveOverCallback, Action attackOverCallback)
    {
        TargetAnimator.Play("Move");
        var (end, speed) = (MoveEndPoint.Position.X, Math.Abs(MoveSpeed));
        while (!Mathx.Approximately(TargetObject.Position.X, end))
        {
            // Only X changes, so the height of the end point has no effect.
            TargetObject.Position = TargetObject.Position with { X = Mathx.MoveTowards(TargetObject.Position.X, end, speed * Clock.Step) };
            yield return null;
        }
        moveOverCallback();
        Disappear();
        // Leaves a frame between the two callbacks, with "Disappear" already started.
        yield return null;
        attackOverCallback();
    }
}
