namespace Duskwharf;

/// <summary>A rope through the nodes of "RopeNode". Where one is switched off it is torn, and two ends hang down.</summary>
[Needs("HeadSend/LineRenderer", "TailSend/LineRenderer", "RopeNode")]
public sealed class DoubleRopeRender : Component
{
    private readonly List<SceneObject> _HeadList = [], _TailList = [];
    private LineRenderer _HeadLineRenderer = null!, _TailLineRenderer = null!;
    private SceneObject _RopeNodeRoot = null!;

    public void UpdateList()
    {
        _HeadList.Clear();
        _TailList.Clear();
        var count = _RopeNodeRoot.ChildCount;
        for (var i = 0; i < count && _RopeNodeRoot.Child(i) is { Active: true } node; i++)
            _HeadList.Add(node);
        for (var i = count - 1; i >= 0 && _RopeNodeRoot.Child(i) is { Active: true } node; i--)
            _TailList.Add(node);
    }

    protected override void OnCreate()
    {
        (_HeadLineRenderer, _TailLineRenderer) = (Object.Need<LineRenderer>("HeadSend"), Object.Need<LineRenderer>("TailSend"));
        _RopeNodeRoot = Object.Need("RopeNode");
        _HeadLineRenderer.InWorld = _TailLineRenderer.InWorld = true;
    }

    // The nodes hang in the simulation, so they are where they belong only after it.
    protected override void OnFrame()
    {
        UpdateList();
        Lay(_HeadLineRenderer, _HeadList);
        if (_HeadList.Count == _RopeNodeRoot.ChildCount)
            _TailList.Clear();
        Lay(_TailLineRenderer, _TailList);
    }

    private static void Lay(LineRenderer line, List<SceneObject> nodes)
    {
        line.Points.Clear();
        foreach (var node in nodes)
            line.Points.Add(node.Position.XY);
    }
}
