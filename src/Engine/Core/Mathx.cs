namespace Engine2D;

public static class Mathx
{
    private const float AngleSnap = 0.0005f;

    public static bool Approximately(float a, float b) =>
        Math.Abs(a - b) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);

    public static float Clamp01(float value) => Math.Clamp(value, 0, 1);

    /// <summary>The factor is kept between 0 and 1, and 1 gives exactly <paramref name="to"/>.</summary>
    public static float Lerp(float from, float to, float factor) => factor >= 1 ? to : from + (to - from) * Math.Max(factor, 0);

    public static Vector2 Lerp(Vector2 from, Vector2 to, float factor) => Lerp(new Vector3(from, 0), new Vector3(to, 0), factor).XY;

    public static Vector3 Lerp(Vector3 from, Vector3 to, float factor) => factor >= 1 ? to : from + (to - from) * Math.Max(factor, 0);

    /// <summary>How far a value lies on the way between two others, from 0 to 1.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : Clamp01((value - from) / (to - from));

    public static float MoveTowards(float from, float to, float most) =>
        Math.Abs(to - from) <= most ? to : from + Math.Sign(to - from) * most;

    public static Vector2 MoveTowards(Vector2 from, Vector2 to, float most) =>
        MoveTowards(new Vector3(from, 0), new Vector3(to, 0), most).XY;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float most)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= most || distance == 0 ? to : from + (to - from) / distance * most;
    }

    /// <summary>The same direction in [0, 360). What is all but a full turn reads 0: dials count their turns by that.</summary>
    public static float Angle360(float degrees)
    {
        degrees %= 360;
        if (degrees < 0)
            degrees += 360;
        return degrees is <= AngleSnap or >= 360 - AngleSnap ? 0 : degrees;
    }

    /// <summary>The unit vector at an angle; exact at the quarter turns.</summary>
    public static Vector2 Direction(float degrees)
    {
        if (degrees == 0)
            return Vector2.UnitX;
        var (sin, cos) = float.SinCosPi(degrees / 180);
        return new(cos, sin);
    }

    extension(Vector3 vector)
    {
        public Vector2 XY => new(vector.X, vector.Y);

        /// <summary>Another place at the same depth.</summary>
        public Vector3 WithXY(Vector2 place) => new(place, vector.Z);
    }
}
