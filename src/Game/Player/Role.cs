using Duskwharf.LevelEdit;
using static Duskwharf.GameEvent.Player;

namespace Duskwharf;

/// <summary>
/// The player character. She is no component, because she must hear the bus while her object is hidden. How she turns
/// and moves has a file of its own.
/// </summary>
[Needs("Collider/Head", "Collider/Cat", "Trigger/Trigger_Body", "Trigger/Trigger_Cat", "RayPoint", "Audio/Step", "Audio/PushBox",
    In = $"templates/{RoleManager.TemplatePath}.xml")]
[Needs("Magic", "Effect/Spray", "Tip/HeadPoint", "Tip/CatHeadPoint", "Tip/QTE", In = $"templates/{RoleManager.TemplatePath}.xml")]
[Needs("Avatar/DirtyWithoutHat", "Avatar/CleanWithHat", "Avatar/CleanWithoutHat", "Avatar/Severe", "Avatar/Cat", "Avatar/Wound", "Avatar/QTE", "Avatar/Special", "Avatar/Young",
    In = $"templates/{RoleManager.TemplatePath}.xml")]
public sealed partial class Role
{
    public static readonly Vector3 CenterToPivot = new(0, 0.625f, 0);

    /// <summary>The child of "Avatar" that shows each outfit.</summary>
    internal static readonly Dictionary<RoleClothes, string> AvatarNames = new()
    {
        [RoleClothes.DirtyWithoutHat] = "DirtyWithoutHat",
        [RoleClothes.CleanWithHat] = "CleanWithHat",
        [RoleClothes.CleansWithoutHat] = "CleanWithoutHat",
        [RoleClothes.Severe] = "Severe",
        [RoleClothes.Cat] = "Cat",
        [RoleClothes.MinorWound] = "Wound",
        [RoleClothes.SevereWound] = "Wound",
        [RoleClothes.QTE] = "QTE",
        [RoleClothes.Research] = "Special",
        [RoleClothes.Young] = "Young",
    };

    private readonly Dictionary<SceneObject, int> AllRoleObjectDefaultLayer;
    private readonly SceneObject avatars, _RayPoint, _Tip, SprayEffect;
    private readonly AudioSource _StepAudio, _PushBoxAudio;
    private Avatar avatar;
    private Animator _AnimPlayer;
    private Action? unregister;
    private bool standsOnBox;

    public Role(SceneObject root)
    {
        (Root, BodyInst) = (root, root.Need<Body>());
        (avatars, _RayPoint, _Tip, SprayEffect) = (root.Need("Avatar"), root.Need("RayPoint"), root.Need("Tip"), root.Need("Effect/Spray"));
        (_StepAudio, _PushBoxAudio) = (root.Need<AudioSource>("Audio/Step"), root.Need<AudioSource>("Audio/PushBox"));
        avatar = ShowAvatar(RoleClothes.DirtyWithoutHat)!;
        _AnimPlayer = avatar.Object.Need<Animator>();
        _Tip.Need("QTE").Active = false;
        AllRoleObjectDefaultLayer = root.AndAllBelow().ToDictionary(part => part, part => part.Layer);
        StateMachine = root.Add<RoleStateMachine>();
        StateMachine.SetOwner(this);
    }

    public enum CornerType
    {
        EnterLadder,
        OutLadder,
        Escalator,
    }

    public SceneObject Root { get; }
    public Body BodyInst { get; }
    public RoleStateMachine StateMachine { get; }
    public RoleClothes NowRoleClothes { get; private set; }

    /// <summary>What she goes back to after a QTE or an examination.</summary>
    public RoleClothes LastClothes { get; private set; }

    private Robot? _Robot
    {
        get => Is.Alive(field) ? field : null;
        set;
    }

    private Shape HerReach => field ??= Root.Need<Shape>("Trigger/Trigger_Body");

    private Shape CatsReach => field ??= Root.Need<Shape>("Trigger/Trigger_Cat");

    private bool IsCat => NowRoleClothes == RoleClothes.Cat;

    /// <summary>Of her feet.</summary>
    public Vector3 GetPosition() => Root.Position;

    public Vector2 GetCenterPosition() => (GetPosition() + CenterToPivot).XY;

    public Vector2 GetHeadPosition() => _Tip.Need(IsCat ? "CatHeadPoint" : "HeadPoint").Position.XY;

