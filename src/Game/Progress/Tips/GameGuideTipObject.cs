namespace Duskwharf;

/// <summary>Explains a control when its event becomes active: once in the life of its level, and not if it was active before.</summary>
public sealed class GameGuideTipObject : EventObserver
{
    /// <summary>One for each device; any may be missing.</summary>
    public SceneObject? ComputerTipsGO, PS4TipsGO, XboxtTipsGO, NintendoSwitchTipsGO;

    /// <summary>In seconds; with 0 there is no limit.</summary>
    public float TipsShowTimeLength;

    /// <summary>It goes when she has reached this x.</summary>
    public SceneObject? TipsHidePoint;

    [RefersTo<EventExDefine>] public int ActiveTipEventID;

    /// <summary>The path of a screen that it teaches to open. It goes when she has been there.</summary>
    public string Lesson = "";

    private readonly Slot showing = new();
    private SceneObject? LastTipsGO, lesson;
    private bool wasActive;

    private bool IsLearnt => Lesson != "" && (lesson ??= Scene.FindAny(Lesson)) is { ActiveInScene: true };

    // Nobody can read it while somebody talks, and it gives way to whatever covers the level.
    private bool IsDue => InputControl.IsNormalInput() && Object.Get<ILesson>() is not { IsDue: false };

    private static float HerX => RoleManager.Instance?.GetRole()?.GetPosition().X ?? 0;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.Activity && !wasActive)
            (wasActive, showing.Routine) = (true, RunNow(Show()));

        // The story knows best when the lesson has been learnt.
        else if (evtState == EventState.InActivity)
            Close();
    }

    public void Close()
    {
        showing.Stop();
        ShowVariant(null);
    }

    protected override void OnCreate() =>
        wasActive = EventModel.IsIn(ActiveTipEventID, EventState.Activity);

    protected override void OnListen() => Observe(ActiveTipEventID);

    private IEnumerator Show()
    {
        var (seconds, side) = (0f, TipsHidePoint?.Position.X > HerX ? 1 : -1);
        while ((TipsShowTimeLength <= 0 || seconds < TipsShowTimeLength) && !((TipsHidePoint?.Position.X - HerX) * side <= 0) && !IsLearnt)
        {
            ShowVariant(!IsDue || KeyName.IsForFinger ? null : InputBase.DeviceInUse switch
            {
                InputBase.InputDeviceType.Xbos => XboxtTipsGO,
                InputBase.InputDeviceType.PS4 => PS4TipsGO,
                InputBase.InputDeviceType.NintendoSwitch => NintendoSwitchTipsGO,
                _ => ComputerTipsGO,
            });
            yield return null;
            seconds += IsDue ? Clock.Step : 0;
        }
        Close();
    }

    private void ShowVariant(SceneObject? variant)
    {
        if (variant != LastTipsGO)
            LastTipsGO?.Active = false;
        (LastTipsGO = variant)?.Active = true;
    }
}
