/*
 * Begins a bare PlayInPlace in a real level and lets a card, a talk or a line of the machine come
 * up while it is played. The tests end or destroy the machine at different moments and then ask
 * whether she is free and what is still on the screen.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Machinery;

/// <summary>While a machine is played, something else may want the screen too, and either may end first.</summary>
public sealed class PlayInPlaceTests : IDisposable
{
    private const int AnyItem = 11000001, AnyTalk = 11010111, LineOfAMachine = 135010121;

    private readonly HeadlessSession e = Start().In(MailQuay);
    private readonly PlayInPlace machine;

    public PlayInPlaceTests() => machine = e.Place("<object><PlayInPlace/></object>").Need<PlayInPlace>();

    public void Dispose() => e.Dispose();

    [Fact]
    public void ACardWaitsForTheMachine()
    {
        machine.Begin<UIInput>(static () => { });
        UserOperView.PresentItem(AnyItem, []);
        e.RunSeconds(1);
        Assert.False(IsShown("UserOperView/InquiryTip"));
        machine.End();
        e.RunSeconds(1);
        // The card has come up by now and holds her in its turn, until the next press closes it.
        Assert.False(IsFree);
        e.Press("e").RunSeconds(0.5);
        Assert.Equal((true, false), (IsFree, IsShown("UserOperView/InquiryTip")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALineOfTheMachineAndATalkAreBothReadAndThenItIsPlayedOn(bool isTalkFirst)
    {
        machine.Begin(static () => { });
        for (var i = 0; i < 2; i++, e.RunSeconds(0.5))
        {
            // Reads as (i == 0) == isTalkFirst: with true the talk opens in the first pass and the
            // line in the second, with false the other way round.
            if (i == 0 == isTalkFirst)
                UIManager.Instance!.OpenUI(UIType.UI_DIALOG, AnyTalk, isSaveCurUI: true);
            else
                LittleGameDialogManager.Instance!.DisplayDialog(LineOfAMachine);
        }
        // The limit of 30 presses makes a box that never closes fail at the assertion below
        // instead of looping for ever.
        for (var presses = 0; presses < 30 && (Talk is not null || IsShown("Lines/Box")); presses++)
            e.Press("e").RunSeconds(0.5);
        Assert.Equal((null, false, true), (Talk, IsShown("Lines/Box"), InputControl.InputPlan is GamePlaySystemInput));
        machine.End();
        Assert.True(IsFree);
    }

    [Fact]
    public void ALineGoesWithTheMachineThatSaysIt()
    {
        machine.Begin(static () => { });
        LittleGameDialogManager.Instance!.DisplayDialog(LineOfAMachine);
        e.RunSeconds(0.5);
        // The machine goes without End having been called, and she must still be freed.
        machine.Object.DestroyNow();
        e.RunSeconds(1);
        Assert.Equal((true, false), (IsFree, IsShown("Lines/Box")));
    }
}
