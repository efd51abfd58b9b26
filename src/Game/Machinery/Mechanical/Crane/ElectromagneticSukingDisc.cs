namespace Duskwharf;

/// <summary>
/// The electromagnetic crane: a trolley on a rail of points, and a magnet disc on chains. It carries out the programs that
/// its consoles hand it. Its sensing area hangs below the disc, and needs a kinematic body on this object.
/// </summary>
[NeedsStates("", "Lighten", "SuperSuking", "BlackOut")]
public sealed partial class ElectromagneticSukingDisc : GameComponent, IPlayed
{
    public required DiscDataConfig DataConfig;
    public ElectromagneticObject? WoodinessBox, PintSizedFerruginousBox, ManSizedFerruginousBox;
    public ElectromagneticSystemRobot? Robot;

    /// <summary>The box behind which the secret door is.</summary>
    public ElectromagneticObject? CoverDoorBox;

    public required Animator ViewAnimator;
    public required SuckingDiscOperConsole OrderExecuteConsole;

    /// <summary>The console from which the second stage is played, if that is another one.</summary>
    public SukingDiscLaunchConsole? LaunchConsole;

    /// <summary>Moves up and down, and carries what it has lifted as its child.</summary>
    public required SceneObject DiscObject;

    public List<SpriteRenderer> ChainsList = [];

    /// <summary>Only their x counts. Under each there must be ground, or a box.</summary>
    public List<SceneObject> MovePathPointList = [];

    /// <summary>Where the robot is set down once a program has lifted it for good. With none it stays on the magnet.</summary>
    public SceneObject? SetDownPlace;

    /// <summary>Active while that is shown.</summary>
    public SceneObject? GreatMoment;

    /// <summary>Offers its prompt only in the first stage.</summary>
    public ElectromagneticConsoleTrigger? ElectromagneticConsoleTrigger;

    private readonly Slot _BehaviourInvokeTask = new();
    private readonly Dictionary<SceneObject, ElectromagneticObject> _BoxCaches = [];
    private float _InitialDiscPosY;
    private BehaviourOrder _CurInvokeOrder;
    private ElectromagneticObject? _CurPipettedObject, _SuckUpPositionObject, _DropDownPositionObject;
    private bool _SuckUpPositionGround, _IsWoodinessBoxSmashed;
    private int _CurPointIndex;

    /// <summary>What one step of a program does.</summary>
    public enum BehaviourOrder
    {
        None,
        LeftMove,
        RightMove,
        Electromagnetic,

        /// <summary>Lets the box fall from where it hangs, and ends the program.</summary>
        PowerLosed,

        /// <summary>Launches the magnet if it carries nothing, and ends the program.</summary>
        PowerOverload,

        /// <summary>The last program has ended.</summary>
        StanBy,
    }

    /// <summary>While a program runs, the consoles take no input.</summary>
    [NotData]
    public bool IsOrderExecuting { get; private set; }

    public bool IsAtAMove => IsOrderExecuting;

    /// <summary>The point at which the trolley stands, or to which it is on its way. Past either end it comes to the other.</summary>
    [NotData]
    public int CurPointIndex
    {
        get => _CurPointIndex;
        set => _CurPointIndex = MovePathPointList.Wrap(value);
    }

    public bool _IsSecondStage =>
        EventModel.IsIn(DataConfig.GameStatusEventID, EventState.state2);

    public CameraControl? MainCameraControl => field ??= Camera.Main?.Object.Parent?.Get<CameraControl>();

    /// <summary>The dialogue of the event, or of the first of those that follow it; 0 when none has one.</summary>
    public static int GetDialogIdFromEvent(int eventId)
    {
        var row = EventModel.GetNormalEventEx(eventId);
        return row is null or { ViewDialog: not 0 }
            ? row?.ViewDialog ?? 0
            : row.TriggerEventList.Select(id => EventModel.GetNormalEventEx(id)?.ViewDialog ?? 0).FirstOrDefault(dialog => dialog != 0);
    }

    public static BehaviourOrder ParseOrder(List<DiscOrder>? orderCollection) => orderCollection switch
    {
        [var only and (DiscOrder.LeftMove or DiscOrder.RightMove or DiscOrder.Electromagnetic)] => (BehaviourOrder)only,
        [_, _] when orderCollection.Contains(DiscOrder.Electromagnetic) =>
            orderCollection.Contains(DiscOrder.LeftMove) ? BehaviourOrder.PowerLosed
            : orderCollection.Contains(DiscOrder.RightMove) ? BehaviourOrder.PowerOverload
            : BehaviourOrder.None,
        _ => BehaviourOrder.None,
    };

