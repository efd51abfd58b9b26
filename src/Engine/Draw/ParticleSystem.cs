namespace Engine2D;

/// <summary>Takes the calls that start and stop an effect. The engine draws no particles yet.</summary>
public sealed class ParticleSystem : Component
{
    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    public bool IsPlaying { get; private set; }

    public void Play() => IsPlaying = ActiveAndEnabled;

    public void Stop() => IsPlaying = false;

    protected override void OnActivate() => Play();

    protected override void OnDeactivate() => Stop();
}
