/*
 * Moves the sight along the closed path of a ShootRobotGameTargetInfo and changes its sprite by
 * its distance from the centre. SetPath must come before Show, which starts Move as a routine that
 * runs until the sight is hidden. The path needs at least two points.
 */
namespace Duskwharf;

/// <summary>The sight. It wanders by itself, and the player only chooses the moment.</summary>
public sealed class ShootRobotGameSightBead : Component
{
    /// <summary>Units a second, on which its pace swells and slackens.</summary>
    public float V1 = 1;

    /// <summary>Over the centre, over the outer ring, and beyond.</summary>
    public required Sprite Range1Sprite, Range2Sprite, Range3Sprite;

    private const float SlowestPace = 0.5f;

    private readonly Slot MoveTask = new();

    [NotData]
    public ShootRobotGameTargetInfo? CurrentTargetInfo { get; private set; }

    private SpriteRenderer MyRenderer => field ??= Object.Need<SpriteRenderer>();

    private List<Vector3> Points => CurrentTargetInfo!.PointList;

    /// <summary>
    /// Does not restart a running Move: the new centre counts at once, the new points from the next
    /// corner.
    /// </summary>
    public void SetPath(ShootRobotGameTargetInfo path) => CurrentTargetInfo = path;

    /// <summary>Each showing begins at the path's first point.</summary>
    public void Show(bool visible)
    {
        Object.Active = visible;
        if (!visible)
            MoveTask.Stop();
        else if (!MoveTask.Running && CurrentTargetInfo is not null)
            MoveTask.Routine = RunNow(Move());
    }

    /// <summary>It moves on unseen.</summary>
    public void HideTime(float seconds)
    {
        // Only the alpha changes, so Move keeps its place on the path.
        SetAlpha(0);
        Later(seconds, () => SetAlpha(1), nameof(HideTime));
    }

    private void SetAlpha(float alpha) => MyRenderer.Color = MyRenderer.Color with { A = alpha };

    private IEnumerator Move()
    {
        var next = 1;
        var (start, end, travelled) = (Points[0], Points[1], 0f);
        Object.Position = start;
        var length = Vector3.Distance(start, end);
        while (true)
        {
            var (sin, cos) = Math.SinCos(Clock.Now);
            // The sum swings between 0 and about 1.41, so the pace runs from 0.5 to about 1.91
            // times V1 and never stops.
            travelled += V1 * (float)(Math.Abs(sin + cos) + SlowestPace) * Clock.Step;
            // Two equal points give length 0, and the check avoids dividing by it.
            Object.Position = Vector3.Lerp(start, end, length > 0 ? Mathx.Clamp01(travelled / length) : 1);
            if (travelled >= length)
            {
                (start, travelled) = (Points[next], 0);
                // Wraps around, so with five points 4 is followed by 0. Any distance travelled
                // past the corner is dropped.
                next = (next + 1) % Points.Count;
                end = Points[next];
                length = Vector3.Distance(Object.Position, end);
            }
            ShowRange();
            yield return null;
        }
    }

    private void ShowRange()
    {
        var (path, away) = (CurrentTargetInfo!, Vector3.Distance(Object.Position, CurrentTargetInfo!.Center));
        MyRenderer.Sprite = away <= path.Range1 ? Range1Sprite : away <= path.Range2 ? Range2Sprite : Range3Sprite;
    }
}
