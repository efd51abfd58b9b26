namespace Duskwharf.LevelEdit;

public class JumpPoint : ObstacleObject
{
    /// <summary>Pushed with every order, whether she takes it or not.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    public JumpPointInfo StartVelocity = new();

    /// <summary>She jumps as she enters, without a prompt.</summary>
    public bool IsAutoJump;

    public OperationTip? JumpTip;

    /// <summary>From where she stands. Whoever clicks there from afar may only want to go there.</summary>
    public override bool CanBeUsed(OperationTip tip) => CurrentTip is not null;

    public override IEnumerable<Way> WaysFor(Vector2 feet) => [new(JumpTip, Object.Position.XY, Landing)];

    private Vector2 Landing => Object.Position.XY + new Vector2(StartVelocity.JumpForce.X * 2 * StartVelocity.JumpForce.Y / Physics.Gravity, 0);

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

    // A click on what she jumps over is for the jump.
    protected override void OnStartup()
    {
        const float HerHeight = 1.25f;
        base.OnStartup();
        var (from, to) = (Object.Position.XY, Landing + new Vector2(0, HerHeight));
        JumpTip?.Painted = new(Vector2.Min(from, to), Vector2.Max(from, to));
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
