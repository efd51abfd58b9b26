using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>The nodes and the standing areas of each level.</summary>
public sealed class RepairPlatformLevelObjectModual
{
    private readonly Dictionary<int, List<OrbitNode>> _OrbitNodeDic = [];
    private readonly Dictionary<int, List<JumpDownArea>> _JumpDownAreaDic = [];

    public void RegisteOrbitNode(int levelID, OrbitNode node) => Register(_OrbitNodeDic, levelID, node);

    /// <summary>All nodes of its level go: they only ever go together.</summary>
    public void UnRegisteOrbitNode(int levelID, OrbitNode node) => _OrbitNodeDic.Remove(levelID);

    public OrbitNode? GetOrbitNodeByID(string nodeID) =>
        _OrbitNodeDic.GetValueOrDefault(LevelManager.Instance.LevelId)?.Find(node => node.ID == nodeID);

    public void RegisteJumpDownArea(int levelID, JumpDownArea area) => Register(_JumpDownAreaDic, levelID, area);

    public void UnRegisteJumpDownArea(JumpDownArea area)
    {
        foreach (var areas in _JumpDownAreaDic.Values)
            areas.Remove(area);
    }

    public List<JumpDownArea> GetJumpDownAreaByLevelID(int levelID) => _JumpDownAreaDic.GetValueOrDefault(levelID) ?? [];

    public JumpDownArea? FindAreaUnder(Vector2 feet) => GetJumpDownAreaByLevelID(LevelManager.Instance.LevelId).Find(area => area.IsUnder(feet));

    /// <summary>Only where she stands does she meet what belongs to the area.</summary>
    public void HideOtherArea(JumpDownArea current)
    {
        var areas = GetJumpDownAreaByLevelID(LevelManager.Instance.LevelId);
        areas.RemoveAll(static area => !Is.Alive(area));
        foreach (var area in areas.Where(area => area != current))
            area.ManageableComponents?.Active = false;
    }

    public void ClearCache()
    {
        _OrbitNodeDic.Clear();
        _JumpDownAreaDic.Clear();
    }

    private static void Register<T>(Dictionary<int, List<T>> levels, int levelID, T part)
    {
        if (!levels.TryGetValue(levelID, out var parts))
            levels[levelID] = parts = [];
        if (!parts.Contains(part))
            parts.Add(part);
    }
}

/// <summary>Stands beside the root of a level with platforms, and keeps the last numbers that were given out there.</summary>
public sealed class RepairPlatformLevelRoot : Component
{
    public int PlatformIDUsed, OrbitNodeIDUsed;

    public LevelRoot? LevelRoot => field ??= Object.GetAbove<LevelRoot>();
}
