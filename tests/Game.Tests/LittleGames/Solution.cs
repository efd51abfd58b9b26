using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>
/// The winning moves of a puzzle, on what is shown and never through its code. Every row of the table LittleGame needs one; a
/// puzzle that is played in a level names its start event instead.
/// </summary>
internal abstract class Solution(int gameId)
{
    private static readonly Dictionary<int, Solution> all = typeof(Solution).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Solution)) && !type.IsAbstract).Select(type => (Solution)Activator.CreateInstance(type)!).ToDictionary(one => one.GameId);

    public static IEnumerable<Solution> All => all.Values;

    /// <summary>The row, or the start event of a puzzle in a level.</summary>
    public int GameId => gameId;

    /// <summary>Where it is played; any level will do for most.</summary>
    public virtual int Level => MailQuay;

    public virtual bool IsInLevel => false;

    /// <summary>Its last move is not what solves it.</summary>
    public virtual bool GoesOnByItself => false;

    /// <summary>What must be there before it opens: items, states.</summary>
    public virtual void Prepare() { }

    /// <summary>With the mouse, and unless <see cref="PlayByKeys"/> says otherwise, in the same way by keys.</summary>
    public abstract void Play(Hand hand);

    public virtual void PlayByKeys(Hand hand) => Play(hand);

    /// <summary>For a puzzle that has no pass, what it gives. The puzzle may still be open.</summary>
    public virtual bool? IsReached => null;

    /// <summary>A new one each time: several games may be solved side by side, and it may note how far it is.</summary>
    public static Solution Of(int gameId) => all.TryGetValue(gameId, out var known)
        ? (Solution)Activator.CreateInstance(known.GetType())!
        : throw new ArgumentException($"No class in {nameof(Solution)}s solves LittleGame {gameId}.");
}
