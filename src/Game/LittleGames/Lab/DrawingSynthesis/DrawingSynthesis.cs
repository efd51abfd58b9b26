using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>
/// A table of drawings, and each lacks some parts. The player leafs through them, lays what she has on the gaps, and builds the
/// thing if all of it fits.
/// </summary>
[Needs("Drag", "GamePlay/DrawingView/Audio_Choose", "GamePlay/DrawingView/Audio_Press", "GamePlay/DrawingView/Audio_IconPress")]
public sealed class DrawingSynthesis : BaseHelpGame
{
    /// <summary>Copied for each drawing. Its first child covers it while another one is shown.</summary>
    public required SceneObject pointTemplate;

    public required SceneObject pointParent;

    /// <summary>Leaf through the drawings. Without both of them, none is shown.</summary>
    public CustomUIButton? left, right;

    /// <summary>Shown on a drawing whose thing has been built.</summary>
    public required SceneObject tips;

    /// <summary>Says that something is missing.</summary>
    public required SceneObject aim;

    public required PropSynTips inquiryTip;

    /// <summary>Covers the table while control is lost.</summary>
    public required SceneObject block;

    public required GeneralDrag generalDrag;

    private const int HasShownHelp = 221435;
    private const float PointStep = 0.4f;

    private static readonly Latest<DrawingSynthesis> instance = new();

    private readonly List<SceneObject> points = [];
    private int curPageIndex;
    private bool loseControl;

    public enum DrawingFocus
    {
        ButtonView,
        CompositeView,
        ItemView,
    }

    public static DrawingSynthesis? Instance => instance.Value;

    public PropSynTips InquiryTip => inquiryTip;
    public GeneralDrag GeneralDrag => generalDrag;

    public DrawingCompositeView MyCompositeView => field ??= Object.Need<DrawingCompositeView>("GamePlay/DrawingView/DrawingParent");
    public SceneObject DrawingParent => MyCompositeView.Object;
    public DrawingButtonView MyDrawingButtonView => field ??= Object.Need<DrawingButtonView>("GamePlay/DrawingView/CanvasList/UICanvas/DrawingButton");
    public DrawingItemList MyDrawingItemView => field ??= Object.Need<DrawingItemList>("ItemView");

    /// <summary>Says that she has nothing to build with.</summary>
    public SceneObject NoItemTip => field ??= Object.Need("GamePlay/DrawingView/CanvasList/UICanvas/Tips");

    /// <summary>What has been built stays. The parts that lie on another drawing go back to her.</summary>
    public override bool AsksBeforeLeaving => MyCompositeView.DrawingCompositeDic.Exists(static drawing => !drawing.IsBuilt && drawing.DrawingPartsList.Exists(static part => part.BindData is not null));

    public override bool KeepsWhatIsDone => MyCompositeView.DrawingCompositeDic.Exists(static drawing => drawing.IsBuilt);

    /// <summary>True also while anything lies over the table.</summary>
    [NotData]
    public bool LoseControl
    {
        get => loseControl || !InputControl.IsOnTop(Object);
        set
        {
            loseControl = value;
            generalDrag.Enabled = !value;
            block.Active = value;
            EnableBtn(!value);
        }
    }

    private AudioSource AudioChoose => field ??= Object.Need<AudioSource>("GamePlay/DrawingView/Audio_Choose");
    private AudioSource AudioPress => field ??= Object.Need<AudioSource>("GamePlay/DrawingView/Audio_Press");
    private AudioSource AudioIconPress => field ??= Object.Need<AudioSource>("GamePlay/DrawingView/Audio_IconPress");

    /// <summary>Shows what lies in a slot, if anything does.</summary>
    public void ShowCard(DragItemData? record)
    {
        if (record?.GetData<ItemDefine>() is not { } item)
            return;
        LoseControl = true;
        AudioIconPress.Play();
        inquiryTip.ShowTips(item, () => LoseControl = false);
    }

    /// <summary>Shows what it has become. The table is done with when all of them have been built.</summary>
    public void OnBuilt(DrawingComposite drawing)
    {
        RefreshPage();
        LoseControl = true;
        var built = ItemModel.GetNormalItemInfoDefine(drawing.BuiltItem)!;
        if (MyCompositeView.DrawingCompositeDic.TrueForAll(static one => one.IsBuilt))
            Solve(inquiryTip.Read(built), events: []);
        else
            inquiryTip.ShowTips(built, () => LoseControl = false);
    }

    public void OnPartsSelect() => AudioChoose.Play();

    public void OnPartsRemove() => AudioIconPress.Play();

