using System.Runtime.InteropServices;

namespace Engine2D;

/// <summary>
/// Throws out sprites that fly, fade and end: spray, steam, sparks, snow. It starts with its object. A pair of numbers
/// is a range, from which each particle draws its own.
/// </summary>
public sealed class ParticleSystem : SortedDrawable
{
    private const float WarmUpStep = 0.05f;

    // A random source of its own: what is only looked at must not change what a seed makes of the game.
    private readonly Random random = new(1);
    private readonly List<Particle> particles = [];
    private float due;
    private float playedFor;

    public Sprite? Sprite { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles at once, at each start.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds until it stops by itself; 0 goes on.</summary>
    public float Duration { get; set; }

    /// <summary>Off, it waits for <see cref="Play"/>.</summary>
    public bool PlayOnActivate { get; set; } = true;

    /// <summary>Begins as if it had been running for a while.</summary>
    public bool Prewarmed { get; set; }

    /// <summary>Goes on while game time stands still.</summary>
    public bool RealTime { get; set; }

    /// <summary>The particles move along with the object. Otherwise they stay behind in the world.</summary>
    public bool Attached { get; set; }

    /// <summary>Where they begin, on the object.</summary>
    public Bounds Area { get; set; }

    /// <summary>Seconds that one lasts.</summary>
    public Vector2 Life { get; set; } = Vector2.One;

    /// <summary>Degrees, counter-clockwise from the right. "0 360" is every way.</summary>
    public Vector2 Direction { get; set; } = new(90);

    /// <summary>Units a second.</summary>
    public Vector2 Speed { get; set; } = Vector2.One;

    /// <summary>What is added to the speed in each second; "0 -9.8" falls like a stone.</summary>
    public Vector2 Pull { get; set; }

    /// <summary>The width at first.</summary>
    public Vector2 Size { get; set; } = new(0.1f);

    /// <summary>How many times as wide one is at its end.</summary>
    public float Growth { get; set; } = 1;

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>The colour changes to this one during the life.</summary>
    public Color EndColor { get; set; } = Color.White with { A = 0 };

    /// <summary>No more than this many are there at a time.</summary>
    public int Most { get; set; } = 500;

    public bool IsPlaying { get; private set; }

    /// <summary>How many are flying now.</summary>
    public int Count => particles.Count;

    /// <summary>Starts, or starts anew.</summary>
    public void Play()
    {
        IsPlaying = ActiveAndEnabled;
        (due, playedFor) = (0, 0);
        for (var i = 0; IsPlaying && i < Burst; i++)
            Throw();
    }

    /// <summary>Throws out no more; those that are flying end by themselves.</summary>
    public void Stop() => IsPlaying = false;

    protected override void OnActivate()
    {
        if (!PlayOnActivate)
            return;
        Play();
        for (var time = 0f; Prewarmed && time < Life.Y; time += WarmUpStep)
            Advance(WarmUpStep);
    }

    protected override void OnLateFrame()
    {
        if (IsPlaying || particles.Count > 0)
            Advance(RealTime ? Clock.RealStep : Clock.Step);
    }

    protected override void OnDeactivate()
    {
        Stop();
        particles.Clear();
    }

    internal override void Draw(Painter painter, float alpha)
    {
        if (Sprite is null)
            return;
        var frame = Bounds.Around(Vector2.Zero, Sprite.NativeSize / Sprite.NativeSize.X);
        var (first, last) = (ShownColor(alpha), EndColor * new Color(1, 1, 1, alpha));
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(particles))
        {
            var age = one.Age / one.Life;
            var right = Mathx.Direction(one.Angle) * one.Size * Mathx.Lerp(1, Growth, age);
            var place = new Matrix3x2(right.X, right.Y, -right.Y, right.X, one.At.X, one.At.Y);
            painter.DrawSprite(Sprite, frame, Attached ? place * Object.LocalToWorld : place, Color.Lerp(first, last, age), MaterialIfAny);
        }
    }

    private void Advance(float step)
    {
        for (var i = particles.Count - 1; i >= 0; i--)
        {
            ref var one = ref CollectionsMarshal.AsSpan(particles)[i];
            one.Age += step;
            one.Velocity += Pull * step;
            one.At += one.Velocity * step;
            one.Angle += one.Spin * step;
            if (one.Age >= one.Life)
                particles.RemoveAt(i);
        }

        if (!IsPlaying)
            return;
        for (due += Rate * step; due >= 1; due--)
            Throw();
        playedFor += step;
        if (Duration > 0 && playedFor >= Duration)
            Stop();
    }

    private void Throw()
    {
        if (particles.Count >= Most)
            return;
        var one = new Particle
        {
            At = Area.At(new(random.NextSingle(), random.NextSingle())),
            Velocity = Mathx.Direction(In(Direction)) * In(Speed),
            Size = In(Size),
            Spin = In(Spin),
            Life = Math.Max(In(Life), 0.001f),
        };
        if (!Attached)
        {
            one.At = Object.ToWorld(one.At);
            one.Velocity = Vector2.TransformNormal(one.Velocity, Object.LocalToWorld);
            one.Size *= Math.Abs(Object.WorldScale.Y);
        }
        particles.Add(one);
    }

    private float In(Vector2 range) => Mathx.Lerp(range.X, range.Y, random.NextSingle());

    private struct Particle
    {
        public Vector2 At, Velocity;
        public float Size, Angle, Spin, Age, Life;
    }
}
