namespace Duskwharf;

/// <summary>A stop of the tracks from which platforms hang. Whoever clicks it wants the chosen one there.</summary>
public sealed class OrbitNode : Component, IPointerClick
{
    /// <summary>The number of its level, an N, and its own: "1115N3".</summary>
    public string ID = "";

    /// <summary>What hangs here.</summary>
    public MobilePlatform? CurFittedPlatform;

    public NodeNavigation Navigation = new();

    public NodeNavInfo GetNavNodeByDir(NavigationDirection direction)
    {
        var way = direction switch
        {
            NavigationDirection.Left => Navigation.LeftNode,
            NavigationDirection.Right => Navigation.RightNode,
            NavigationDirection.Up => Navigation.AboveNode,
            NavigationDirection.Down => Navigation.BelowNode,
            _ => new(),
        };
        if (way.PathDirectionList is [])
            way.PathDirectionList.Add(direction);
        return way;
    }

    public int GetBelongLevelId() => int.TryParse(ID.AsSpan(0, Math.Max(0, ID.IndexOf('N'))), out var level) ? level : 0;

    public void OnPointerClick(PointerInfo pointer) => RepairPlatformManager.Instance?.Send(this);

    // The platforms look for theirs as they start up.
    protected override void OnCreate() => RepairPlatformManager.Instance?.LevelObjectModual.RegisteOrbitNode(GetBelongLevelId(), this);

    protected override void OnTeardown() => RepairPlatformManager.Instance?.LevelObjectModual.UnRegisteOrbitNode(GetBelongLevelId(), this);

    public sealed class NodeNavigation
    {
        public NodeNavInfo LeftNode = new(), RightNode = new(), AboveNode = new(), BelowNode = new();
    }

    public sealed class NodeNavInfo
    {
        public OrbitNode? NavNode;

        /// <summary>The legs of the way there. With none it is straight.</summary>
        public List<NavigationDirection> PathDirectionList = [];
    }
}
