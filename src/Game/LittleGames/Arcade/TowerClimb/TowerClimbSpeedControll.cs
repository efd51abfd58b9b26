namespace Duskwharf;

/// <summary>How long a cycle of each kind of trap takes, in seconds: at first, and in the stages of a long run.</summary>
public static class Params
{
    public static readonly int[] InitTimes = [4, 3, 3, 3, 2, 2];

    public static readonly float[][] StageTimeParams =
    [
        [3.5f, 2, 2, 2, 1.7f, 1.7f],
        [3, 1.5f, 1.5f, 1.5f, 1.2f, 1.2f],
        [2.5f, 1.2f, 1.2f, 1.2f, 1.1f, 1.1f],
        [1.5f, 1, 1, 1, 1, 1],
        [1, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f],
    ];
}

/// <summary>On the root of a trap: its name tells the kind, and the run's score how fast its parts are.</summary>
public sealed class TowerClimbSpeedControll : Component
{
    // The first one that the name contains counts.
    private static readonly string[] kinds = ["Windmill", "Candy", "Hammer", "Lollipop_1", "Lollipop_2", "Sluicegate"];

    public int Index { get; private set; }

    public int Stage { get; private set; }

    public float GetDuraTime()
    {
        const int LastWithoutStage = 10;
        Index = Math.Max(0, Array.FindIndex(kinds, Object.Name.Contains));
        var score = TowerClimb.Instance?.CurrentScore ?? 0;
        if (score <= LastWithoutStage)
            return Params.InitTimes[Index];
        Stage = score switch { <= 30 => 0, <= 70 => 1, <= 100 => 2, < 200 => 3, _ => 4 };
        return Params.StageTimeParams[Stage][Index];
    }
}
