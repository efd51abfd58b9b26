namespace Duskwharf;

/// <summary>The tick beside the name of a board.</summary>
public sealed class PuzzleTick : Component;

/// <summary>
/// How every board ends that is solved. What has been done is seen to its end, a tick says that it was right, a breath later somebody
/// speaks of it, and then it closes.
/// </summary>
public static class PuzzleEnding
{
    private const float LookSeconds = 0.4f, BreathSeconds = 1.2f;

    /// <param name="deed">What is seen first. Where there is none, her last move was all of it.</param>
    public static IEnumerator Play(SceneObject board, LittleGameDefine row, IEnumerator? deed)
    {
        yield return deed;
        yield return Answer(board, row.DialogTextList is [_, .., var last] ? last : 0, LittleGameViewEx.ClosePuzzle);
    }

    /// <summary>All that follows on the deed, also for what has another host.</summary>
    /// <param name="line">0 for none.</param>
    public static IEnumerator Answer(SceneObject board, int line, Action close)
    {
        yield return Wait.Seconds(LookSeconds);
        yield return UntilSeen();
        board.GetBelow<PuzzleTick>(inactiveToo: true)?.Object.Active = true;
        PuzzleSounds.Solved();

        // It is hers by now, whatever ends the program while it is talked about.
        PlayerSys.Instance.SaveInPassing(isSafe: false);
        yield return Wait.Seconds(BreathSeconds);
        yield return InputControl.UntilHandsRest();
        yield return UntilSeen();
        if (line != 0)
            yield return LittleGameDialogManager.Instance!.Say(line);
        close();

        // She may have been asked meanwhile whether she wants to leave.
        Wait UntilSeen() => Wait.Until(() => InputControl.IsOnTop(board));
    }
}