    /// <summary>For a program that begins now.</summary>
    public CraneForecast Forecast() => new(MovePathPointList.Count, CurPointIndex, Robot!.CurPostionIndex,
        [.. new[] { PintSizedFerruginousBox, ManSizedFerruginousBox }.OfType<ElectromagneticObject>().Where(Is.Alive).Select(static box => box.CurPostionIndex)]);

    public bool InvokeBehaviourByOrder(DiscOrder order) => InvokeBehaviourByOrder([[order]]);

    /// <summary>False while a step runs that must come to its end first.</summary>
    public bool InvokeBehaviourByOrder(List<List<DiscOrder>> orderList)
    {
        if (_BehaviourInvokeTask.Running && _CurInvokeOrder is not (BehaviourOrder.PowerLosed or BehaviourOrder.PowerOverload or BehaviourOrder.StanBy))
            return false;
        if (_BehaviourInvokeTask.Running && _CurInvokeOrder != BehaviourOrder.StanBy)
            _CurInvokeOrder = BehaviourOrder.None;
        IsOrderExecuting = true;
        _BehaviourInvokeTask.Routine = GameRoutines.RunUntilReset(InvokeBehaviour(orderList), this);
        return true;
    }

    protected override void OnListen()
    {
        Listen(GameEvent.LittleGameSystem.OnBoxDropDown, OnBoxDropDown);
        Listen(GameEvent.LittleGameSystem.OnBoxSmashed, OnBoxSmashed);
    }

    protected override void OnStartup()
    {
        _InitialDiscPosY = DiscObject.LocalPosition.Y;
        SwitchBoxByGameStage();
        RestoreTrolley();
        RestoreBoxes();
        RestoreHangingBox();
    }

    // Of several boxes below the disc the highest counts.
    protected override void OnAreaEnter(Contact contact)
    {
        var isCarrying = _CurPipettedObject is not null;
        if (contact.Layer == Def.Layer.Ground)
        {
            _SuckUpPositionGround |= !isCarrying;
        }
        else if (contact.Layer == Def.Layer.Box && BoxOf(contact.OtherObject) is { } box)
        {
            if (isCarrying)
                _DropDownPositionObject = box;
            else if (_SuckUpPositionObject is null || box.Object.Position.Y > _SuckUpPositionObject.Object.Position.Y)
                _SuckUpPositionObject = box;
        }
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.Layer == Def.Layer.Ground)
        {
            _SuckUpPositionGround = false;
        }
        else if (contact.Layer == Def.Layer.Box && _BoxCaches.GetValueOrDefault(contact.OtherObject) is { } box)
        {
            if (_SuckUpPositionObject == box)
                _SuckUpPositionObject = null;
            else if (_DropDownPositionObject == box)
                _DropDownPositionObject = null;
        }
    }

    private ElectromagneticObject? BoxOf(SceneObject thing)
    {
        if (!_BoxCaches.TryGetValue(thing, out var box) && (box = thing.Get<ElectromagneticObject>()) is not null)
            _BoxCaches[thing] = box;
        return box;
    }

    private IEnumerator InvokeBehaviour(List<List<DiscOrder>> program)
    {
        var (startedInSecondStage, isBroken, won) = (_IsSecondStage, false, default(Debt));
        for (var i = 0; i < program.Count && !isBroken; i++)
        {
            _CurInvokeOrder = ParseOrder(program[i]);
            isBroken = _CurInvokeOrder is BehaviourOrder.PowerLosed or BehaviourOrder.PowerOverload;
            if (startedInSecondStage && LiftsForGood(program.Skip(i + 1)))
                won = BeginGreatMoment();
            if (Behaviour(_CurInvokeOrder) is { } steps)
                yield return steps;
        }

        KeepHangingBox();
        if (!startedInSecondStage)
        {
            // Wherever the last box was put down: a program that is right from there finds nothing from elsewhere.
            if (_IsSecondStage && CurPointIndex != SecondStageStart)
            {
                CurPointIndex = SecondStageStart;
                yield return MoveToTargetPoint();
            }
            _CurInvokeOrder = BehaviourOrder.StanBy;
        }
        else if (won is not null)
        {
            yield return EndGreatMoment(won);
        }
        IsOrderExecuting = false;
        SayRemark();
    }

    private IEnumerator? Behaviour(BehaviourOrder order) => order switch
    {
        BehaviourOrder.LeftMove => MoveBy(-1),
        BehaviourOrder.RightMove => MoveBy(1),
        BehaviourOrder.Electromagnetic => LaunchElectromagnetic(),
        BehaviourOrder.PowerLosed => OnPowerLosed(),
        BehaviourOrder.PowerOverload when _CurPipettedObject is null => LaunchElectromagnetic(),
        _ => null,
    };
}