    /// <summary>What lies in it is in her reach.</summary>
    public Bounds Reach => (IsCat ? CatsReach : HerReach).Bounds;

    public Vector2 GetRayPosition() => _RayPoint.Position.XY;

    public Animator GetAnimPlayer() => _AnimPlayer;

    public void PlayAnimation(int stateHash, float speed = 1)
    {
        _AnimPlayer.Speed = speed;
        _AnimPlayer.Play(stateHash);
    }

    public void PlayResearchAnimation(bool begin) => PlayAnimation(begin ? Def.Animation.Player.Check_Stand : Def.Animation.Player.Idle);

    public void ChangeClothes(RoleClothes clothes)
    {
        if (clothes == NowRoleClothes)
            return;
        NowRoleClothes = clothes;
        Root.Need("Collider/Cat").Active = IsCat;
        Root.Need("Collider/Head").Active = !IsCat;
        if (Root.Need("Trigger/Trigger_Cat").Active != IsCat)
            Routines.Run(ChangeArea(), Root);
        var isPassing = clothes is RoleClothes.QTE or RoleClothes.Research;
        if (ShowAvatar(clothes) is { } shown)
        {
            if (isPassing)
                shown.DressLike(avatar);
            else
                PlayerSys.Instance.ModifyClothes((int)clothes);
            (avatar, _AnimPlayer) = (shown, shown.Object.Need<Animator>());
        }
        if (isPassing)
            StateMachine.ChangeState(clothes == RoleClothes.QTE ? QTEState.Instance : ResearchState.Instance);
        else if (StateMachine.CurrentState is QTEState or ResearchState || (clothes != RoleClothes.Young && StateMachine.CurrentState is not LedState))
            StateMachine.ChangeIdleMoveMode(StateMachine.NowParallelState);
    }

    public void QTE(int qteId)
    {
        QTEState.Instance.QTEId = qteId;
        WearForAMoment(RoleClothes.QTE);
    }

    public void RoleResearch(int researchId)
    {
        ResearchState.Instance.ResearchId = researchId;
        if (NowRoleClothes == RoleClothes.Research)
            ResearchState.Instance.RefreshResearch();
        WearForAMoment(RoleClothes.Research);
    }

    /// <summary>From now on it follows her, and mends what she is to wait for. It stays behind in its level.</summary>
    public void TakeAlong(Robot robot) => (_Robot = robot).SetFollowPosition(Root.Need("Magic"));

    /// <summary>Showing her also puts on the saved outfit. Hidden this way, she does not hear the bus.</summary>
    public void SetActive(bool active)
    {
        if (!active)
            UnRegEvent();
        else if (!Root.Active)
            RegEvent();
        Root.Active = active;
        if (!active)
            return;
        ChangeClothes((RoleClothes)PlayerSys.Instance.GetClothes());
        _Robot?.SetOriginPosition(Root.Need("Magic").Position.XY);
    }

    public void RoleHide(int value) => Root.Active = value < 0;

    /// <summary>Above 0 she is unseen, untouched and weightless; below 0 she is back.</summary>
    public void RoleFakeHide(int value)
    {
        if (value == 0)
            return;
        foreach (var (part, layer) in AllRoleObjectDefaultLayer)
            part.Layer = value > 0 ? Def.Layer.IgnorePlayerRender : layer;
        BodyInst.Velocity = Vector2.Zero;
        Weigh();
    }

    /// <summary>Onto a box, or off it. To her it is not solid.</summary>
    /// <param name="walls">What keeps her on it.</param>
    public void ClimbBox(List<SceneObject> walls, bool goesUp)
    {
        walls.ForEach(wall => wall.Active = goesUp);
        if (goesUp)
            Jump.Instance.ClimbShowTip = walls;
        standsOnBox = goesUp;
        BodyInst.Velocity = Vector2.Zero;
        Weigh();
    }

    /// <summary>She jumps, or has been put elsewhere.</summary>
    public void LeaveBox()
    {
        Jump.Instance.LowerWalls();
        standsOnBox = false;
        Weigh();
    }

    /// <summary>
    /// Lets go of a level that is about to be destroyed. Else she would go with the platform that she rides, or would keep the
    /// level in memory.
    /// </summary>
    public void LeaveLevel(SceneObject level)
    {
        if (Root.IsBelow(level))
            Root.SetParent(null);
        _Robot = null;
        LeaveBox();
    }

    public void MuteListener(bool mute) => Root.Need<AudioListener>("Audio").Enabled = !mute;

