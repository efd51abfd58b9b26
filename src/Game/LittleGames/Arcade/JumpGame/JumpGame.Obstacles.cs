namespace Duskwharf;

// What comes, and whether it is touched.
public sealed partial class JumpGame
{
    private const int MostRanges = 5;

    private readonly List<JumpGameObstacle> _obstacleList = [];
    private readonly List<JumpGameRangeConfig> _RangeConfigs = [];
    private readonly List<Template> _ToBeGenerate = [];

    /// <summary>Until the next chance, by the place among the ranges that hold now.</summary>
    private readonly float[] _ColdDownArray = new float[MostRanges];

    private JumpGameRangeConfig? _lastJumpRangeConfig;
    private float _startGameTime;

    /// <summary>After the last range its speed stays.</summary>
    public float MoveSpeed => IsPause || !_isPlayingGame ? 0 : _lastJumpRangeConfig?.Speed ?? 0;

    /// <summary>All that hold at that play time. The list is used again by the next call.</summary>
    public List<JumpGameRangeConfig> GetRangeConfig(float time)
    {
        _RangeConfigs.Clear();
        foreach (var range in RangeConfig)
        {
            if (range.Range.X <= time && time <= range.Range.Y && _RangeConfigs.Count < MostRanges)
                _RangeConfigs.Add(range);
        }
        if (_RangeConfigs is [var first, ..])
            _lastJumpRangeConfig = first;
        return _RangeConfigs;
    }

    public bool HasHit(Rect figure, Rect hitBox)
    {
        var box = BoxOf(figure, hitBox);
        foreach (var obstacle in _obstacleList)
        {
            if (Overlap(box, BoxOf(obstacle.Object.Rect, obstacle.Collider)))
                return true;
        }
        return false;
    }

    /// <summary>Whether any of it is within the field.</summary>
    public bool OverlapWindowBound(Rect item) =>
        Overlap(new(Vector2.Zero, _gameParent.Rect.Size), new(item.AnchoredPosition, item.AnchoredPosition + item.Size));

    private static Bounds BoxOf(Rect owner, Rect hitBox)
    {
        var corner = owner.AnchoredPosition + hitBox.AnchoredPosition;
        return new(corner, corner + hitBox.Size);
    }

    // Edges that only touch do not count.
    private static bool Overlap(Bounds one, Bounds other) =>
        one.Min.X < other.Max.X && other.Min.X < one.Max.X && one.Min.Y < other.Max.Y && other.Min.Y < one.Max.Y;

    private void SpawnWhatIsDue()
    {
        _ToBeGenerate.Clear();
        var ranges = GetRangeConfig(_startGameTime);
        for (var i = 0; i < ranges.Count; i++)
        {
            var isDue = _ColdDownArray[i] <= 0;
            _ColdDownArray[i] += (isDue ? ranges[i].RandomInvert : 0) - Clock.Step;
            if (isDue && Rng.Float(0, 1) < ranges[i].RandomRate && ranges[i].Templates is { Count: > 0 } templates)
                _ToBeGenerate.Add(templates[Rng.Int(0, templates.Count)]);
        }
        foreach (var template in _ToBeGenerate)
            Place(Templates.Make(template, _gameParent));
        Player?.Object.SetLast();
    }

    // A group falls apart into what it holds.
    private void Place(SceneObject made)
    {
        if (made.Get<JumpGameObstacle>() is not { } obstacle)
        {
            foreach (var part in made.Children)
            {
                part.SetParent(_gameParent, keepWorld: false);
                Place(part);
            }
            made.DestroyNow();
            return;
        }
        obstacle.OnDestroyEvt += () => _obstacleList.Remove(obstacle);
        _obstacleList.Add(obstacle);
        made.Active = true;
    }
}
