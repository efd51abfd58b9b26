using Duskwharf.LevelEdit;
using Duskwharf.Tests.Story;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>What a level has to offer now, and what leads on in it.</summary>
internal static class Surroundings
{
    /// <summary>The same whenever the same can be done there.</summary>
    public static string Name => string.Join('\n', Things.Select(Target.NameOf).Distinct().Order().Prepend($"{LevelManager.Instance.LevelId} {Boxes}"));

    /// <summary>All that can be done, wherever she is.</summary>
    public static List<OperationTip> Things => Level.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.MyOperationType == OperationType.Research && tip.CanBeUsed);

    /// <summary>Where they stand.</summary>
    public static string Boxes => string.Join(' ', Level.AllBelow<Box>().Select(static box => MathF.Round(box.Object.Position.X)));

    public static string OpenWays => string.Join(' ', Ways.Where(static tip => tip.CanBeUsed).Select(Target.NameOf));

    /// <summary>The floor below her as well.</summary>
    public static string[] InReach =>
        [.. LevelObjectTipManager.Instance.ActiveTips.Select(Target.NameOf), Target.NameOf(Ida.GetPosition().XY), RepairPlatformManager.Instance?.RoleStandingJumpDownArea is { } ledge ? Target.NameOf(ledge) : ""];

    private static SceneObject Level => LevelManager.Instance.GetNowLevel()!;

    private static IEnumerable<OperationTip> Ways =>
        Level.AllBelow<ILeadsOn>().Where(static thing => thing is not FoldedLadder).SelectMany(static thing => thing.WaysFor(Ida.GetPosition().XY)).Select(static way => way.Tip).OfType<OperationTip>();

    /// <summary>The number of an event begins with that of its level.</summary>
    public static string StoryOf(int level) =>
        $"{level} {string.Join(' ', PlayerSys.Instance.Archive!.GameEvent!.DataList.Where(one => one.EventId / 10000 == level).OrderBy(static one => one.EventId).Select(static one => $"{one.EventId}:{one.State}"))}";

    /// <summary>It is there to be climbed, pushed, ridden or jumped from.</summary>
    public static bool IsWay(OperationTip tip) => tip.TargetListener is ObstacleObject or PlatformJumpPoint || Ways.Contains(tip);

    public static bool LeadsOn(OperationTip tip) => IsWay(tip) || Travels.OpensAWay(VerbOf(tip));
}
