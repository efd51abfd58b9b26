/*
 * Checks what the digital gate remembers between visits and how it judges a complete way. Pressed
 * keys are kept as event states counted from Keys, and the chosen sum as the puzzle's password.
 * Most of these tests write both before they open the game, instead of clicking the way together.
 * Judging takes a while after opening, hence the waits of 3.2 seconds.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames;

public sealed class DigitalGateTests
{
    private const int Gate = 12002500, Keys = 12002540, Open = 12002520;

    [Fact]
    public void AWayThatWasLeftHalfwayIsStillThere()
    {
        using var e = Start().In(MailQuay);
        LittleGameManager.Instance.OpenGame(Gate);
        e.ReadLines();
        var sum = Target();
        Press("Block30");
        Press("Block20");
        LittleGameViewEx.ClosePuzzle();
        e.Settle();

        LittleGameManager.Instance.OpenGame(Gate);
        e.ReadLines();
        Assert.Equal(sum, Target());
        // Goes on from the two keys pressed on the first visit. Its neighbours can only open up
        // like this if the way was taken up again where it had stopped.
        Press("Block21");
        Assert.Equal([DigitalGateBlockState.Enable, DigitalGateBlockState.Enable], [StateOf("Block11"), StateOf("Block22")]);

        void Press(string key)
        {
            e.Click(Find("Root/BlockParent/" + key));
            e.RunSeconds(1.2);
        }
    }

    [Fact]
    public void TheFirstNumberOfTheListIsRememberedToo()
    {
        using var e = Start().In(MailQuay);
        LittleGameModel.Instance.SetLittleGamePassword(Gate, [0, 0]);
        EventModel.Instance.SetEventState(Keys, EventState.Activity);
        LittleGameManager.Instance.OpenGame(Gate);
        e.ReadLines();
        // With key 0 stored as pressed, its block has to be down and the next one ready. A zero
        // must not be mistaken for nothing stored.
        Assert.Equal([DigitalGateBlockState.Down, DigitalGateBlockState.Enable], [StateOf("Block00"), StateOf("Block10")]);
    }

    // Each way is complete; the game was closed before its sum was judged.
    [Theory]
    [InlineData("0 4 5 6 7 11 15", 1)]
    [InlineData("0 1 2 3 7 11 15", 0)]
    public void ACompleteWayIsJudgedAgain(string keysDown, int timesOpened)
    {
        using var e = Start().In(MailQuay);
        LittleGameModel.Instance.SetLittleGamePassword(Gate, [2, 0]);
        // Each number is added to Keys, so 15 becomes event 12002555. All of this has to be
        // written before the game opens and reads it.
        foreach (var key in keysDown.Split(' '))
            EventModel.Instance.SetEventState(Keys + int.Parse(key), EventState.Activity);
        LittleGameManager.Instance.OpenGame(Gate);
        e.ReadLines().RunSeconds(3.2);

        // After a wrong sum the first block can be pressed again, after a right one it can't. Both
        // cases are checked by whether the two sides agree.
        Assert.Equal(DigitalGateBlockState.Enable == StateOf("Block00"), timesOpened == 0);
        e.ReadLines().RunSeconds(1);
        Assert.Equal(timesOpened, Triggers(Open));
    }

    [Fact]
    public void AfterAWrongSumItAsksForAnotherOne()
    {
        using var e = Start().In(MailQuay);
        LittleGameModel.Instance.SetLittleGamePassword(Gate, [0, 0]);
        foreach (var key in (int[])[0, 1, 2, 3, 7, 11, 15])
            EventModel.Instance.SetEventState(Keys + key, EventState.Activity);
        LittleGameManager.Instance.OpenGame(Gate);
        e.ReadLines();
        // The sum is read before the wait, while the wrong way has not been judged yet.
        var sum = Target();

        // Chance means the first of the list, whoever else draws meanwhile.
        Rng.Script(new double[1000]);
        // The judgement falls within this wait. Although the draws now point to the first of the
        // list, the sum that comes up must differ from the one just missed.
        e.RunSeconds(3.2);
        Assert.Equal(DigitalGateBlockState.Enable, StateOf("Block00"));
        Assert.NotEqual(sum, Target());
    }

    /// <summary>
    /// The sum is shown as a picture, so the name of its sprite stands for it when two are
    /// compared.
    /// </summary>
    private static string Target() => Find("Root/TargetValueImage").Need<Image>().Sprite!.Name;

    private static SceneObject Find(string path) => Scene.FindAny("LittleGames")!.GetBelow<DigitalGate>()!.Object.Need(path);

    private static DigitalGateBlockState StateOf(string key) => Find("Root/BlockParent/" + key).Need<DigitalGateBlock>().BlockState;
}
