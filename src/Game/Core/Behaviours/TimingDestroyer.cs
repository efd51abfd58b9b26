namespace Duskwharf;

public sealed class TimingDestroyer : Component
{
    /// <summary>Seconds until its object is destroyed; with 0, never.</summary>
    public float LifeTime;

    public float AliveTime { get; private set; }

    protected override void OnFrame()
    {
        AliveTime += Clock.Step;
        if (LifeTime > 0 && AliveTime >= LifeTime)
            Object.Destroy();
    }
}
