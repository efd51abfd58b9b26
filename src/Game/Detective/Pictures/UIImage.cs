using Duskwharf.LevelEdit;

namespace Duskwharf;

public enum UIImageType
{
    Static,
    Dynamic,
    Book,

    /// <summary>Its later pages open once something has been used on the first.</summary>
    Special,
}

/// <summary>
/// Something to look at in a level. It knows its pages, which of them have been seen, and what each one sets off the first time;
/// <see cref="ImageTextHintManager"/> shows it. "Page1" is the first page, in a book below "Image".
/// </summary>
public abstract class UIImage : EventObserver
{
    public UIImageType GraphicType;
    public Sprite? StaticSprite;

    /// <summary>Made for all kinds but a still.</summary>
    public Template? GraphicTemplate;

    /// <summary>By page; 0 for none.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> TextLocalIdList = [];

    /// <summary>Pushed when a page is seen for the first time, after its wait; 0 for none.</summary>
    [RefersTo<EventExDefine>] public List<int> GraphicEventIds = [];

    public List<int> EventWaitTimes = [];

    /// <summary>Pushed at each closing, for the pages that have been seen.</summary>
    [RefersTo<EventExDefine>] public List<int> GraphicCloseEventIds = [];

    [RefersTo<EventExDefine>] public List<int> CloseEventIds = [];
    [RefersTo<ItemDefine>] public int RequiredItemId;

    /// <summary>Its state remembers that the item has been used.</summary>
    [RefersTo<EventExDefine>] public int ItemStatuEventId;

    private readonly Dictionary<int, SceneObject> _MultiGraphicDic = [];
    private readonly Slot pushing = new();
    private SceneObject? graphic;
    private bool holdsInput;

    public int GraphicNum { get; private set; } = 1;
    public int CurrentInfoIndex { get; private set; }
    public int MinIndex { get; private set; }
    public int MaxIndex { get; private set; }

    /// <summary>In the order in which they were turned to.</summary>
    public List<int> CheckedGraphics { get; } = [0];

    [NotData]
    public bool IsItemUsed { get; set; }

    /// <summary>Inside a special picture.</summary>
    public UIImageOperationTip? ItemUseOperationTip { get; private set; }

    protected override bool ListensWhileInactive => true;

    public Sprite? LoadStaticGraphic()
    {
        PushGraphicCheckEvent(CurrentInfoIndex);
        return StaticSprite;
    }

    public SceneObject LoadDynamicGraphic(SceneObject parent, bool isPushEvent) => Load(parent, isPushEvent, static _ => { });

    public SceneObject LoadBookGraphic(SceneObject parent, bool isPushEvent) => Load(parent, isPushEvent, made =>
    {
        GraphicNum = made.Need("Image").ChildCount;
        MaxIndex = GraphicNum - 1;
    });

    public SceneObject LoadSpecialGraphic(SceneObject parent, bool isPushEvent) => Load(parent, isPushEvent, made =>
    {
        ItemUseOperationTip = RequiredItemId == 0 ? null : made.GetBelow<UIImageOperationTip>(inactiveToo: true);
        GraphicNum = made.ChildCount;
        (MinIndex, MaxIndex) = (1, GraphicNum - (ItemUseOperationTip is null ? 1 : 2));
    });

    /// <summary>After the last page comes the first. Only this way counts as having seen a page.</summary>
    public void CheckNextGraphic()
    {
        Turn(CurrentInfoIndex >= MaxIndex ? 0 : CurrentInfoIndex + 1);
        if (!CheckedGraphics.Contains(CurrentInfoIndex))
            CheckedGraphics.Add(CurrentInfoIndex);
    }

    public void CheckLastGraphic() => Turn(CurrentInfoIndex <= MinIndex ? MaxIndex : CurrentInfoIndex - 1);

    public int OnGraphicSwitched()
    {
        PushGraphicCheckEvent(CurrentInfoIndex);
        return CurrentInfoIndex;
    }

