namespace Duskwharf.LevelEdit;

public sealed partial class Box
{
    /// <summary>What can be done from one side.</summary>
    public sealed class BoxTriggerInfo : OperationInfo
    {
        /// <summary>Where she stands to push.</summary>
        public SceneObject? MoveHandler;

        /// <summary>She tries.</summary>
        public bool pushAni, pullAni;

        /// <summary>And the box gives way.</summary>
        public bool pushMove, pullMove;

        /// <summary>Pushed as she takes hold and lets go; 0 for none.</summary>
        [RefersTo<EventExDefine>] public int EnterEventID, ExitEventID;

        /// <summary>Once the box is at <see cref="EndPos"/>, this side offers no prompt any more.</summary>
        public bool HasEndPos;

        /// <summary>The push ends here, even without <see cref="HasEndPos"/>: keep boxes away from the world's origin.</summary>
        public Vector2 EndPos;

        [RefersTo<EventExDefine>] public int EndPosEvent;

        private const float Arrived = 0.05f;

        public SceneObject BoxGO => Box.Object;

        public bool IsAtEndPos => Vector2.Distance(BoxGO.Position.XY, EndPos) < Arrived;

        [NotData]
        internal Box Box { get; set; } = null!;

        internal bool HasArrived => HasEndPos && IsAtEndPos;

        public bool CanMove(int way) => way > 0 ? Box.CanMoveRight : Box.CanMoveLeft;

        public override State<Role>? HandOver()
        {
            if (MoveHandler is null || !(pushAni || pullAni))
                return null;
            PushBoxState.Instance.NowBoxInfo = this;
            return PushBoxState.Instance;
        }
    }

    public sealed class BoxClampInfo(SceneObject from, SceneObject to, List<SceneObject> shownOnTop) : OperationInfo
    {
        public SceneObject start => from;

        public SceneObject end => to;

        public List<SceneObject> GOList => shownOnTop;

        public override State<Role> HandOver()
        {
            BoxClimbState.Instance.BoxClampInfo = this;
            return BoxClimbState.Instance;
        }
    }
}
