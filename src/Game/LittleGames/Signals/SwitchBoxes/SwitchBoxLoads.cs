namespace Duskwharf;

/// <summary>Three knobs put their loads on three switches. One that comes to carry three trips, and holds again only below that.</summary>
public sealed class SwitchBoxLoads
{
    public const int DEFAULT_LEVEL = 2;

    private const int TripLoad = 3;

    // By knob and level, for each switch.
    private static readonly int[][][] _CircuitChangeDic =
    [
        [[1, 1, 0], [0, 1, 2], [1, 1, 1]],
        [[2, 0, 1], [0, 1, 1], [1, 1, 0]],
        [[0, 1, 1], [1, 1, 0], [1, 0, 1]],
    ];

    private readonly int[] levels = [DEFAULT_LEVEL, DEFAULT_LEVEL, DEFAULT_LEVEL], loads = [0, 0, 0];
    private readonly bool[] isDisconnected = [false, false, false];

    public SwitchBoxLoads()
    {
        for (var knob = 0; knob < levels.Length; knob++)
            Put(_CircuitChangeDic[knob][levels[knob] - 1], sign: 1);
        Trip();
    }

    public enum Outcome
    {
        Nothing,
        Connected,
        Disconnected,

        /// <summary>It carries too much, and springs back.</summary>
        Refused,
    }

    public bool IsAllConnected => !isDisconnected.Contains(true);

    public int LevelOf(int knob) => levels[knob];

    public int LoadOf(int place) => loads[place];

    public bool IsDisconnected(int place) => isDisconnected[place];

    /// <returns>The switches that this has tripped.</returns>
    public List<int> Turn(int knob, int level)
    {
        Put(_CircuitChangeDic[knob][levels[knob] - 1], sign: -1);
        levels[knob] = level;
        Put(_CircuitChangeDic[knob][levels[knob] - 1], sign: 1);
        return Trip();
    }

    public Outcome Switch(int place)
    {
        var isTooMuch = loads[place] >= TripLoad;
        if (isDisconnected[place] == isTooMuch)
            return isTooMuch ? Outcome.Refused : Outcome.Nothing;
        isDisconnected[place] = isTooMuch;
        return isTooMuch ? Outcome.Disconnected : Outcome.Connected;
    }

    private void Put(int[] change, int sign)
    {
        for (var i = 0; i < loads.Length; i++)
            loads[i] += sign * change[i];
    }

    // Exactly three: a jump beyond it goes unnoticed until somebody touches the switch.
    private List<int> Trip()
    {
        var tripped = Enumerable.Range(0, loads.Length).Where(i => loads[i] == TripLoad && !isDisconnected[i]).ToList();
        tripped.ForEach(i => isDisconnected[i] = true);
        return tripped;
    }
}
