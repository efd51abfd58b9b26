namespace Duskwharf.LevelEdit;

public static class StandPoints
{
    /// <summary>Walks her to a stand point, turns her, and acts. She has no control until a moment after that.</summary>
    public static void WalkHerTo(this LevelObject trigger, Slot walk, SceneObject? standPoint, bool facesRight, Action action)
    {
        if (walk.Running)
            Log.Error("多次执行让主角移动的操作", trigger);
        else
            InputControl.TakeControl(walk.Routine = GameRoutines.RunUntilReset(PlayerMove(), trigger));

        IEnumerator PlayerMove()
        {
            var role = RoleManager.Instance!.GetRole()!;
            if (standPoint is null)
                Debugger.Log($"请设置Triger{trigger.MyLevelObjectID.ObjectID}让NPC移动到的位置");
            else
                yield return role.WalkTo(standPoint.Position.X);
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleDirection, facesRight ? Vector3.UnitX : -Vector3.UnitX);
            role.PlayAnimation(Def.Animation.Player.Idle);
            NewEventListener.Instance.AnswerHer(action);
            yield return Def.Time.SECOND_0_1;
        }
    }

    extension(Contact contact)
    {
        /// <summary>The other side is the player character's area.</summary>
        public bool IsPlayer => contact.Layer == Def.Layer.PlayerTrigger;
    }
}