    /// <summary>The slots of all drawings must be there before the drag board looks for them.</summary>
    protected override void OnStart()
    {
        instance.Value = this;
        MyCompositeView.Initialize(this);
        generalDrag.Initialize(LittleGameViewEx.Instance!.Camera2D!, Object.Need<DragItem>("Drag"));
        foreach (var slot in generalDrag.Sources)
            slot.OnClickEvt += ShowCard;

        MakePoints(MyCompositeView.DrawingCompositeDic.Count);
        if (left is null || right is null)
            return;
        left.OnclickAction = () => TurnTo(Math.Max(curPageIndex - 1, 0));
        right.OnclickAction = () => TurnTo(Math.Min(curPageIndex + 1, points.Count - 1));
        curPageIndex = Math.Max(MyCompositeView.DrawingCompositeDic.FindIndex(static drawing => !drawing.IsBuilt), 0);
        RefreshPage();
    }

    protected override void OnListen()
    {
        Listen<bool>(GameEvent.DialogSystem.OnDialogShow, OnDialogViewShow);
    }

    protected override void OnFrame() => generalDrag.Enabled = !LoseControl;

    // The help page comes by itself once, after the first thing that is said here.
    private void OnDialogViewShow(bool isShown)
    {
        LoseControl = isShown;
        if (isShown || EventModel.Instance.GetEventState(HasShownHelp) == EventState.Activity)
            return;
        EventModel.Instance.SetEventState(HasShownHelp, EventState.Activity);
        LoseControl = true;
        HelpPanel.Show(this, () => LoseControl = false);
    }

    private void MakePoints(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var point = Templates.Clone(pointTemplate, pointParent);
            point.LocalPosition = new(PointStep * i - PointStep / 2 * count, 0, 0);
            point.Active = true;
            points.Add(point);
        }
    }

    private void TurnTo(int page)
    {
        AudioPress.Play();
        curPageIndex = page;
        RefreshPage();
    }

    private void RefreshPage()
    {
        left!.Object.Active = curPageIndex > 0;
        right!.Object.Active = curPageIndex < points.Count - 1;
        var drawing = MyCompositeView.DrawingCompositeDic[curPageIndex];
        MyCompositeView.CurrentComposite = drawing;
        for (var i = 0; i < points.Count; i++)
            points[i].Child(0).Active = i != curPageIndex;
        (tips.Active, aim.Active) = (drawing.IsBuilt, !drawing.IsBuilt);
    }
}

/// <summary>Holds all drawings, and shows one of them.</summary>
public sealed class DrawingCompositeView : Component
{
    public List<Template> ConpositeTemplateList = [];

    public event Action? onBack, onRemove, onSelectParts, onCopositeSuccess;

    public event Action<int>? onPartsClick;

    public List<DrawingComposite> DrawingCompositeDic { get; } = [];

    [NotData]
    public DrawingComposite? CurrentComposite
    {
        get;
        set
        {
            if (value == field)
                return;
            field?.Show(false);
            field = value;
            value?.Show(true);
        }
    }

    public void Initialize(DrawingSynthesis game)
    {
        foreach (var template in ConpositeTemplateList)
        {
            var made = Templates.Make(template, Object);
            var drawing = made.Need<DrawingComposite>();
            drawing.Game = game;
            DrawingCompositeDic.Add(drawing);
            drawing.onBack += Back;
            drawing.onPartsSelect += PartsSelect;
            drawing.onSelected += PartsClick;
            drawing.onRemove += OnRemove;
            drawing.onCompositeSuccess += OnCopositeSuccess;
            made.Active = false;
        }
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.Refresh2DChildren);
    }

    public void Back() => onBack?.Invoke();

    public void PartsSelect() => onSelectParts?.Invoke();

    public void PartsClick(int itemID) => onPartsClick?.Invoke(itemID);

    public void OnRemove() => onRemove?.Invoke();

    public void OnCopositeSuccess() => onCopositeSuccess?.Invoke();
}

/// <summary>Fills the bar with all that can be a part of something.</summary>
public sealed class DrawingItemList : Component
{
    public Action<DragItem>? onItemClick;
    public Action? onBack;

    public List<DragItem> MyItemList { get; } = [];
    public List<DragItem> ActiveItemList { get; } = [];

    public bool CanSelect => ActiveItemList is not [];

    public void Init()
    {
        if (DrawingSynthesis.Instance is not { GeneralDrag: { } drag } game)
            return;
        drag.UnloadAll();
        var parts = ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo()
            .FindAll(static item => item.CompositeList is not [] || item.CompositeCompleteList is not []);
        parts.ForEach(item => drag.AddSourceItem(ExtensionX.Util.CreateDragData(item)));
        game.NoItemTip.Active = parts is [];
    }

    protected override void OnStartup() => Init();
}
