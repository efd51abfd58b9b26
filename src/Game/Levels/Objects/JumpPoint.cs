namespace Duskwharf.LevelEdit;

public class JumpPoint : ObstacleObject
{
    /// <summary>Pushed with every order, whether she takes it or not.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    public JumpPointInfo StartVelocity = new();

    /// <summary>She jumps as she enters, without a prompt.</summary>
    public bool IsAutoJump;

    public OperationTip? JumpTip;

    public override void SendOperationType(OperationType type)
    {
        base.SendOperationType(type);
        if (type == OperationType.Research)
            PushEvent();
    }

    public virtual void PushEvent() => NewEventListener.PushAll(EventIDList);

    protected override OperationTip? ChooseTip() => JumpTip;

    protected override OperationInfo MakeOrder()
    {
        StartVelocity.StartPoint = Object;
        return StartVelocity;
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.IsPlayer && IsAutoJump)
            SendOperationType(OperationType.Research);
        else if (contact.IsPlayer)
            ShowOperationTips(true);
    }

    public sealed class JumpPointInfo : OperationInfo
    {
        /// <summary>The speed with which she leaves the ground. She faces its way.</summary>
        public Vector2 JumpForce = new(5, 6);

        [NotData]
        public SceneObject StartPoint { get; set; } = null!;

        public override State<Role> HandOver()
        {
            Jump.Instance.JumpPointInfo = this;
            return Jump.Instance;
        }
    }
}
