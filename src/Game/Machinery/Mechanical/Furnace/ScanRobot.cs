/*
 * Walks a robot along its path until something goes off close to it. Its ScanLine calls
 * ChangeState, with Confirm to hold it and Patrol to let it walk on. Two game events that carry a
 * position end in Break, which checks the distance, has Die stop the robot, then keeps the place
 * and pushes an event. At startup BrokenEventID decides between a wreck and a patrol.
 */
using Duskwharf.LevelEdit.Move;

namespace Duskwharf.LevelEdit;

public enum ScanRobotMoveType
{
    Idel,
    Patrol,
    Confirm,
}

/// <summary>Patrols, and stops when its beam has found her. An explosion nearby breaks it, and so may the cold.</summary>
public sealed class ScanRobot : LevelObject
{
    /// <summary>Pushed when it breaks.</summary>
    [RefersTo<EventExDefine>] public int PushEventID;

    /// <summary>States of its animator. Without the second it cannot freeze.</summary>
    public string BreakAnim = "", BreakAnim_Frozen = "";

    public float ExplosionDistance, FrozenDistance;
    public ScanLine? MyScanLine;

    /// <summary>It has been broken before: it is found like that.</summary>
    [RefersTo<EventExDefine>] public int BrokenEventID;

    private bool _IsDead;

    public ScanRobotMoveType MoveState { get; private set; }

    private PathAnimator _MyPathAnimator => field ??= Object.Need<PathAnimator>();

    public void ChangeState(ScanRobotMoveType state)
    {
        MoveState = state;
        if (state == ScanRobotMoveType.Confirm)
            _MyPathAnimator.Pause();
        else if (state == ScanRobotMoveType.Patrol)
            _MyPathAnimator.UnPause();
    }

    public void BeBreak(Vector3 explosionPos) => Break(explosionPos, ExplosionDistance, BreakAnim);

    public void BeBreak_Frozen(Vector3 explosionPos) => Break(explosionPos, FrozenDistance, BreakAnim_Frozen);

    protected override void LoadDataFromEvent() { }

    protected override void OnListen()
    {
        Listen<Vector3>(GameEvent.LittleGameSystem.OnOilTankExplosion, BeBreak);
        if (BreakAnim_Frozen != "")
            Listen<Vector3>(GameEvent.LittleGameSystem.OnRobotFrozen, BeBreak_Frozen);
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        if (EventModel.IsIn(BrokenEventID, EventState.Activity))
        {
            // Break keeps X and Y alone, so Z stays as the level has it. With nothing kept, the
            // wreck lies where the level puts it.
            if (BoxManager.Instance.GetBoxInfo(MyLevelObjectID) is { } wreck)
                ReferenceObject!.Position = ReferenceObject.Position.WithXY(new(wreck.X, wreck.Y));
            // Die and not Break, so a wreck that is found again neither pushes PushEventID nor
            // saves its place anew.
            Die(BreakAnim);
            return;
        }
        _MyPathAnimator.StartMoveByPathIndex(0);
        ChangeState(ScanRobotMoveType.Patrol);
    }

    private void Break(Vector3 from, float reach, string animation)
    {
        // The reach itself still counts: with 5, a blast 5 away breaks it and one 5.1 away does
        // not.
        if (_IsDead || Vector3.Distance(Object.Position, from) > reach)
            return;
        Die(animation);
        BoxManager.Instance.SaveBoxInfo(MyLevelObjectID, ReferenceObject!.Position.XY);
        NewEventListener.PushIfAny(PushEventID);
    }

    private void Die(string animation)
    {
        _IsDead = true;
        _MyPathAnimator.StopMove();
        // ChangeState does not ask _IsDead, so a beam left running would go on sending Confirm and
        // Patrol to the wreck.
        MyScanLine?.Object.Active = false;
        PlayState(animation);
    }
}
