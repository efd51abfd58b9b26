namespace Duskwharf;

/// <summary>A prompt over a thing. While it is shown it watches its key, and reports that or a click to its owner.</summary>
public sealed partial class OperationTip : Component, IPointerDown, IPointerClick
{
    private const string Opens = "TipsOpen", Closes = "TipsOpenCloses";

    public OperationType MyOperationType = OperationType.None;

    /// <summary>With none, the nearest one above it.</summary>
    public IOperationListener? TargetListener;

    public Animator? MyAnimator;
    public Action<bool>? OnTipShow;

    private readonly Slot CloseTask = new();
    private int? shownInFrame;
    private bool isClicked, isPassedBy;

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

    /// <summary>None for one that pushes no events.</summary>
    public Prospect? Prospect { get; private set; }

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

    public void OnPointerDown(PointerInfo pointer) => isPassedBy = LevelPress.PassesBy();

    public void OnPointerClick(PointerInfo pointer) => isClicked = MyOperationType == OperationType.Research && !isPassedBy;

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
