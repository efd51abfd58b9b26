/*
 * A click plays the console's sound, moves the button's shafts and then has the console compare
 * every shaft with its target, which either solves the game or gives control back.
 */
namespace Duskwharf;

/// <summary>Each shaft has to come to its own value, but every button moves several of them.</summary>
public sealed class MultipleConsolePreGame : AdjustConsole
{
    public AudioSource? BtnClickAudio;

    private List<NumberShaft> ShaftList = [];

    public void CheckResult()
    {
        if (ShaftList.TrueForAll(shaft => shaft.IsValueCorrect))
            Solve();
        else
            IsLoseControl = false;
    }

    protected override void GameInitialize()
    {
        base.GameInitialize();
        ShaftList = Object.AllBelow<NumberShaft>();
    }

    protected override void Navigate()
    {
        if (InputControl.GetUpAxisSingleTimeInGamePlaySystem())
            SelectButtonIndex--;
        else if (InputControl.GetDownAxisSingleTimeInGamePlaySystem())
            SelectButtonIndex++;
    }
}

public sealed class NumberAdjustButton : ShaftButton
{
    protected override void OnClicked()
    {
        var console = (MultipleConsolePreGame)HostGame!;
        console.BtnClickAudio?.Play();
        // Moves the shafts first, so that the check below sees their new values.
        base.OnClicked();
        console.CheckResult();
    }
}

public sealed class NumberShaft : PointShaft
{
    /// <summary>
    /// Intensity wraps to between 0 and the number of points less one: on five points a 5 could
    /// never be met.
    /// </summary>
    public int CorrectIntensity;

    public bool IsValueCorrect => CorrectIntensity == Intensity;
}
