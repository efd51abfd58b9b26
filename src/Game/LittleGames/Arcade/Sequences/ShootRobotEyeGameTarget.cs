namespace Duskwharf;

/// <summary>A ring that breathes over a circle. A shot counts while the ring lies inside; each hit makes the circle smaller.</summary>
public sealed class ShootRobotEyeGameTarget : Component
{
    /// <summary>Between these the ring breathes, once a second.</summary>
    public float OutRangeMax = 0.75f, OutRangeMin = 0.2f;

    /// <summary>Of the circle, before the first, the second and the third hit.</summary>
    public float RangeA = 0.5f, RangeB = 0.4f, RangeC = 0.3f;

    private const int Hits = 3, Miss = -1;
    private const float FirstBeat = 0.5f;

    private readonly Slot OutRangeTask = new();

    /// <summary>The number of the hit, or -1 for a miss.</summary>
    public event Action<int>? onTargetHit;

    public event Action? onTargetBreak;

    /// <summary>Hits still needed.</summary>
    public int HP { get; private set; } = Hits;

    public float CurrentOutRange
    {
        get;
        private set
        {
            field = value;
            OutRenderer.Size = new(2 * value);
        }
    }

    public float CurrentInsideRange
    {
        get;
        private set
        {
            field = value;
            InsideRenderer.Size = new(2 * value);
        }
    }

    private SpriteRenderer OutRenderer => field ??= Object.Need<SpriteRenderer>("Range2");

    private SpriteRenderer InsideRenderer => field ??= Object.Need<SpriteRenderer>("Range1");

    public void Init() => (HP, CurrentInsideRange, CurrentOutRange) = (Hits, RangeA, OutRangeMax);

    public void Show(bool visible)
    {
        Object.Active = visible;
        OutRangeTask.Routine = visible ? RunNow(Breathe()) : null;
    }

    public void Shoot()
    {
        if (CurrentOutRange < CurrentInsideRange)
            Hit();
        else
            onTargetHit?.Invoke(Miss);
        Show(false);
    }

    private void Hit()
    {
        var number = Math.Min(Hits, Hits - --HP);
        CurrentInsideRange = number switch { 1 => RangeB, 2 => RangeC, _ => CurrentInsideRange };
        onTargetHit?.Invoke(number);
        if (number == Hits)
            onTargetBreak?.Invoke();
    }

    private IEnumerator Breathe()
    {
        CurrentOutRange = OutRangeMax;
        for (var beat = FirstBeat; ;)
        {
            yield return null;
            beat += Clock.Step;
            CurrentOutRange = Mathx.Lerp(OutRangeMin, OutRangeMax, MathF.Abs(MathF.Sin(MathF.PI * beat)));
        }
    }
}