    /// <summary>Whatever a page still waits for is off.</summary>
    public void StopWaiting()
    {
        pushing.Stop();
        if (holdsInput)
            ImageTextHintManager.Instance?.IsInputEnable = true;
        holdsInput = false;
    }

    public virtual bool CheckPlayer() => false;

    protected abstract void Init();

    protected virtual void LoadDataFromEvent() => IsItemUsed |= GraphicType == UIImageType.Special && ItemStatuEventId != 0
        && ObjectStateAsset.Map<ObjectState_LevelEventTrigger>(EventModel.Instance.GetEventState(ItemStatuEventId)) == ObjectState_LevelEventTrigger.Active;

    protected override void OnStartup() => Init();

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        StopWaiting();
    }

    // What it was made for lies on the screen, and not below the level.
    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (Is.Alive(graphic))
            graphic.Destroy();
    }

    private SceneObject Load(SceneObject parent, bool isPushEvent, Action<SceneObject> measure)
    {
        if (!Is.Alive(graphic))
        {
            graphic = GraphicTemplate is null ? new SceneObject(Object.Name, parent) : Templates.Make(GraphicTemplate, parent);
            measure(graphic);
            for (var page = 0; page <= MaxIndex; page++)
                LoadGraphicByIndex(page)?.Active = page == CurrentInfoIndex;
        }
        if (isPushEvent)
            PushGraphicCheckEvent(CurrentInfoIndex);
        return graphic;
    }

    private void Turn(int index)
    {
        LoadGraphicByIndex(CurrentInfoIndex)?.Active = false;
        LoadGraphicByIndex(CurrentInfoIndex = index)?.Active = true;
    }

    private SceneObject? LoadGraphicByIndex(int index)
    {
        if (_MultiGraphicDic.TryGetValue(index, out var known))
            return known;
        var page = GraphicType switch
        {
            UIImageType.Book => graphic?.Find($"Image/Page{index + 1}"),
            UIImageType.Special => graphic?.Find($"Page{index + 1}"),
            _ => null,
        };
        if (page is not null)
            _MultiGraphicDic[index] = page;
        return page;
    }

    private void PushGraphicCheckEvent(int index)
    {
        var eventId = GraphicEventIds.ElementAtOrDefault(index);
        if (eventId == 0 || EventModel.IsIn(eventId, EventState.state12))
            return;
        if (EventModel.GetNormalEventEx(eventId) is not { } row)
            Debugger.LogError($"{Object.Name}: there is no EventEx row {eventId} for its page.");
        else if (EventWaitTimes.ElementAtOrDefault(index) is var delay && delay == 0 && EventModel.FirstLineOf(row) == 0)
            Push(row);
        else
            pushing.Routine = Routines.Run(PushLater(row, delay), this);
    }

    private IEnumerator PushLater(EventExDefine row, float delay)
    {
        if (delay > 0)
        {
            holdsInput = true;
            ImageTextHintManager.Instance!.IsInputEnable = false;
            yield return Wait.Seconds(delay);
            holdsInput = false;
            ImageTextHintManager.Instance.IsInputEnable = true;
        }
        Push(row);
    }

    private static void Push(EventExDefine row)
    {
        if (EventModel.FirstLineOf(row) is not 0 and var line)
        {
            ImageTextHintManager.Instance!.ShowDialog(line);
            foreach (var silent in EventModel.Following(row).Where(next => next.ViewDialog == 0))
                NewEventListener.Push(silent.ID);
        }
        else
        {
            NewEventListener.Push(row.ID);
        }
        EventModel.Instance.SetEventState(row.ID, EventState.state12);
    }
}

/// <summary>The place on a special picture where something can be used. While she chooses what, only that is lit.</summary>
public sealed class UIImageOperationTip : Component, IPointerClick
{
    private CanvasGroup Group => field ??= Object.Need<CanvasGroup>();

    protected override void OnFrame() => Group.Alpha = ImageTextHintManager.Instance is { ItemView.IsOpen: true } ? 0 : 1;

    public void OnPointerClick(PointerInfo pointer) => ImageTextHintManager.Instance?.OpenItemView();
}
