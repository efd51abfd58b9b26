using static Duskwharf.NavigationDirection;

namespace Duskwharf;

/// <summary>Hangs by a chain from a node, moves along the tracks, and can be raised and lowered. The save keeps where it is.</summary>
public sealed class MobilePlatform : Component
{
    /// <summary>From its origin up to the end of the chain.</summary>
    private const float HangerHeight = 0.6325f;

    /// <summary>Unlike that of any other in the level.</summary>
    public string ID = "";

    /// <summary>How far below its node it hangs.</summary>
    public float HighPosDistance, LowPosDistance;

    public bool IsOnHighPosition;
    public required SpriteRenderer Chain;
    public required PlatformAxletree Axletree;

    /// <summary>In the content, at the very first start.</summary>
    public required OrbitNode CurFittedNode;

    private readonly Slot _TranslateTask = new(), _RiseFallTask = new();
    private MobilePlatformStruct _ArchiveData = new();
    private PlatformHiLoButton? _RelatedButton;
    private float _MoveSpeed = 2.5f;

    public enum Status
    {
        Unfocus,
        Focus,
        Selected,
    }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            field = value;
            Axletree.Show(value == Status.Focus);
            _RelatedButton?.CurStatus = value;
        }
    }

    /// <summary>Its floor.</summary>
    public JumpDownArea? PlatformJumpDetectionArea => field ??= Object.GetBelow<JumpDownArea>(inactiveToo: true);

    private Vector2 At => Object.Position.XY;

    public void SetCurFittedNode(OrbitNode node) => _ArchiveData.CurFittedNodeID = (CurFittedNode = node).ID;

    public void MatchNodePosition()
    {
        Object.Position = Object.Position.WithXY(CurFittedNode.Object.Position.XY - new Vector2(0, IsOnHighPosition ? HighPosDistance : LowPosDistance));
        Hang();
    }

    public void Initialize(PlatformHiLoButton indicator, float configMoveSpeed)
    {
        CurFittedNode.CurFittedPlatform = this;
        _RelatedButton = indicator;
        indicator.PlayHiLoSwitchAnim(IsOnHighPosition);
        indicator.CurStatus = CurStatus;
        if (configMoveSpeed > 0)
            _MoveSpeed = configMoveSpeed;
    }

    /// <summary>Its own one on the panel: that chooses it, and then raises and lowers it.</summary>
    public void ClickItsButton() => _RelatedButton?.Click();

    /// <summary>It can be raised or lowered that way on its chain, and no track leads there.</summary>
    public bool HangsFreeTo(Direction way) => way switch
    {
        Direction.Up => !IsOnHighPosition && CurFittedNode.GetNavNodeByDir(Up).NavNode is null,
        Direction.Down => IsOnHighPosition && CurFittedNode.GetNavNodeByDir(Down).NavNode is null,
        _ => false,
    };

    public void SwitchHiLoPosition() => _RiseFallTask.Routine = GameRoutines.RunUntilReset(RiseOrFall(), this);

    public void TranslateToNextNode(OrbitNode.NodeNavInfo way) => _TranslateTask.Routine = GameRoutines.RunUntilReset(Translate(way), this);

    protected override void OnStartup()
    {
        if (RepairPlatformManager.Instance is not { } manager)
            return;
        var platforms = manager.CurLevelArchiveData.PlatformList;
        if (platforms.Find(record => record.ID == ID) is { } known)
        {
            (_ArchiveData, IsOnHighPosition) = (known, known.IsOnHighPosition);
            ClaimNode(manager.LevelObjectModual.GetOrbitNodeByID(known.CurFittedNodeID) ?? CurFittedNode);
            MatchNodePosition();
            return;
        }
        platforms.Add(_ArchiveData = new() { ID = ID, IsOnHighPosition = IsOnHighPosition, CurFittedNodeID = CurFittedNode.ID });
    }

    // The node that the content names for it may by now be another one's.
    private void ClaimNode(OrbitNode node)
    {
        if (CurFittedNode.CurFittedPlatform == this)
            CurFittedNode.CurFittedPlatform = null;
        (CurFittedNode = node).CurFittedPlatform = this;
    }

    private IEnumerator Translate(OrbitNode.NodeNavInfo way)
    {
        var (node, manager) = (way.NavNode!, RepairPlatformManager.Instance!);
        manager.IsCanControl = false;
        foreach (var leg in way.PathDirectionList)
        {
            var target = leg is Left or Right
                ? At with { X = node.Object.Position.X }
                : At with { Y = node.Object.Position.Y - (CurFittedNode.Object.Position.Y - At.Y) };
            while (At != target)
            {
                Object.Position = Object.Position.WithXY(Mathx.MoveTowards(At, target, _MoveSpeed * Clock.Step));
                yield return null;
            }
        }
        SetCurFittedNode(node);
        node.CurFittedPlatform = this;
        manager.IsCanControl = true;
    }

    private IEnumerator RiseOrFall()
    {
        var manager = RepairPlatformManager.Instance!;
        manager.IsCanControl = false;
        _RelatedButton?.PlayHiLoSwitchAnim(!IsOnHighPosition);
        var height = CurFittedNode.Object.Position.Y - (IsOnHighPosition ? LowPosDistance : HighPosDistance);
        height = manager.GetAdjacentPlatform(this, new(At.X, height))?.At.Y ?? height;
        while (At.Y != height)
        {
            Object.Position = Object.Position with { Y = Mathx.MoveTowards(At.Y, height, _MoveSpeed * Clock.Step) };
            Hang();
            yield return null;
        }
        _ArchiveData.IsOnHighPosition = IsOnHighPosition ^= true;
        manager.IsCanControl = true;
    }

    /// <summary>Axle and chain move along with it, and only have to follow its height.</summary>
    private void Hang()
    {
        var node = CurFittedNode.Object.Position.XY;
        Axletree.Object.Position = Axletree.Object.Position.WithXY(node);
        Chain.Object.Position = Chain.Object.Position.WithXY(node);
        Chain.Size = Chain.Size with { Y = node.Y - At.Y - HangerHeight };
    }
}

/// <summary>The wheel from which a platform hangs. It is lit while the platform is chosen.</summary>
public sealed class PlatformAxletree : Component
{
    public Sprite? UnselectSprite, SelectedSprite;

    private SpriteRenderer Picture => field ??= Object.Need<SpriteRenderer>();

    public void Show(bool isSelected) => Picture.Sprite = isSelected ? SelectedSprite : UnselectSprite;
}
