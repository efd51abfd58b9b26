namespace Duskwharf.LevelEdit;

/// <summary>Something that starts, stops and ends, and whoever wants to hear of it.</summary>
public sealed class LevelEvent
{
    public event Action? OnStart, OnStop, OnOver;

    public void Start() => OnStart?.Invoke();

    public void Stop() => OnStop?.Invoke();

    public void Over() => OnOver?.Invoke();
}
