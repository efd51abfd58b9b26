namespace Duskwharf;

public enum TipItemFlag
{
    Normal,
    PitchOn,
}

/// <summary>The commands that begin with what has been typed. The arrow keys mark one of them.</summary>
[Needs("TipList")]
public sealed class ConsoleViewInputTip : SceneSingleton<ConsoleViewInputTip>
{
    private const int None = -1;

    public required Template TipItem;

    private readonly List<TipItemView> AllTips = [];
    private int pitchedOn = None;

    public bool HasChoose => pitchedOn != None;

    private SceneObject TipList => field ??= Object.Need("TipList");

    /// <summary>The name that is marked.</summary>
    public string OnEnterPitch() => AllTips[pitchedOn].GetName();

    /// <summary>A name that is listed already is left out.</summary>
    public void AddTips(string name, string description)
    {
        if (AllTips.Exists(tip => tip.GetName() == name))
            return;
        var made = SceneObjectPool.Instance.GetObject(TipItem, Vector3.Zero)!;
        made.SetParent(TipList, keepWorld: false);
        made.SetLast();
        AllTips.Add(made.Need<TipItemView>());
        AllTips[^1].SetName(name);
        AllTips[^1].SetDescription(description);
    }

    public void Show() => Object.Active = AllTips is not [];

    public void Close()
    {
        Object.Active = false;
        AllTips.ForEach(tip => SceneObjectPool.Instance.ReleaseObject(tip.Object));
        AllTips.Clear();
        pitchedOn = None;
    }

    /// <summary>To the entry before; from the first, or from none, to the last.</summary>
    public void PitchDown() => Pitch(AllTips.Wrap(pitchedOn - 1));

    /// <summary>To the entry after; from the last, or from none, to the first.</summary>
    public void PitchUp() => Pitch(AllTips.Wrap(pitchedOn + 1));

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Active = false;
    }

    private void Pitch(int index)
    {
        AllTips.ElementAtOrDefault(pitchedOn)?.SetFlag(TipItemFlag.Normal);
        AllTips[pitchedOn = index].SetFlag(TipItemFlag.PitchOn);
    }
}

/// <summary>One command with its help text.</summary>
[Needs("NormalImg", "PitchOnImg", "Name", "Description")]
public sealed class TipItemView : Component
{
    public void SetFlag(TipItemFlag flag) =>
        (Object.Need("NormalImg").Active, Object.Need("PitchOnImg").Active) = (flag == TipItemFlag.Normal, flag == TipItemFlag.PitchOn);

    public void SetName(string text) => Object.Need<Text>("Name").Content = text;

    public void SetDescription(string text) => Object.Need<Text>("Description").Content = ConsoleView.Tinted(text);

    public string GetName() => Object.Need<Text>("Name").Content;

    protected override void OnDeactivate() => SetFlag(TipItemFlag.Normal);
}
