namespace Duskwharf;

/// <summary>A trip of the camera to a point and back to the player, who has no control meanwhile.</summary>
public readonly record struct CameraMoveInfo
{
    public Vector2 Position { get; init; }

    /// <summary>The <see cref="CameraMoveTarget"/> that stands there; 0 for a place without a number.</summary>
    public int TargetID { get; init; }

    /// <summary>Pushed at the point; 0 for none.</summary>
    public int ArrivedEvent { get; init; }

    /// <summary>With 0 it stays until it is called back.</summary>
    public float StayTime { get; init; }

    /// <summary>Pushed when it is back; 0 for none.</summary>
    public int EndEvent { get; init; }

    /// <summary>Without film bars.</summary>
    public bool IsPureMove { get; init; }

    public float? GoMoveCoefficient { get; init; }
    public float? BackMoveCoefficient { get; init; }

    /// <summary>The legs take their times, in place of the coefficients. With a <see cref="GoTime"/> of 0 both are jumps.</summary>
    public bool IsNewMove { get; init; }

    public float GoTime { get; init; }
    public float? BackTime { get; init; }
}

public sealed partial class CameraControl
{
    private readonly Timer CameraMoveTimer = new();
    private CameraMoveInfo? _CameraMoveInfo;
    private CameraMoveStatge _CameraMoveStatge;
    private Vector2 _CameraPositionTarget, _CameraMoveOriginPosition;
    private double _CameraMoveStartTime;
    private ControlRequest? control;
    private Debt? trip;
    private bool _MoveBack, showsBars;

    private enum CameraMoveStatge
    {
        None,
        MoveToTarget,
        Stay,
        TargetToMove,
    }

    public static float EaseInOutCubic(float start, float end, float value) =>
        start + (end - start) / 2 * (value < 0.5f ? MathF.Pow(2 * value, 3) : MathF.Pow(2 * value - 2, 3) + 2);

    /// <summary>During a move, it replaces that move's values and keeps its stage.</summary>
    public void CameraMove(CameraMoveInfo move)
    {
        _CameraMoveInfo = move;
        (Story.TargetID, Story.HasArrived) = (move.TargetID, _CameraMoveStatge == CameraMoveStatge.Stay);

        // An earlier call back is none for a new move. One that comes before its first frame counts, or it would stay for good.
        _MoveBack &= _CameraMoveStatge != CameraMoveStatge.None;
        BeginLeg();
        if (trip is not { Exists: true })
            trip = EventTreeManager.Instance.Owe([], NoteRest);
    }

    private void BreakOffMove()
    {
        trip?.Drop();
        if (_CameraMoveStatge != CameraMoveStatge.None)
            EndMove();
    }

    // A move to a target is made again.
    private void NoteRest(StoryToCome story)
    {
        if (_CameraMoveInfo is not { } move || Story.TargetID != 0)
            return;
        if (_CameraMoveStatge <= CameraMoveStatge.MoveToTarget)
            story.EventList.Add(move.ArrivedEvent);
        story.EventList.Add(move.EndEvent);
    }

    private void BeginLeg() => (_CameraMoveStartTime, _CameraMoveOriginPosition) = (Clock.Now, Place);

    private void PlayMove(CameraMoveInfo move)
    {
        switch (_CameraMoveStatge)
        {
            case CameraMoveStatge.None:
                BeginMove(move);
                break;
            case CameraMoveStatge.MoveToTarget when Story.HasArrived ? GoTo(_CameraPositionTarget, _CameraPositionTarget) : Travel(move, move.GoTime, move.GoMoveCoefficient):
                _CameraMoveStatge = CameraMoveStatge.Stay;
                CameraMoveTimer.Disable();
                if (move.StayTime > 0)
                    CameraMoveTimer.Startup(move.StayTime);
                EventDispatcher.TriggerEvent(GameEvent.Camera.LookAtArrived);
                if (!Story.HasArrived)
                    NewEventListener.PushIfAny(move.ArrivedEvent);
                Story.HasArrived = true;
                break;
            case CameraMoveStatge.Stay when CameraMoveTimer.TimeOver() || _MoveBack:
                (_MoveBack, _CameraMoveStatge, Story.TargetID) = (false, CameraMoveStatge.TargetToMove, 0);
                BeginLeg();
                break;
            case CameraMoveStatge.TargetToMove:
                _CameraPositionTarget = Role is { } role ? LimitPosition(role.GetPosition() + NowYGain * Vector3.UnitY).XY : Place;
                if (!Travel(move, move.BackTime ?? move.GoTime, move.BackMoveCoefficient ?? move.GoMoveCoefficient))
                    break;
                EndMove();
                NewEventListener.PushIfAny(move.EndEvent);
                break;
        }
    }

    private void BeginMove(CameraMoveInfo move)
    {
        control = InputControl.TakeControl(this);
        (_CameraPositionTarget, _CameraMoveStatge, showsBars) = (move.Position, CameraMoveStatge.MoveToTarget, !move.IsPureMove);
        if (showsBars)
            ScreenMaskManager.Instance?.ShowFilmMask();
    }

    private bool Travel(CameraMoveInfo move, float seconds, float? coefficient) => GoTo(
        !move.IsNewMove ? Mathx.Lerp(Place, _CameraPositionTarget, Clock.Share(coefficient ?? CamerMove_COEFFICIENT))
        : move.GoTime == 0 || seconds <= 0 ? _CameraPositionTarget
        : Mathx.Lerp(_CameraMoveOriginPosition, _CameraPositionTarget, EaseInOutCubic(0, 1, Mathx.Clamp01((float)(Clock.Now - _CameraMoveStartTime) / seconds))),
        _CameraPositionTarget);

    private void EndMove()
    {
        (_CameraMoveStatge, _CameraMoveInfo) = (CameraMoveStatge.None, null);
        control?.Release();
        trip?.Drop();

        // Trying again after a failure may have taken the bars away already.
        if (showsBars && ScreenMaskManager.Instance is { ShowFilmCount: > 0 } masks)
            masks.HideFilmMask();
    }
}
