using static Duskwharf.GarbageType;

namespace Duskwharf;

/// <summary>A smaller line that carries no oil, and whose boxes come in a fixed rhythm.</summary>
public sealed class SpecialIncineratorSystem : GripperLine
{
    public const int GRIPPER_GROUP_NUM = 2;

    public SystemType Type;

    /// <summary>Where the loads are taken. With -1 the grippers come with them.</summary>
    public int SuckUpPointIndex;

    private int _LatestGroupGripperNum = GRIPPER_GROUP_NUM;
    private List<GarbageType> _OrderList = [];

    public enum SystemType
    {
        Type1,
        Type2,
        Type3,
    }

    public override int PickUpIndex => Math.Max(0, SuckUpPointIndex);

    protected override bool PicksUp => SuckUpPointIndex >= 0;

    protected override int GroupSize => GRIPPER_GROUP_NUM;

    protected override List<GarbageType> Order => _OrderList;

    protected override int PlacedAtStart => RailTranslatePaths.Count;

    protected override bool StartsGroup(int gripperIndex)
    {
        if (_LatestGroupGripperNum < GRIPPER_GROUP_NUM)
        {
            _LatestGroupGripperNum++;
            return false;
        }
        _LatestGroupGripperNum = 1;
        return true;
    }

    protected override void OnCreate() => _OrderList = Type switch
    {
        SystemType.Type1 => [Box, None, None, None],
        SystemType.Type2 => [Box, None, None],
        _ => [Box, Box, None, None, Box, None],
    };
}
