namespace Duskwharf;

/// <summary>Something that she opens to play or to work at. Whoever ends the program leaves it for her.</summary>
public interface IPlayed
{
    /// <summary>A move is carried out. It may be the one that solves it, and comes to its end before anybody leaves.</summary>
    bool IsAtAMove => false;

    /// <summary>As if she had left it first. Nothing happens if it is not open.</summary>
    void LeaveAtOnce() { }
}

/// <summary>Something that she reads or answers, and that goes when she has.</summary>
public interface IPage
{
    /// <summary>As she would do it. It may take a moment, and is asked for again until it has gone.</summary>
    void PutAway();
}
