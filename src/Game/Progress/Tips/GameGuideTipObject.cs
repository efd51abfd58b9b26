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

    private readonly Slot showing = new();
    private SceneObject? LastTipsGO;
    private bool wasActive;

    private static float HerX => RoleManager.Instance?.GetRole()?.GetPosition().X ?? 0;

    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.Activity && !wasActive)
            (wasActive, showing.Routine) = (true, Run(Show()));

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
        var (start, side) = (Clock.Now, TipsHidePoint?.Position.X > HerX ? 1 : -1);
        while ((TipsShowTimeLength <= 0 || Clock.Now - start < TipsShowTimeLength) && !((TipsHidePoint?.Position.X - HerX) * side <= 0))
        {
            // It gives way to whatever covers the level.
            ShowVariant(!InputControl.IsNormalInput() || Device.IsPhone ? null : InputBase.DeviceInUse switch
            {
                InputBase.InputDeviceType.Xbos => XboxtTipsGO,
                InputBase.InputDeviceType.PS4 => PS4TipsGO,
                InputBase.InputDeviceType.NintendoSwitch => NintendoSwitchTipsGO,
                _ => ComputerTipsGO,
            });
            yield return null;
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