    public void LoseControl(bool lose) => InputControl.PlayerLoseCtrl(lose);

    public void SetSprayActive(bool active) => SprayEffect.Active = active;

    /// <summary>Makes her bodiless for a climb, or undoes that. Off the floor, she throws no shadow on it.</summary>
    public void ReverseBodyShape()
    {
        var stands = Root.Need("Collider").Active ^= true;
        avatars.Children.ToList().ForEach(figure => figure.Get<SpriteRenderer>()?.Enabled = stands);
        Weigh();
    }

    /// <summary>Shows her further back in the picture.</summary>
    /// <param name="part">From 0, where she is, to 1, just behind a door.</param>
    public void StepBack(float part)
    {
        const float Smaller = 0.12f, Higher = 0.06f;
        (avatars.LocalScale, avatars.LocalPosition) = (Vector2.One * (1 - Smaller * part), new(0, Higher * part, 0));
    }

    /// <summary>Each handler is there once afterwards.</summary>
    public void RegEvent()
    {
        UnRegEvent();
        On<bool>(GameEvent.Player.LoseControl, LoseControl);
        On<bool>(GameEvent.Player.PlayResearchAnimation, PlayResearchAnimation);
        On<Vector2>(RobotRepair, point =>
        {
            LoseControl(true);
            _Robot?.Repair(point);
        });
        On(FinishRepair, () =>
        {
            _Robot?.FinishRepair();
            LoseControl(false);
        });
        On<Vector3>(CommunicateWithNPC, FowardByPoint);
        On<bool>(TransformFromDoor, Face);
        On<RoleClothes>(GameEvent.Player.ChangeClothes, ChangeClothes);
        On<int>(GameEvent.Player.QTE, QTE);
        On<bool>(GameEvent.Player.MuteListener, MuteListener);
        On(QTETimeChanged, () => { _Tip.Need("QTE").Active &= Global.Init is not { _QTEShowTime: < 0 }; });
        On<int>(GameEvent.Player.RoleHide, RoleHide);
        On<int>(GameEvent.Player.RoleFakeHide, RoleFakeHide);
        On(RoleReset, () => Face(right: true));
        On<int>(GameEvent.Player.RoleResearch, RoleResearch);
        On(RoleMove, MoveToPoint);
        On<Vector3>(RoleDirection, FowardByDir);
        On<MoveDirMode>(GameEvent.Player.MoveDirMode, mode => moveDirModeInst = mode);
        On<MoveSpeedMode>(GameEvent.Player.MoveSpeedMode, mode => MoveSpeedModeInst = mode);
        On<RoleStateMachine.ParallelState>(ChangeIdleMoveMode, StateMachine.ChangeIdleMoveMode);
        On<OperationInfo?>(RespondOrder, order => (StateMachine.CurrentState as OnFootState)?.RespondOrder(order));
    }

    public void UnRegEvent()
    {
        unregister?.Invoke();
        unregister = null;
    }

    private void On(string name, Delegate handler) => unregister += EventDispatcher.Lend(name, handler);

    private void On<T>(string name, Action<T> handler) => On(name, (Delegate)handler);

    // Where nothing would carry her, nothing pulls her down either.
    private void Weigh() =>
        BodyInst.GravityScale = standsOnBox || !Root.Need("Collider").Active || Root.Layer == Def.Layer.IgnorePlayerRender ? 0 : 1;

    // What she stands in hears of her leaving before it hears of her coming, or it would end up believing her gone.
    private IEnumerator ChangeArea()
    {
        var (cat, body) = (Root.Need("Trigger/Trigger_Cat"), Root.Need("Trigger/Trigger_Body"));
        cat.Active = body.Active = false;
        yield return Wait.PhysicsStep;
        yield return Wait.PhysicsStep;
        (cat.Active, body.Active) = (IsCat, !IsCat);
    }

    private void WearForAMoment(RoleClothes clothes)
    {
        if (NowRoleClothes is not (RoleClothes.QTE or RoleClothes.Research))
            LastClothes = NowRoleClothes;
        ChangeClothes(clothes);
    }

    private Avatar? ShowAvatar(RoleClothes clothes)
    {
        var shown = AvatarNames.TryGetValue(clothes, out var name) ? avatars.Need<Avatar>(name) : null;
        foreach (var each in avatars.Children)
            each.Active = each == shown?.Object;
        return shown;
    }
}
