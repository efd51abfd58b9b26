/*
 * Presses the keys that a puzzle's strip names and collects those that bring no answer. SilentKeys
 * opens a puzzle, SilentKeysOf goes through its key caps, and a Witness judges a press by the
 * places where answers appear. Between keys, Calm closes what was opened and Settle waits for
 * rest, so that one key's effect is not taken for the next one's.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

/// <summary>The strip tells the truth: each key that it names is answered, on a keyboard and on a pad, and what can be clicked does the same.</summary>
public sealed class StripPuzzleTests : PuzzleTests
{
    [Theory]
    [MemberData(nameof(Puzzles))]
    public void EachOfItsKeysIsAnswered(int puzzle)
    {
        // True if the solution's class overrides Prepare, so that there is something to be done
        // beforehand. Such a puzzle is tried once more without it, on the keyboard.
        bool needsSomething = Solution.Of(puzzle).GetType().GetMethod(nameof(Solution.Prepare))!.DeclaringType != typeof(Solution);
        Controls[] devices = [Controls.Keys, Controls.Pad, Controls.Mouse];
        var silent = devices.SelectMany(controls => SilentKeys(puzzle, controls, hasWhatItNeeds: true)).ToList();
        if (needsSomething)
            silent.AddRange(SilentKeys(puzzle, Controls.Keys, hasWhatItNeeds: false).Select(static key => "Too early, with " + key));
        Assert.True(silent is [], string.Join('\n', silent));
    }

    [Theory]
    [MemberData(nameof(Puzzles))]
    public void AFingerIsToldOfNoKeys(int puzzle)
    {
        using var e = Open(puzzle, out _, controls: Controls.Gestures);
        var names = Shown<KeyName>().Select(static name => name.Object.Need<Text>().Content);
        // A sign without letters or digits may stay, but an empty name fails as well.
        Assert.DoesNotContain(names, static name => name is "" || name.Any(char.IsAsciiLetterOrDigit));
    }

    /// <summary>
    /// An empty list also comes back if the puzzle did not open.
    /// </summary>
    private static List<string> SilentKeys(int puzzle, Controls controls, bool hasWhatItNeeds)
    {
        using var e = Open(puzzle, out _, hasWhatItNeeds);
        return IsOpen ? SilentKeysOf(e, controls) : [];
    }

    internal static List<string> SilentKeysOf(HeadlessSession e, Controls controls)
    {
        Settle(e.ReadAsAStranger(controls));
        var (board, silent) = (new Hand(e, hasMouse: true).Board, new List<string>());
        var witness = new Witness(e, () => PlacesOfAnswers(board), static one => one.Get<LittleGameMouseOperView>() is not null || one.Get<KeyName>() is not null);
        // The list is made before the first press, because a key may add or remove caps while the
        // loop runs.
        foreach (var cap in board.AllBelow<Text>().Select(static text => text.Object).Where(static text => text.GetAbove<LittleGameMouseOperView>() is not null).ToList())
        {
            // Earlier presses may have removed or hidden the cap, so it is checked again here.
            // Where a cap names several keys, one that is answered is enough.
            if (IsOpen && cap is { Exists: true, ActiveInScene: true } && KeysOf(cap) is [_, ..] keys && !Array.Exists(keys, IsAnswered))
                silent.Add($"{controls}: {string.Join(" or ", keys)} for {cap.Parent!.Parent!.Name}");
        }
        return silent;

        // The mouse does what can be clicked.
        string[] KeysOf(SceneObject cap) =>
            cap.Get<KeyName>() is null || (controls == Controls.Mouse && VirtualPointer.FindTargets(cap.Parent!.Parent!) is []) ? [] : Player.Of(e).Read(cap);

        // A short press comes first, and a hold only if that was not answered, for keys that work
        // while they are down. A key that closes the puzzle counts as answered too.
        bool IsAnswered(string key)
        {
            var player = Player.Of(e);
            var isAnswered = witness.SeesAnAnswerTo(() => player.Press(key));
            if (!isAnswered && IsOpen)
            {
                isAnswered = witness.SeesAnAnswerTo(() => player.Hold(key));
                player.Release(key);
            }
            Calm(e);
            return isAnswered || !IsOpen;
        }
    }

    private static IEnumerable<SceneObject> PlacesOfAnswers(SceneObject board) =>
        [board, .. Shown<PointerMark>().Select(static mark => mark.Object), .. Shown<Modal>().Select(static page => page.Object), LittleGameDialogManager.Instance!.GameDialogView.Object];

    // Whatever the key has opened is closed again, and she stays.
    private static void Calm(HeadlessSession e)
    {
        Settle(e);
        if (!IsOpen)
            return;
        // If nothing was open, escape can bring up the question whether to leave, which is then
        // answered with no.
        Player.Of(e).Press("escape");
        e.RunSeconds(0.6);
        if (CommonlyUseExitView.Instance is not { IsOpening: true })
            Settle(e);
        if (CommonlyUseExitView.Instance is { IsOpening: true } question)
            Player.Of(e).Pick(question.NegativeButton.Object);
        e.RunSeconds(0.6);
    }

    // Until nothing moves or is said any more.
    internal static void Settle(HeadlessSession e)
    {
        // Rest must last a whole second without a break; movement or a covered board starts it
        // anew. After 15 s the loop gives up without failing, so a board that never rests does not
        // hang the test.
        const double Longest = 15, Rest = 1;
        for (var (end, calmSince) = (Clock.Now + Longest, Clock.Now); IsOpen && Clock.Now < end && Clock.Now - calmSince < Rest;)
        {
            e.ReadLines().RunSeconds(0.2);
            if (LittleGameViewEx.Instance is { Entry.IsMoving: true } || !InputControl.IsOnTop(new Hand(e, hasMouse: true).Board))
                calmSince = Clock.Now;
        }
    }
}
