namespace Duskwharf.UI.Mission;

/// <summary>One mission: its number, its title, and a line for each thing that it needs, unless that is only one.</summary>
public sealed class MissionGroupItemView : GameComponent
{
    private const float BelowTheTitle = 10;

    /// <summary>Holds the title, and hangs from the item's top.</summary>
    public required Rect ItemBody;

    public required Image GraphicGroupIndex;
    public required Text TextMissionTitle;
    public required Rect NodesTransfrom;
    public required Template MissionNodeTemplate;
    public float TopPadding, BottomPadding, NodeLineSpacing;

    private readonly List<MissionNodeView> NodeList = [];

    public MissionDefine DataDefine { get; private set; } = new();

    public void SetDataDefine(MissionDefine row, bool isRestoreData)
    {
        DataDefine = row;
        foreach (var textId in row.ItemNeedsDes.Concat(row.EventNeedsDes.Take(row.EventNeeds.Count)))
        {
            var line = Templates.Make(MissionNodeTemplate, NodesTransfrom.Object).Need<MissionNodeView>();
            line.SetData(textId, IsMet(NodeList.Count), isRestoreData);
            NodeList.Add(line);
        }
        NodesTransfrom.Object.Active = NodeList.Count > 1;
        OnContentUpdate();
    }

    /// <summary>A line is ticked off for as long as it is met, and no longer.</summary>
    public void UpdateNodes()
    {
        var hasChanged = false;
        for (var i = 0; i < NodeList.Count && NodeList.Count > 1; i++)
        {
            hasChanged |= NodeList[i].IsCompleted != IsMet(i);
            NodeList[i].IsCompleted = IsMet(i);
        }
        if (hasChanged)
            OnContentUpdate();
    }

    public void OnContentUpdate()
    {
        GraphicGroupIndex.Sprite = SpriteAltasManager.Find($"No{Object.SiblingIndex + 1}");
        TextMissionTitle.Content = LocalizationManager.Instance.GetCurLocal(DataDefine.Name);
        ItemBody.AnchoredPosition = ItemBody.AnchoredPosition with { Y = -TopPadding };
        var height = TextMissionTitle.PreferredHeight;
        foreach (var (place, line) in NodeList.Index().Where(_ => NodeList.Count > 1))
        {
            line.Object.Active = MissionManager.IsEventNeedTold(DataDefine, Math.Max(0, place - DataDefine.ItemNeedsDes.Count));
            if (!line.Object.Active)
                continue;
            line.UpdateTextContent();
            line.Object.Rect.AnchoredPosition = new(0, -BelowTheTitle - height);
            height += line.TargetText1.PreferredHeight + NodeLineSpacing;
        }
        Object.Rect.Height = TopPadding + height + BottomPadding;
    }

    // Also at every opening, which numbers the missions anew after one has gone.
    protected override void OnListen()
    {
        Listen<GameLanguage>(GameEvent.GameSystem.OnLanguageChanged, _ => OnContentUpdate());
        OnContentUpdate();
    }

    private bool IsMet(int line) => line < DataDefine.ItemNeedsDes.Count
        ? MissionManager.Instance.IsConditionComplate(DataDefine.ID, line)
        : MissionManager.IsEventNeedMet(DataDefine, line - DataDefine.ItemNeedsDes.Count);
}

/// <summary>One thing that a mission needs. It is ticked off before her eyes the first time that it is seen met.</summary>
public sealed class MissionNodeView : Component
{
    /// <summary>The same words, as they look open and met.</summary>
    public required Text TargetText1, TargetText2;

    public required Animator TargetAnimator;

    private bool IsFirstTimeSetCompleted = true;
    private int _DescriptionTextID;

    [NotData]
    public bool IsCompleted { get; set; }

    public void SetData(int textId, bool isCompleted, bool isRestoreData)
    {
        (_DescriptionTextID, IsCompleted, IsFirstTimeSetCompleted) = (textId, isCompleted, !(isCompleted && isRestoreData));
        UpdateTextContent();
    }

    public void UpdateTextContent() => TargetText1.Content = TargetText2.Content = LocalizationManager.Instance.GetCurLocal(_DescriptionTextID);

    protected override void OnActivate()
    {
        TargetAnimator.Play(!IsCompleted ? "Open" : IsFirstTimeSetCompleted ? "InfonOk" : "InfonB");
        IsFirstTimeSetCompleted = !IsCompleted;
    }
}
