namespace Duskwharf;

/// <summary>Through a door: into its opening and a step back from the front of the picture, while that fades. She stays there until she is put elsewhere.</summary>
public sealed class DoorwayState : LedState
{
    private const float StepSeconds = 0.3f, LongestFade = 1.5f;

    public static DoorwayState Instance => Shared<DoorwayState>();

    /// <summary>The middle of the opening.</summary>
    public float X { get; set; }

    protected override IEnumerator Lead()
    {
        yield return Owner.WalkTo(X, stopAtObstacles: false);
        Owner.PlayAnimation(Def.Animation.Player.Move);
        for (var begun = Clock.Now; Clock.Now < begun + StepSeconds;)
        {
            Owner.StepBack((float)(Clock.Now - begun) / StepSeconds);
            yield return null;
        }

        // Where the way is barred after all, she has it back.
        yield return Wait.Seconds(LongestFade);
    }

    protected override void End() => Owner.StepBack(0);
}
