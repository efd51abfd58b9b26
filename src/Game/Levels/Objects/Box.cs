namespace Duskwharf.LevelEdit;

/// <summary>
/// To be pushed, pulled and climbed. Its own object has a body and its solid shape; the area in which it offers its
/// prompts, and its sprite, lie below.
/// </summary>
public sealed partial class Box : ObstacleObject
{
    private const float KneeHeight = 0.2f, RoomToStand = 0.2f, RayGap = 0.1f;

    /// <summary>For pushing from its left side, and from its right.</summary>
    public BoxTriggerInfo LeftBoxInfo = new(), RightBoxInfo = new();

    /// <summary>Where she stands on it, and in front of it.</summary>
    public SceneObject? TopPoint, BottomPoint;

    /// <summary>Active while she stands on it: the walls that keep her there.</summary>
    public List<SceneObject> OnBoxShowList = [];

    public OperationTip? Left2RightTip, Right2LeftTip, Top2BottomTip, Bottom2TopTip;

    private readonly List<Shape> LeftShapeList = [], RightShapeList = [], UpShapeList = [];

    /// <summary>With anything on top it moves neither way.</summary>
    public bool CanMoveLeft => IsClear(LeftShapeList) & IsClear(UpShapeList);

    /// <inheritdoc cref="CanMoveLeft"/>
    public bool CanMoveRight => IsClear(RightShapeList) & IsClear(UpShapeList);

    private BoxShape MyShape => field ??= Object.Need<BoxShape>();

    /// <summary>Each side for as long as it can be pushed from there.</summary>
    public override bool CanBeUsed(OperationTip tip) =>
        tip == Left2RightTip ? !LeftBoxInfo.HasArrived && HasRoom(LeftBoxInfo, -1)
        : tip != Right2LeftTip || (!RightBoxInfo.HasArrived && HasRoom(RightBoxInfo, 1));

    /// <summary>Whether that is in her reach from its top, but not from the floor on which it stands.</summary>
    public bool IsStepTo(Bounds thing, Role her) => TopPoint is { } top && BottomPoint is { } bottom && IsReached(thing, her, top.Position.XY) && !IsReached(thing, her, bottom.Position.XY);

    /// <summary>Whether that is too high for her, and would not be if the box stood below it.</summary>
    public bool WouldHelpTo(Bounds thing, Role her) => TopPoint is { } top && BottomPoint is { } bottom && new Vector2(thing.Center.X, her.GetPosition().Y) is var below
        && !IsReached(thing, her, below) && IsReached(thing, her, below + new Vector2(0, top.Position.Y - bottom.Position.Y));

    /// <summary>She stands on it.</summary>
    public bool IsUnder(Role her) => TopPoint is { } top && MyShape.Bounds.Width / 2 is var half && Math.Abs(her.GetPosition().X - top.Position.X) < half && Math.Abs(her.GetPosition().Y - top.Position.Y) < Def.FloatZero;

    private static bool IsReached(Bounds thing, Role her, Vector2 from) =>
        her.Reach is var reach && from - her.GetPosition().XY is var way && new Bounds(reach.Min + way, reach.Max + way).Overlaps(thing);

    protected override void OnListen() =>
        Listen(GameEvent.Player.OutPushBoxState, () => BoxManager.Instance.SaveBoxInfo(MyLevelObjectID, Object.Position.XY));

    protected override void OnStartup()
    {
        base.OnStartup();
        LeftBoxInfo.Box = RightBoxInfo.Box = this;
        if (BoxManager.Instance.GetBoxInfo(MyLevelObjectID) is { } recorded and not { X: 0, Y: 0 })
            Object.Position = Object.Position.WithXY(new(recorded.X, recorded.Y));
    }

    // At every step, so that the prompt follows her around the box.
    protected override void OnAreaStay(Contact contact)
    {
        if (!contact.IsPlayer)
            return;
        ShowOperationTips(true);

        // Its walls would stop her on top, however far away the place is that the mouse leads her to.
        if (CurrentTip is not null && CurrentTip == Top2BottomTip && LevelPress.LeadsTo is { } x && Math.Abs(x - contact.Mine.Bounds.Center.X) > contact.Mine.Bounds.Width / 2)
            SendOperationType(OperationType.Research);
    }

    protected override void OnHitEnter(Contact contact)
    {
        SideOf(contact)?.Add(contact.Other);
        ShowAirWalls();
    }

    protected override void OnHitExit(Contact contact) => ShowAirWalls();

    protected override OperationTip? ChooseTip()
    {
        if (MyRenderer?.Bounds is not { } box || RoleManager.Instance?.GetRole()?.GetPosition().XY is not { } feet)
            return null;
        return box.Contains(feet + new Vector2(0, KneeHeight)) ? Bottom2TopTip
            : feet.Y >= box.Max.Y - Def.FloatZero ? Top2BottomTip
            : feet.X >= box.Max.X && HasRoom(RightBoxInfo, 1) ? RightBoxInfo.HasArrived ? Bottom2TopTip : Right2LeftTip
            : feet.X <= box.Min.X && HasRoom(LeftBoxInfo, -1) ? LeftBoxInfo.HasArrived ? Bottom2TopTip : Left2RightTip
            : CurrentTip;
    }

    protected override OperationInfo? MakeOrder() =>
        CurrentTip is null ? null
        : CurrentTip == Left2RightTip ? LeftBoxInfo
        : CurrentTip == Right2LeftTip ? RightBoxInfo
        : TopPoint is null || BottomPoint is null ? null
        : CurrentTip == Bottom2TopTip ? new BoxClampInfo(BottomPoint, TopPoint, OnBoxShowList)
        : new BoxClampInfo(TopPoint, BottomPoint, OnBoxShowList);

    private bool HasRoom(BoxTriggerInfo side, int way)
    {
        var from = MyShape.Bounds.Center + new Vector2(way * (MyShape.Bounds.Width / 2 + RayGap), 0);
        return side.MoveHandler is not { } stand || Physics.Ray(
            from, new(way, 0), (stand.Position.X - from.X) * way + RoomToStand, Def.Mask.Box | Def.Mask.Ground | Def.Mask.Obstacle) is null;
    }

    private List<Shape>? SideOf(Contact contact)
    {
        if (contact.Layer != Def.Layer.Obstacle && contact.Layer != Def.Layer.Box && contact.Layer != Def.Layer.ObstacleWall)
            return null;

        // A little more than 2, since solids that touch have sunk into each other.
        var (away, sizes) = (2.1f * (contact.Other.Bounds.Center - MyShape.Bounds.Center), contact.Other.Bounds.Size + MyShape.Bounds.Size);
        return away.Y >= sizes.Y ? UpShapeList : away.X >= sizes.X ? RightShapeList : away.X <= -sizes.X ? LeftShapeList : null;
    }

    private bool IsClear(List<Shape> touching)
    {
        for (var i = touching.Count - 1; i >= 0; i--)
        {
            if (touching[i] is not { Exists: true, Object.ActiveInScene: true } || !touching[i].Touches(MyShape))
                touching.RemoveAt(i);
        }
        return touching is [];
    }

    // Where something else stands against it, she must be able to walk over onto that.
    private void ShowAirWalls()
    {
        Object.Find("LeftAirWall")?.Active = CanMoveLeft;
        Object.Find("RightAirWall")?.Active = CanMoveRight;
    }
}
