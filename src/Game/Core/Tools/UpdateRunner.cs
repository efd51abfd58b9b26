namespace Duskwharf.Quorvane.Utility;

public interface IUpdateble
{
    void RunnerUpdate();
}

/// <summary>Calls plain objects once in each frame. Adding and removing take effect before the next pass, adding first.</summary>
public sealed class UpdateRunner : Component
{
    private static readonly PerWorld<UpdateRunner> _Instance = new(() => Duskwharf.Utility.Kept<UpdateRunner>("Update Runner"));

    private readonly List<IUpdateble> _Runnables = [], _AddList = [], _RemoveList = [];

    public event Action? ApplicationQuit;

    public static UpdateRunner Instance => _Instance.Value;

    public void Add(IUpdateble runnable)
    {
        if (!_AddList.Contains(runnable))
            _AddList.Add(runnable);
    }

    public void Remove(IUpdateble runnable) => _RemoveList.Add(runnable);

    protected override void OnFrame()
    {
        _Runnables.AddRange(_AddList);
        _AddList.Clear();
        foreach (var removed in _RemoveList)
            _Runnables.Remove(removed);
        _RemoveList.Clear();

        // One that keeps failing must not starve those behind it: the save system's results come this way.
        foreach (var runnable in _Runnables)
            Guard.Run(static runnable => runnable.RunnerUpdate(), runnable, runnable);
    }

    protected override void OnQuit() => ApplicationQuit?.Invoke();
}
