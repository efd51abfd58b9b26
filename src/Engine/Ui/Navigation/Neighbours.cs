namespace Engine2D;

public static class Neighbours
{
    private const float Straightness = 3;

    /// <summary>
    /// Where a push of the keys leads: to what lies nearest and most straight in a direction. None when nothing lies that way. What lies
    /// aside by half of the way must be clearly nearer than what lies straight ahead.
    /// </summary>
    /// <param name="placeOf">None for what cannot be gone to.</param>
    /// <param name="leastCosine">Of the angle between the way and the direction, for what is still straight enough.</param>
    public static T? Towards<T>(this List<T> all, Vector2 from, Vector2 direction, Func<T, Vector2?> placeOf, float leastCosine = 0)
        where T : class
    {
        var (best, bestScore) = (default(T), 1e-6f);
        foreach (var one in all)
        {
            if (placeOf(one) - from is not { } way)
                continue;
            var ahead = Vector2.Dot(direction, way);
            var length = way.Length();
            if (ahead >= leastCosine * length && MathF.Pow(ahead / length, Straightness) / length is var score && score > bestScore)
                (best, bestScore) = (one, score);
        }
        return best;
    }
}
