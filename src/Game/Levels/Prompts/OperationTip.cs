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

/// <summary>What a prompt is about.</summary>
public enum TipSubject
{
    Thing,
    Person,

    /// <summary>The top of a box, which may also be pushed.</summary>
    WayUp,

    /// <summary>The edge of a box on which she stands.</summary>
    WayDown,
}

/// <summary>Something that owns prompts.</summary>
public interface IOperationListener
{
    void SendOperationType(OperationType type);

    /// <summary>What the press pushes now. None for whatever acts by itself.</summary>
    IReadOnlyList<int>? Events => null;

    /// <summary>It would do something if she stood there: a click leads her to it from further away.</summary>
    bool CanBeUsed(OperationTip tip) => true;

    /// <summary>It takes her to the right place itself, once it is in reach.</summary>
    bool LeadsHer => false;

    /// <summary>Offers its prompt to the manager, or withdraws it.</summary>
    void ShowOperationTips(bool show);
}

/// <summary>A prompt over a thing. While it is shown it watches its key, and reports that or a click to its owner.</summary>
public sealed class OperationTip : Component, IPointerClick
{
    private const string Opens = "TipsOpen", Closes = "TipsOpenCloses";

    public OperationType MyOperationType = OperationType.None;
    public TipSubject Subject;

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

    private SceneObject? Place => (Owner as Component)?.Object;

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

    /// <inheritdoc cref="IOperationListener.CanBeUsed"/>
    public bool CanBeUsed => !IsOrphan && Owner?.CanBeUsed(this) == true && Object.Parent is { ActiveInScene: true };

    /// <inheritdoc cref="IOperationListener.LeadsHer"/>
    public bool LeadsHer => Owner is { LeadsHer: true };

    /// <summary>None for one that pushes no events.</summary>
    public Prospect? Prospect { get; private set; }

    /// <summary>What shows its edge while this is shown.</summary>
    [NotData]
    public SceneObject? Framed { get; set; }

    /// <summary>For a thing that is painted on a wall: all of it, where that is more than the area before it.</summary>
    [NotData]
    public Bounds? Painted { get; set; }

    /// <summary>It is a picture of its own, and not a part of a wall.</summary>
    public bool IsDrawn => Sprites is not [];

    /// <summary>All that is seen of its thing. Where that is painted on a wall, it is what stands in its area below the prompt.</summary>
    public Bounds ThingInView
    {
        get
        {
            const float Rim = 0.1f, WidthOfAThing = 1.2f, HeightOfAThing = 2;
            if (Painted is { } painted)
                return painted;
            var drawn = Sprites;
            if (drawn is [])
            {
                var area = Place?.Get<Shape>()?.Bounds;
                return Bounds.Around(new(area?.Center.X ?? Object.Position.X, Object.Position.Y - HeightOfAThing / 2), new(area?.Width ?? WidthOfAThing, HeightOfAThing));
            }
            var edged = drawn.FindAll(static sprite => sprite.Material.Shader == Shader.Outline);
            return (edged is [] ? drawn : edged).Select(static sprite => sprite.SeenBounds).Aggregate(static (all, one) => all.Union(one)).Grown(Rim);
        }
    }

    private List<SpriteRenderer> Sprites
    {
        get
        {
            return SpritesOf(Framed) is not [] and var framed ? framed : SpritesOf(Place);

            static List<SpriteRenderer> SpritesOf(SceneObject? thing) =>
                Is.Alive(thing) && thing.ActiveInScene ? thing.AllBelow<SpriteRenderer>(enabledOnly: true).FindAll(static sprite => sprite.Sprite is not null) : [];
        }
    }

    /// <summary>
    /// Of all that are in reach, the lowest is shown. Right before a thing she means that one, or it might never have its turn. Else what leads
    /// on, and whoever stands beside her, go before what she could only look at; and of two alike, the nearer one.
    /// </summary>
    public (int Order, float Distance) RankFrom(float x)
    {
        const float RightThere = 0.1f, AtTheEdge = 0.3f, Beside = 0.5f;
        var distance = Math.Abs(x - Object.Position.X);

        // She has climbed onto a box for what hangs there, and means that all along it but for the edge.
        return (Subject == TipSubject.WayDown ? distance < AtTheEdge ? 0 : 4
            : distance < RightThere ? 1
            : Prospect is { LeadsOn: true } || (Subject == TipSubject.Person && distance < Beside) ? 2
            : 3, distance);
    }

    /// <summary>There may be several prompts for one thing.</summary>
    public bool IsForTheSameAs(OperationTip other) => (Place is not null && Place == other.Place) || (Framed is not null && Framed == other.Framed);

    /// <summary>The x at which she stands for it, on the floor that is nearest to hers.</summary>
    public float PlaceFor(Bounds her) => ReachFor(her) is var area ? Math.Clamp(Object.Position.X, area.Min.X, area.Max.X) : 0;

    /// <summary>Where one has to be for it; of several places, the one whose height is nearest to hers.</summary>
    public Bounds ReachFor(Bounds her)
    {
        var areas = (Place?.AllBelow<Shape>() ?? []).FindAll(static shape => shape.Area).ConvertAll(static shape => shape.Bounds);
        return areas is [] ? ThingInView : areas.MinBy(area => Math.Max(0, Math.Max(area.Min.Y - her.Max.Y, her.Min.Y - area.Max.Y)));
    }

    /// <summary>Where she touches the picture, she has the thing in reach: the area before it is at least as wide, unless that is very wide.</summary>
    public void ReachAllOf(SceneObject? picture)
    {
        const float Touch = 0.05f, Farthest = 1.25f;
        if (!Is.Alive(picture) || picture.AllBelow<SpriteRenderer>(inactiveToo: true).FindAll(static sprite => sprite.Sprite is not null) is not [_, ..] sprites || Place?.Get<BoxShape>() is not { Area: true, Bounds: var area } shape)
            return;
        var (seen, x) = (sprites.Select(static sprite => sprite.SeenBounds).Aggregate(static (all, one) => all.Union(one)), Object.Position.X);
        var left = Math.Min(area.Min.X, Math.Max(seen.Min.X - Touch, x - Farthest));
        var right = Math.Max(area.Max.X, Math.Min(seen.Max.X + Touch, x + Farthest));
        shape.Size = shape.Size with { X = right - left };
        shape.Offset = shape.Offset with { X = shape.Offset.X + (left + right) / 2 - area.Center.X };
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
                LevelObjectTipManager.Instance.OnUsed(this);
            NewEventListener.Instance.AnswerHer(() => owner.SendOperationType(MyOperationType));
            return;
        }
        Log.Error("OperationTip 未找到 目标物体", this);
        Log.Error("发送消息失败,未找到目标来发送按键信息", this);
    }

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
