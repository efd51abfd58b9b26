namespace Duskwharf;

/// <summary>The edge of moving water: narrow columns in a row, among which humps of random size pass to the left.</summary>
public sealed class WaterWaveEx : Component
{
    private const int SquareVerticesCount = 4;
    private static readonly Vector2[] columnUv = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)];
    private static readonly int[] columnCorners = [0, 1, 2, 0, 2, 3];

    /// <summary>The length of the strip, in units of its object.</summary>
    public float MaxWidth = 5;

    /// <summary>How many levels the highest hump has.</summary>
    public float MaxOffsetCount = 5;

    /// <summary>Seconds between two new columns.</summary>
    public float Speed = 0.1f;

    /// <summary>Seconds after which the whole strip is made anew, with its humps elsewhere.</summary>
    public float Speed2 = 0.1f;

    /// <summary>At each flat column, a hump begins if this is at least a random number from 0 to 99.</summary>
    public float GenWaveRate = 0.3f;

    /// <summary>Drawn whole on every column.</summary>
    public Sprite? MyTexture;

    public Color TextureColor = Color.White;

    /// <summary>The width of a column, and the height of a level.</summary>
    public float OffsetX = 0.025f;

    /// <summary>The height of a column.</summary>
    public float OffsetY = 0.7f;

    public SortingLayer SortingLayer;
    public int Order;

    // A random source of its own: what is only looked at must not change what a seed makes of the game.
    private readonly Random random = new(1);
    private readonly Queue<GenWaveInfo> _CurWaveGenList = new();

    // The oldest column comes first.
    private readonly Queue<GenWaveInfo?> columns = new();
    private MeshRenderer _MeshRenderer = null!;
    private float _RecordTime, _RecordTime2;

    /// <summary>What a hump looks like: so many columns at each of its levels, and fewer towards its crest.</summary>
    /// <param name="count">How many levels it goes through, up and down.</param>
    public Queue<GenWaveInfo> GenWave(float maxCount, out int count)
    {
        var wave = new Queue<GenWaveInfo>();
        count = GenWave(maxCount, wave);
        return wave;
    }

    /// <summary>Redraws each hump, with the flat water around it, as another one that has room there.</summary>
    public void UpdateWave()
    {
        GenWaveInfo?[] strip = [.. columns];
        for (var start = 0; start < strip.Length;)
        {
            var end = Skip(Skip(Skip(start, raised: false), raised: true), raised: false);
            var wave = new Queue<GenWaveInfo>();
            if (Array.FindIndex(strip, start, static column => column is not null) >= 0)
                GenWave(Math.Clamp(GetGenWaveMaxCount(end - start), 1, MaxOffsetCount), wave);
            while (start < end)
                strip[start++] = wave.TryDequeue(out var column) ? column : null;
        }
        columns.Clear();
        Array.ForEach(strip, columns.Enqueue);

        int Skip(int from, bool raised)
        {
            while (from < strip.Length && strip[from] is not null == raised)
                from++;
            return from;
        }
    }

    /// <summary>The most levels of a hump for which so many columns are enough.</summary>
    public static int GetGenWaveMaxCount(int columnCount) => (int)((MathF.Sqrt(1 + 4 * columnCount) - 1) / 2);

    public static int GetGenWaveMaxVertices(float count) => (int)count * (int)count;

    public void InitList()
    {
        while (MaxWidth > OffsetX * columns.Count)
            AddWave();
    }

    public void AddWave()
    {
        if (_CurWaveGenList.Count == 0 && GenWaveRate >= random.Next(100))
            GenWave(0, _CurWaveGenList);
        AddItem(_CurWaveGenList.TryDequeue(out var next) ? next : null);
    }

    /// <summary>With none, the column is flat.</summary>
    public void AddItem(GenWaveInfo? waveInfo)
    {
        if (OffsetX * columns.Count >= MaxWidth)
            columns.Dequeue();
        columns.Enqueue(waveInfo);
    }

    protected override void OnStartup()
    {
        if (OffsetX <= 0)
            throw new InvalidOperationException($"{this}: a column needs a width.");
        _MeshRenderer = Object.Add<MeshRenderer>();
        (_MeshRenderer.Sprite, _MeshRenderer.Color) = (MyTexture, TextureColor);
        (_MeshRenderer.SortingLayer, _MeshRenderer.Order) = (SortingLayer, Order);
        InitList();
        _MeshRenderer.Points.Capacity = _MeshRenderer.SpritePoints.Capacity = SquareVerticesCount * columns.Count;
        _MeshRenderer.Triangles.Capacity = columnCorners.Length * columns.Count;
    }

    protected override void OnFrame()
    {
        if (_RecordTime2 >= Speed2)
        {
            columns.Clear();
            _CurWaveGenList.Clear();
            InitList();
            _RecordTime2 = 0;
        }
        _RecordTime2 += Clock.Step;
        if (_RecordTime < Speed)
        {
            _RecordTime += Clock.Step;
            return;
        }
        AddWave();
        _RecordTime = 0;
        UpdateMesh();
    }

    private int GenWave(float maxCount, Queue<GenWaveInfo> wave)
    {
        var size = (int)Mathx.Lerp(1, maxCount == 0 ? MaxOffsetCount : maxCount, random.NextSingle());
        for (var width = size; width >= 1; width--)
            AddGroup(width, size - width + 1);
        for (var width = 2; width <= size; width++)
            AddGroup(width, size - width + 1);
        return 2 * size - 1;

        void AddGroup(int width, int level)
        {
            for (var i = 0; i < width; i++)
                wave.Enqueue(new(OffsetX * level));
        }
    }

    private void UpdateMesh()
    {
        var (points, uv, triangles) = (_MeshRenderer.Points, _MeshRenderer.SpritePoints, _MeshRenderer.Triangles);
        points.Clear();
        var x = 0f;
        foreach (var column in columns)
        {
            var y = column?.OffsetY ?? 0;
            // Each piece costs the same to draw, however small. Without a texture, neighbours of one height can be one.
            if (MyTexture is not null || points.Count == 0 || points[^1].Y != y)
            {
                points.Add(new(x, y));
                points.Add(new(x, y - OffsetY));
                points.Add(new(x, y - OffsetY));
                points.Add(new(x, y));
            }
            x += OffsetX;
            (points[^2], points[^1]) = (points[^2] with { X = x }, points[^1] with { X = x });
        }
        if (uv.Count == points.Count)
            return;
        uv.Clear();
        triangles.Clear();
        for (var first = 0; first < points.Count; first += SquareVerticesCount)
        {
            uv.AddRange(columnUv);
            foreach (var corner in columnCorners)
                triangles.Add(first + corner);
        }
    }

    /// <param name="OffsetY">By how much one column is raised.</param>
    public readonly record struct GenWaveInfo(float OffsetY);
}
