namespace Engine2D;

/// <summary>
/// Takes a value of an object from where it is now to a target. Set its options right after the call that starts it.
/// It ends with its object.
/// </summary>
public sealed class Tween : IWaitable
{
    public const int Forever = -1;

    private static readonly PerWorld<List<Tween>> running = new(() => []);

    private readonly SceneObject target;
    private readonly float seconds;
    private readonly Ease ease;
    private readonly Action<float> write;
    private double elapsed;
    private bool ended;

    private Tween(SceneObject target, float seconds, Ease ease, Action<float> write)
    {
        (this.target, this.seconds, this.ease, this.write) = (target, Math.Max(seconds, AnimState.LeastLength), ease, write);
        running.Value.Add(this);
    }

    /// <summary>How many times it runs, or <see cref="Forever"/>. Each cycle starts again from the beginning.</summary>
    public int Cycles { get; set; } = 1;

    /// <summary>Every second cycle runs backwards instead.</summary>
    public bool BackAndForth { get; set; }

    public bool RealTime { get; set; }

    /// <summary>Called after the last cycle; not when it is stopped.</summary>
    public Action? OnDone { get; set; }

    public bool IsRunning => !ended && target.Exists;

    bool IWaitable.Done => !IsRunning;

    /// <summary>To a place in the world.</summary>
    public static Tween Move(SceneObject target, Vector3 to, float seconds, Ease ease = Ease.Linear)
    {
        var from = target.Position;
        return new(target, seconds, ease, way => target.Position = Vector3.Lerp(from, to, way));
    }

    public static Tween Scale(SceneObject target, Vector2 to, float seconds, Ease ease = Ease.Linear)
    {
        var from = target.LocalScale;
        return new(target, seconds, ease, way => target.LocalScale = Vector2.Lerp(from, to, way));
    }

    /// <summary>To a local angle. The way is not shortened: from 0, 720 is two full turns.</summary>
    public static Tween Turn(SceneObject target, float to, float seconds, Ease ease = Ease.Linear)
    {
        var from = target.LocalAngle;
        return new(target, seconds, ease, way => target.LocalAngle = float.Lerp(from, to, way));
    }

    public static void CancelAll(SceneObject target) => running.Value.FindAll(tween => tween.target == target).ForEach(tween => tween.Stop());

    /// <summary>Leaves the value where it is.</summary>
    public void Stop() => ended = true;

    internal static void AdvanceAll()
    {
        var tweens = running.Value;
        for (int i = 0, count = tweens.Count; i < count; i++)
        {
            if (tweens[i].IsRunning && !tweens[i].target.IsHeldInScene)
                tweens[i].Advance();
        }
        tweens.RemoveAll(static tween => !tween.IsRunning);
    }

    private void Advance()
    {
        elapsed += RealTime ? Clock.RealStep : Clock.Step;
        var passed = elapsed / seconds;
        ended = Cycles != Forever && passed >= Cycles - 1e-5;
        var cycle = ended ? Math.Max(0, Cycles - 1) : (int)passed;
        var way = ended ? 1 : (float)(passed - cycle);
        write(ease.At(BackAndForth && cycle % 2 == 1 ? 1 - way : way));
        if (ended && OnDone is { } done)
            Guard.Run(done, target);
    }
}
