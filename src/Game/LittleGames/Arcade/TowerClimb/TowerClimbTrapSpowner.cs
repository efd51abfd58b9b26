namespace Duskwharf;

/// <summary>Stacks traps in a column, each with a star above it, and takes back those that lie far below.</summary>
public sealed class TowerClimbTrapSpowner : Component
{
    public required Template StarPlat;

    /// <summary>One for each of the heights, in their order.</summary>
    public List<Template> Traps = [];

    private const int MostTraps = 9, Pair = 2;
    private const float FirstHeight = 2, ShortColumn = 4, FarBelow = 10, AboveStar = 0.5f, BelowStar = 0.5f;

    private static readonly float[] Trapheights = [3.4f, 3.2f, 3.2f, 2.2f, 3.2f, 3.4f, 3.4f, 2.2f, 2.2f];

    private readonly List<SceneObject> TrapsList_ = [], Starts_ = [];
    private float _lastSpownPos = FirstHeight;

    private static TowerClimbObjectPool Pool => TowerClimbObjectPool.Instance!;

    /// <summary>Clears the column.</summary>
    public void Init()
    {
        _lastSpownPos = FirstHeight;
        foreach (var list in (ReadOnlySpan<List<SceneObject>>)[TrapsList_, Starts_])
        {
            for (var i = list.Count - 1; i >= 0; i--)
                Pool.ReleasePooledObject(list[i]);
            list.Clear();
        }
    }

    /// <summary>Stacks two more traps.</summary>
    /// <param name="add">Without it, only on a column that is still short.</param>
    public void UpdateSpowner(bool add)
    {
        if (!add && _lastSpownPos > ShortColumn)
            return;
        for (var i = 0; i < Pair; i++)
            Stack();
    }

    protected override void OnFrame()
    {
        if (TowerClimb.Instance is not { MyHero: { Exists: true } hero })
            return;
        for (var i = TrapsList_.Count - 1; i >= 0; i--)
        {
            if (!TrapsList_[i].Active || hero.Object.Position.Y - TrapsList_[i].Position.Y <= FarBelow)
                continue;
            Pool.ReleasePooledObject(TrapsList_[i]);
            TrapsList_.RemoveAt(i);
        }
    }

    private void Stack()
    {
        if (TrapsList_.Count >= MostTraps)
            return;
        var kind = Rng.Int(0, Traps.Count);
        var gap = Rng.Float(0.2f, 0.4f) + AboveStar;
        TrapsList_.Add(Place(Traps[kind], _lastSpownPos + gap));
        _lastSpownPos += gap + Trapheights[kind] + BelowStar;

        // A star that was taken is handed out again while it still stands in the list.
        var star = Place(StarPlat, _lastSpownPos);
        if (!Starts_.Contains(star))
            Starts_.Add(star);
    }

    private SceneObject Place(Template template, float height)
    {
        var place = Object.Position + new Vector3(0, height, 0);
        var made = Pool.GetPooledObject(template, place, 0)!;
        made.SetParent(Object);
        made.Position = place;
        return made;
    }
}

/// <summary>Keeps what is not needed now, and hands it out again.</summary>
public sealed class TowerClimbObjectPool : Component
{
    private static readonly Latest<TowerClimbObjectPool> instance = new();

    private readonly Dictionary<Template, List<SceneObject>> _PooledGoDic = [];

    public static TowerClimbObjectPool? Instance => instance.Value;

    /// <param name="forceNew">Makes a new one although an old one is free.</param>
    public SceneObject? GetPooledObject(Template? template, Vector3 position, float angle, bool forceNew = false)
    {
        if (template is null)
            return null;
        if (!_PooledGoDic.TryGetValue(template, out var made))
            _PooledGoDic[template] = made = [];
        for (var i = made.Count - 1; i >= 0 && !forceNew; i--)
        {
            var old = made[i];
            if (!old.Exists)
            {
                made.RemoveAt(i);
            }
            else if (!old.Active)
            {
                (old.Position, old.Angle) = (position, angle);
                old.Active = true;
                return old;
            }
        }
        made.Add(Templates.Make(template, position, angle, Object));
        return made[^1];
    }

    public void ReleasePooledObject(SceneObject pooled, bool destroy = false)
    {
        if (destroy)
        {
            pooled.Destroy();
            return;
        }
        pooled.Active = false;
        pooled.SetParent(Object);
    }

    /// <summary>Destroys all that it has ever made.</summary>
    public void ReleaseAll()
    {
        foreach (var pooled in _PooledGoDic.Values.SelectMany(static made => made))
            pooled.Destroy();
    }

    public int GetActivePooledObjectCount() =>
        _PooledGoDic.Values.Sum(static made => made.Count(static pooled => pooled is { Exists: true, ActiveInScene: true }));

    protected override void OnCreate() => instance.Value = this;
}
