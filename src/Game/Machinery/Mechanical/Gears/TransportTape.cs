/*
 * Moves freight sideways along a conveyor in an endless loop, in the direction that a game event
 * sets. The tape only holds the direction, the speed and the two ends; each piece of freight reads
 * them from its host every late frame and moves itself. The tape makes itself the host of its
 * listed freight on creation, and freight without a host stays still.
 */
namespace Duskwharf;

/// <summary>A conveyor, whose freight comes back at the other end.</summary>
[NeedsStatesIn(nameof(IndicatorAnimator), "Pause", "Right", "Left")]
[NeedsStatesIn(nameof(LightAnimator), "ON")]
public sealed class TransportTape : EventObserver
{
    public required Animator IndicatorAnimator, LightAnimator;
    public required SceneObject TapeLeftSide, TapeRightSide;
    public List<Freight> FreightList = [];

    /// <summary><c>state0</c> stops it, <c>state1</c> moves it to the right, and <c>state2</c> to the left.</summary>
    [RefersTo<EventExDefine>] public int ControlEventID;

    /// <summary>In units a second.</summary>
    public float TranslateSpeed;

    public TranlsateCase CurTranslateCase;

    public enum TranlsateCase
    {
        Stop,
        LeftToRight,
        RightToLeft,
    }

    /// <summary>
    /// The arguments are ignored: the state is read afresh from the event model, so an event and
    /// the startup take the same path.
    /// </summary>
    public override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams) => SetTranlsateCaseByEventStatus();

    /// <summary>
    /// Any other state keeps the direction and the indicator as they are, though the light is still
    /// played.
    /// </summary>
    public void SetTranlsateCaseByEventStatus()
    {
        LightAnimator.Play("ON");
        (CurTranslateCase, var shown) = EventModel.Instance.GetEventState(ControlEventID) switch
        {
            EventState.state0 => (TranlsateCase.Stop, "Pause"),
            EventState.state1 => (TranlsateCase.LeftToRight, "Right"),
            EventState.state2 => (TranlsateCase.RightToLeft, "Left"),
            _ => (CurTranslateCase, ""),
        };
        if (shown != "")
            IndicatorAnimator.Play(shown);
    }

    protected override void OnCreate() => FreightList.ForEach(freight => freight.HostTape = this);

    protected override void OnListen() => Observe(ControlEventID);

    protected override void OnStartup()
    {
        // With event 0 the tape keeps the direction set in the content, and neither animator is
        // played.
        if (ControlEventID != 0)
            SetTranlsateCaseByEventStatus();
    }
}

/// <summary>Something on a conveyor.</summary>
public sealed class Freight : Component
{
    [NotData]
    public TransportTape? HostTape { get; set; }

    protected override void OnLateFrame()
    {
        if (HostTape is not { CurTranslateCase: not TransportTape.TranlsateCase.Stop and var way } tape)
            return;
        var (from, to) = way == TransportTape.TranlsateCase.LeftToRight ? (tape.TapeLeftSide, tape.TapeRightSide) : (tape.TapeRightSide, tape.TapeLeftSide);
        var x = Mathx.MoveTowards(Object.Position.X, to.Position.X, tape.TranslateSpeed * Clock.Step);
        // The exact comparison works because MoveTowards stops on the target instead of passing
        // it. With ends at 0 and 10, speed 2 and a step of 0.5, freight at 9.5 reaches 10 and is
        // put at 0 in the same frame.
        Object.Position = Object.Position with { X = x == to.Position.X ? from.Position.X : x };
    }
}
