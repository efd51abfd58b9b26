/*
 * Checks how keys, pads and sticks reach the game through the input plan that InputControl
 * currently holds, and how prompts name the keys of the device in use. Each test has a bare
 * session of its own, scripts its input through e.Keys or e.Pad, and runs frames so that the input
 * arrives. InputControl and InputBase are static, so tests switch plans and read results there and
 * not on the session.
 */
namespace Duskwharf.Tests.Input;

public sealed class InputTests : IDisposable
{
    private readonly HeadlessSession e = Playing.Bare();

    public void Dispose() => e.Dispose();

    [Fact]
    public void EveryActionHasARowWhoseNamesTheEngineKnows()
    {
        foreach (var action in Enum.GetValues<ActionType>())
        {
            Assert.NotEmpty(DataConfigContainer.Tables.GetInputSettingByMyAcitonType(action)!.InputKey);
            Assert.False(InputBase.GetKey(action, action));
        }
        Assert.DoesNotContain(e.Log.Entries, entry => entry.Kind != LogKind.Line);
    }

    [Fact]
    public void ControlIsCountedAndOnlyItsLossAndReturnAreAnnounced()
    {
        var announced = new List<bool>();
        Assert.True(InputControl.IsNormalInput());
        // The list is compared only at the end: two changes of plan and a forced loss give a
        // single false, and the two returns a single true.
        EventDispatcher.RegEventListener<bool>(GameEvent.Player.StandBy, announced.Add);
        InputControl.ChangeUIInputEx();
        InputControl.ChangeDialogInputEx();
        InputControl.PlayerLoseCtrl(true);
        InputControl.ChangeNormalInputEx();
        Assert.True(InputControl.ForceLoseControl);
        InputControl.PlayerLoseCtrl(false);
        Assert.Equal([false, true], announced);
    }

    [Theory]
    [InlineData("Pad", PadKind.Letters, "Xbos")]
    [InlineData("Pad", PadKind.PlayStation4, "PS4")]
    [InlineData("Wireless Controller", PadKind.Letters, "PS4")]
    public void AStickThatIsHeldIsOneStepAndNamesItsDevice(string name, PadKind kind, string device)
    {
        var pad = e.Pad(name, kind);
        InputControl.ChangeUIInputEx();
        var steps = new List<float>();
        // A step is reported only in the frame in which the stick gets far enough. 0.3 is too
        // little, 0.9 gives 1, holding it gives 0, and the swing to -1 counts once again.
        foreach (var push in (float[])[0.3f, 0.9f, 1, 1, 0, -1, -1])
        {
            pad.Push(PadAxis.LeftY, push);
            e.Step();
            steps.Add(InputControl.ReadStepInUI().Y);
        }
        Assert.Equal([0, 1, 0, 0, 0, -1, 0], steps);
        Assert.Equal(device, $"{InputBase.LastInputDeviceType}");
    }

    [Theory]
    [InlineData("DPadDown")]
    [InlineData("stick")]
    public void PromptsNameThePadAlsoWhereSomebodyElseReadsIt(string used)
    {
        var pad = e.Pad();
        var label = e.Make("""<object><Text/><KeyLabel keyboard="escape" pad="B"/></object>""").Need<Text>();
        e.Step();
        Assert.Equal("Esc", label.Content);
        if (used == "stick")
            pad.Push(PadAxis.LeftY, -1);
        else
            pad.Press(used);
        e.Run(2);
        Assert.Equal("B", label.Content);
    }

    [Fact]
    public void APromptNamesWhatIsPrintedOnTheKeysInHand()
    {
        var signs = new List<string>();
        var label = e.Make("""<object><Text/><KeyLabel keyboard="a, d" pad="B, Start"/></object>""").Need<Text>();
        Note();
        // The 26 signs stand for the keys A to Z in order. The first is Q, so the prompt for "a"
        // changes to Q, while the fourth is still D.
        e.Keys.Print("QBCDEFGHIJKL,NOPARSTUVZXYW");
        Note();
        var (xbox, nintendo) = (e.Pad(kind: PadKind.XboxOne), e.Pad(kind: PadKind.Nintendo));
        // The pad pressed last decides the wording: Start reads Menu on the one and + on the
        // other. Unplugging it hands the prompt to the pad that is left, and then back to the
        // keyboard.
        foreach (var pad in (ScriptedPad[])[xbox, nintendo, xbox])
        {
            pad.Press("A");
            Note();
        }
        xbox.Unplug();
        Note();
        nintendo.Unplug();
        Note();
        Assert.Equal(["A D", "Q D", "B Menu", "B +", "B Menu", "B +", "Q D"], signs);

        void Note()
        {
            e.Run(3);
            signs.Add(label.Content);
        }
    }

    /// <summary>
    /// Hands count as resting half a second after the last press, so hammering for 1 second ends
    /// the wait at 1.5. Hammering for 60 doesn't prolong it beyond 2.
    /// </summary>
    [Theory]
    [InlineData(1, 1.5)]
    [InlineData(60, 2)]
    public void AHandThatHammersIsWaitedForButNotForEver(double hammersFor, double seconds)
    {
        var (began, after) = (Clock.Now, 0.0);
        Routines.Run(Steps());
        while (after == 0)
        {
            if (Clock.Now - began < hammersFor)
                e.Keys.Press("e");
            e.RunSeconds(0.1);
        }
        Assert.Equal(seconds, after, 0.1);

        IEnumerator Steps()
        {
            yield return InputControl.UntilHandsRest();
            after = Clock.Now - began;
        }
    }

    [Fact]
    public void OnlyTheCurrentPlanAnswers()
    {
        InputControl.ChangeInputBaseEx();
        e.Keys.Press("escape");
        e.Step();
        Assert.False(InputControl.GetBKeyDownInUI());
        // No frame runs between the two questions, so it is the same key press that the base plan
        // withholds and the UI plan reports.
        InputControl.ChangeUIInputEx();
        Assert.True(InputControl.GetBKeyDownInUI());
        InputControl.ChangeToLastInput();
        Assert.True(InputControl.IsBaseInput());
    }

    [Fact]
    public void APageSaysThatItIsOne()
    {
        var (screen, page) = (e.Make("<object/>"), e.Make("<object/>"));
        InputControl.TakeKeys<UIInput>(screen);
        Assert.False(InputControl.IsAtAPage);
        InputControl.TakeKeys<UIInput>(page, isPage: true);
        Assert.True(InputControl.IsAtAPage);
        // The page never gives its keys back here. Being inactive is enough for it to stop
        // counting as a page.
        page.Active = false;
        Assert.False(InputControl.IsAtAPage);
    }
}
