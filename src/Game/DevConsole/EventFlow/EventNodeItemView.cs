namespace Duskwharf;

/// <summary>One event of a tree, with what followed when it succeeded, failed, or had run out.</summary>
[Needs("EventInfo/Name", "EventInfo/Id", "EventInfo/State", "EventInfo/Result", "EventInfo/Count")]
[Needs("Next/Succ/NodeList", "Next/Fail/NodeList", "Next/Complate/NodeList")]
public sealed class EventNodeItemView : Component
{
    /// <summary>Of the box of an event that has run.</summary>
    public Color RunColor = Color.White;

    public Signal Clicked => Object.Need<Button>("EventInfo").Clicked;

    public void SetNodeInfo(string name, string id, string state, string result, string count, bool isRun)
    {
        foreach (var (field, text) in new[]
        {
            ("Name", "事件名 : " + name),
            ("Id", "事件ID : " + id),
            ("State", "事件状态 : " + state),
            ("Result", "执行结果 : " + result),
            ("Count", "触发次数 : " + count),
        })
        {
            Object.Need<Text>($"EventInfo/{field}").Content = text;
        }
        if (isRun)
            Object.Need<Image>("EventInfo").Color = RunColor;
    }

    public void AddSuccNode(EventNodeItemView box) => Add("Succ", box);

    public void AddFailNode(EventNodeItemView box) => Add("Fail", box);

    public void AddComplateNode(EventNodeItemView box) => Add("Complate", box);

    // A branch without boxes is hidden, and takes no room.
    private void Add(string branch, EventNodeItemView box)
    {
        Object.Need("Next").Active = Object.Need($"Next/{branch}").Active = true;
        box.Object.SetParent(Object.Need($"Next/{branch}/NodeList"), keepWorld: false);
    }
}
