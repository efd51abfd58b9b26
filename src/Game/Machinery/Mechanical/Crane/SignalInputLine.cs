namespace Duskwharf;

/// <summary>The end of the patch panel's lines that hands an order on as a signal.</summary>
[NeedsStates("LeftLamp", "Open", "Close", "Open_Def", "Close_Def")]
public sealed class SignalInputLine : PanelPart
{
    public PanelSprites Transition = new();
    public required Animator LeftSideAnimator, RightSideAnimator;

    public enum Status
    {
        Normal,
        Focus,
        Pressed,
    }

    [NotData]
    public Status LineStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Show(Transition, isChosen: value != Status.Normal, isPressed: value == Status.Pressed);
        }
    }

    [NotData]
    public SignalOutputLine? CurConnectedLine
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateLight(isInit: false);
        }
    }

    public DiscOrder OutputOrder => CurConnectedLine?.OutputOrder ?? DiscOrder.None;

    /// <param name="isInit">Without the flicker of a lamp that has just been switched.</param>
    public void UpdateLight(bool isInit)
    {
        var state = CurConnectedLine is null ? "Close" : "Open";
        LeftSideAnimator.Play(isInit ? state + "_Def" : state);
        RightSideAnimator.Play(state + "_Def");
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        UpdateLight(isInit: true);
    }
}
