namespace Engine2D;

/// <summary>The game's one source of chance, so that a seed decides a whole run.</summary>
public static class Rng
{
    private static readonly PerWorld<Random> random = new(() => new());
    private static readonly PerWorld<Queue<double>> scripted = new(() => new());

    public static void Seed(int seed) => random.Value = new Random(seed);

    /// <summary>The next draws give these values, whatever range they ask for. After them chance takes over again.</summary>
    public static void Script(params ReadOnlySpan<double> values)
    {
        foreach (var value in values)
            scripted.Value.Enqueue(value);
    }

    /// <summary>An empty range gives <paramref name="from"/>.</summary>
    public static int Int(int from, int below)
    {
        if (scripted.Value.TryDequeue(out var value))
            return (int)value;
        return below <= from ? from : random.Value.Next(from, below);
    }

    /// <summary>Both ends are possible.</summary>
    public static float Float(float from, float to)
    {
        const int Steps = 1 << 24;
        return scripted.Value.TryDequeue(out var value)
            ? (float)value
            : Mathx.Lerp(from, to, random.Value.Next(Steps + 1) / (float)Steps);
    }

    /// <summary>A point inside the sphere of radius 1.</summary>
    public static Vector3 InSphere()
    {
        while (true)
        {
            var point = new Vector3(Float(-1, 1), Float(-1, 1), Float(-1, 1));
            if (point.LengthSquared() <= 1)
                return point;
        }
    }
}
