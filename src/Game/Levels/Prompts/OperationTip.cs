using Duskwharf.LevelEdit;

namespace Duskwharf;

public enum OperationType
{
    None = -1,
    Research = 0,
    Cancel = 1,
    Up = 4,
    Down = 5,
    Left = 6,
    Right = 7,
}

/// <summary>Something that owns prompts.</summary>
public interface IOperationListener
{
    void SendOperationType(OperationType type);

    /// <summary>What the press pushes now. None for whatever acts by itself.</summary>
    IReadOnlyList<int>? Events => null;

    /// <summary>Offers its prompt to the manager, or withdraws it.</summary>
    void ShowOperationTips(bool show);
}

/// <summary>A prompt over a thing. While it is shown it watches its key, and reports that or a click to its owner.</summary>
public sealed class OperationTip : Component, IPointerClick
{
    private const string Opens = "TipsOpen", Closes = "TipsOpenCloses";

    public OperationType MyOperationType = OperationType.None;

    /// <summary>With none, the nearest one above it.</summary>
    public IOperationListener? TargetListener;

    public Animator? MyAnimator;
    public Action<bool>? OnTipShow;

    private readonly Slot CloseTask = new();
    private int? shownInFrame;
    private bool isClicked;

    private Animator? Animator => MyAnimator ??= Object.GetBelow<Animator>(inactiveToo: true);

    /// <summary>Whoever would act on its key has been switched off, or is gone.</summary>
    public bool IsOrphan => !Exists || Owner is Component { ActiveAndEnabled: false };

    private IOperationListener? Owner => TargetListener ??= Object.GetAbove<IOperationListener>(enabledOnly: true);

    // Not the press that has just closed a view, or has been meant for the prompt before this one.
    private bool IsWatching => Clock.FrameCount > shownInFrame;

    private bool IsKeyDown => MyOperationType switch
    {
        OperationType.Research => InputControl.GetResearchInputDown(),
        OperationType.Up => InputControl.UpKeyIsPressed(),
        OperationType.Down => InputControl.DownKeyIsPressed(),
        OperationType.Left => InputControl.LeftKeyIsPressed(),
        OperationType.Right => InputControl.RightKeyIsPressed(),
        _ => false,
    };

    /// <summary>It is about a person.</summary>
    public bool IsSomebodys => Owner is NPCBase;

    /// <summary>It leads down from a box on which she stands.</summary>
    public bool LeadsOffABox => Owner is Box box && box.Top2BottomTip == this;

    /// <summary>None for one that pushes no events.</summary>
    public Prospect? Prospect { get; private set; }

    /// <summary>What shows its edge while this is shown.</summary>
    [NotData]
    public SceneObject? Framed { get; set; }

    /// <summary>All that is seen of its thing. Where that is painted on a wall, it is what stands in its area below the prompt.</summary>
    public Bounds ThingInView
    {
        get
        {
            const float Rim = 0.1f, WidthOfAThing = 1.2f, HeightOfAThing = 2;
            if (Owner is Stairs stairs)
                return stairs.Flight;
            var owner = (Owner as Component)?.Object;
            var drawn = SpritesOf(Framed) is not [] and var framed ? framed : SpritesOf(owner);
            if (drawn is [])
            {
                var area = owner?.Get<Shape>()?.Bounds;
                return Bounds.Around(new(area?.Center.X ?? Object.Position.X, Object.Position.Y - HeightOfAThing / 2), new(area?.Width ?? WidthOfAThing, HeightOfAThing));
            }
            var edged = drawn.FindAll(static sprite => sprite.Material.Shader == Shader.Outline);
            return (edged is [] ? drawn : edged).Select(static sprite => sprite.Bounds).Aggregate(static (all, one) => all.Union(one)).Grown(Rim);

            static List<SpriteRenderer> SpritesOf(SceneObject? thing) =>
                Is.Alive(thing) && thing.ActiveInScene ? thing.AllBelow<SpriteRenderer>(enabledOnly: true).FindAll(static sprite => sprite.Sprite is not null) : [];
        }
    }

    /// <summary>Hands it to the manager, which shows one of each kind; or takes it back.</summary>
    public void Offer(bool isOffered)
    {
        if (isOffered)
            LevelObjectTipManager.Instance.AddTip(this);
        else
            LevelObjectTipManager.Instance.RemoveTip(this);
    }

    /// <summary>Looks where it leads now, and says so if that is another level.</summary>
    public void LookAhead()
    {
        Prospect = Owner?.Events is { } events ? Duskwharf.Prospect.Of(events) : null;
        if (Object.Find("Plate/Where") is not { } where)
            return;
        var name = DataConfigContainer.Tables.GetLevelByID(Prospect?.LevelId ?? 0)?.Name ?? 0;
        where.Active = name != 0;
        where.Need<Text>().Content = name == 0 ? "" : "→ " + LocalizationManager.Instance.GetCurLocal(name);
    }

    public void Show()
    {
        if (Object.Parent is { ActiveInScene: false } parent)
            Log.Error($"{parent.Name}/{Object.Name} ,在父物体隐藏的情况下Tip还在显示状态中");
        CloseTask.Stop();
        (Object.Active, shownInFrame) = (true, Clock.FrameCount);
        OnTipShow?.Invoke(true);
        Animator?.Play(Opens);
    }

    public void Hide()
    {
        shownInFrame = null;
        if (CloseTask.Running)
            return;
        OnTipShow?.Invoke(false);
        if (Object.ActiveInScene)
            CloseTask.Routine = Routines.Run(CloseAni(), this);
    }

    public void SendResult()
    {
        if (Owner is { } owner)
        {
            if (MyOperationType == OperationType.Research)
                LevelObjectTipManager.Instance.OnUsed();
            NewEventListener.Instance.AnswerHer(() => owner.SendOperationType(MyOperationType));
            return;
        }
        Log.Error("OperationTip 未找到 目标物体", this);
        Log.Error("发送消息失败,未找到目标来发送按键信息", this);
    }

    // A finger's tap on the words is also the act key, so both are answered in one place, and once.
    public void OnPointerClick(PointerInfo pointer) => isClicked = MyOperationType == OperationType.Research;

    protected override void OnStartup()
    {
        foreach (var part in Object.AndAllBelow())
            part.Layer = Layers.Index(nameof(OperationTip));
    }

    protected override void OnFrame()
    {
        if (IsWatching && (IsKeyDown || isClicked))
            SendResult();
        isClicked = false;
    }

    protected override void OnDeactivate()
    {
        (shownInFrame, isClicked) = (null, false);
        CloseTask.Stop();

        // Or it would come back together with its place, wherever she is by then.
        Object.Active = false;
    }

    protected override void OnTeardown() => LevelObjectTipManager.Instance.RemoveTip(this);

    private IEnumerator CloseAni()
    {
        yield return AnimatorUtil.WaitForAnimPlayOver(Animator, Closes);
        Object.Active = false;
    }
}
