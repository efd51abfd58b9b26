using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>She holds a box. The state reads the keys itself, and carries the box along at a fixed distance.</summary>
public sealed class PushBoxState : LedState
{
    private Vector3? Diastance;
    private bool CanPull, wantsToLeave;

    public static PushBoxState Instance => Shared<PushBoxState>();

    public Box.BoxTriggerInfo NowBoxInfo { get; set; } = null!;

    private SceneObject BoxGO => NowBoxInfo.BoxGO;

    /// <summary>As if she had pressed the key for it.</summary>
    public void Leave() => wantsToLeave = true;

    // The leave key is an edge, which a frame without a physics step would swallow.
    public override void OnUpdate(Role owner) => wantsToLeave |= Diastance is not null && InputControl.PushBoxExit();

    public override void OnHitEnter(Contact contact) => NoteBehind(contact, isTouching: true);

    public override void OnHitStay(Contact contact) => NoteBehind(contact, isTouching: true);

    public override void OnHitExit(Contact contact) => NoteBehind(contact, isTouching: false);

    public override void OnAreaStay(Contact contact) => Owner.NowInSoundArea |= contact.Layer == Def.Layer.SoundArea;

    public override void OnAreaExit(Contact contact) => Owner.NowInSoundArea &= contact.Layer != Def.Layer.SoundArea;

    protected override void Begin()
    {
        (CanPull, wantsToLeave) = (true, false);
        VituralInputManager.Instance?.OnPushBoxStateIntoOrQuit(true);
    }

    protected override IEnumerator Lead()
    {
        yield return Owner.WalkTo(NowBoxInfo.MoveHandler!.Position.X);
        Owner.FowardByPoint(BoxGO.Position);
        Owner.PlayAnimation(Def.Animation.Player.Push_Ready);
        yield return Def.Time.SECOND_0_1;
        Push(NowBoxInfo.EnterEventID);

        Diastance = BoxGO.Position - Owner.GetPosition();
        while (!wantsToLeave && !NowBoxInfo.IsAtEndPos)
        {
            yield return Wait.PhysicsStep;
            Shove(InputControl.RightKeyIsPressed() ? 1 : InputControl.LeftKeyIsPressed() ? -1 : 0);
            BoxGO.Position = Owner.GetPosition() + Diastance.Value;
        }
        if (!wantsToLeave)
            Push(NowBoxInfo.EndPosEvent);
        LetGo();
        Owner.PlayAnimation(Def.Animation.Player.Back_Push_Ready);
        yield return Def.Time.SECOND_0_7;
    }

    protected override void End()
    {
        LetGo();
        Owner.NowInSoundArea = false;
        Push(NowBoxInfo.ExitEventID);
        if (!IsAbandoned)
            EventDispatcher.TriggerEvent(GameEvent.Player.OutPushBoxState);
        NowBoxInfo = null!;
        VituralInputManager.Instance?.OnPushBoxStateIntoOrQuit(false);
    }

    private void LetGo()
    {
        Diastance = null;
        Owner.StopPushBoxAudio();
    }

    // What is forbidden still plays its animation, but a way that this side does not offer leaves her at rest.
    private void Shove(int way)
    {
        var (side, isPush) = (NowBoxInfo, BoxGO.Position.X > Owner.GetPosition().X == way > 0);
        if (way != 0 && isPush && side.pushAni)
        {
            Owner.Push(side.pushMove && side.CanMove(way), way * Vector3.UnitX);
        }
        else if (way != 0 && !isPush && side.pullAni)
        {
            Owner.Pull(side.pullMove && side.CanMove(way) && CanPull, way * Vector3.UnitX);
        }
        else
        {
            Owner.PlayAnimation(Def.Animation.Player.Ready);
            Owner.StopPushBoxAudio();
        }
    }

    // An upper floor is no more "behind her" than the ground is: only what stands upright counts.
    private void NoteBehind(Contact contact, bool isTouching)
    {
        if (contact.Layer != Def.Layer.Ground && contact.OtherObject != BoxGO && Math.Abs(contact.Normal.X) > Math.Abs(contact.Normal.Y)
            && (contact.Point.X - Owner.GetPosition().X) * Owner.StateMachine.Facing.X < 0)
            CanPull = !isTouching;
    }
}

/// <summary>Beside an avatar's animator, for clips that scrape only in a part of their cycle.</summary>
public sealed class PushBoxAudioAnimEvent : Component
{
    public void StartPushBoxAudio() => RoleManager.Instance?.GetRole()?.StartPushBoxAudio();

    public void StopPushBoxAudio() => RoleManager.Instance?.GetRole()?.StopPushBoxAudio();
}
