using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Input;

/// <summary>On a phone, with the mouse as the finger.</summary>
public sealed class TouchTests : IDisposable
{
    private readonly HeadlessSession e = Engine.Headless(GameSetup.Options with { Platform = DevicePlatform.Android });

    private static float X => Ida.GetPosition().X;

    public void Dispose() => e.Dispose();

    [Fact]
    public void DragsWalkRunAndTurnAndATapActs()
    {
        Begin("Gestures");
        Assert.False(IsShown("TouchControls/Buttons"));
        e.Mouse.MoveTo(900, 500);
        e.Mouse.Down();
        Assert.Equal(0, SpeedAt(880));
        Assert.Equal(-0.92, SpeedAt(850), 0.05);
        Assert.Equal(-1.26, SpeedAt(700), 0.05);
        Assert.True(SpeedAt(740) < 0 && SpeedAt(800) > 0);
        e.Mouse.Up();
        Assert.Equal(0, SpeedAt(800));

        e.At(4.6f).Mouse.Click();
        e.RunUntil(() => Talk is not null);
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void ButtonsWalkActAndRestDuringATalk()
    {
        Begin("Buttons");
        var (controls, before) = (VituralInputManager.Instance!, X);
        e.Mouse.MoveTo(Need("Buttons/Left"));
        e.Mouse.Down();
        e.RunSeconds(1);
        e.Mouse.Up();
        e.Run(3);
        Assert.Equal(-1.26, X - before, 0.1);

        e.At(5.5f, 2.06f).Push(44).Run(10);
        Assert.Equal((false, VituralInterationButton.ButtonFunction.SkipDialog), (controls.LeftMoveButton.IsCanClicked, controls.InteractionButton.CurFunction));
        TapUntil(() => Talk is null);
        Assert.True(controls.LeftMoveButton.IsCanClicked);

        e.Click(Need("TouchControls/Pause"));
        e.Run(20);
        Assert.Equal((true, false), (IsShown("UserOperView/BackGround"), IsShown("Buttons/Left")));
        e.Click(Need("Function/CloseButton"));
        e.Run(20);
        Assert.True(IsShown("Buttons/Left") && IsShown("TouchControls/Pause") && IsFree);
        Assert.Empty(e.Errors());
    }

    private void Begin(string scheme)
    {
        e.UntilShown("Title/Languages").Click(Need("Languages/Entries/English"));
        e.UntilShown("Title/LoginButtons").Click(Need("Entries/NewGame"));
        e.UntilShown("OperationMode").Click(Need($"OperationMode/{scheme}"));
        e.UntilShown($"About{scheme}").Click(Need($"About{scheme}/Confirm"));
        e.UntilLevelIsSeen().UntilShown("Hint(Clone)");
        TapUntil(() => IsFree);
    }

    // Where the act button is, if there is one.
    private void TapUntil(Func<bool> isDone)
    {
        e.Mouse.MoveTo(1790, 130);
        for (var taps = 0; taps < 6 && !isDone(); taps++)
        {
            e.Mouse.Down();
            e.Run(3);
            e.Mouse.Up();
            e.RunSeconds(0.5);
        }
        Assert.True(isDone());
    }

    private double SpeedAt(float fingerX)
    {
        // A finger never gets there in one frame.
        foreach (var x in (float[])[fingerX + 1, fingerX])
        {
            e.Run(2);
            e.Mouse.MoveTo(x, 500);
        }
        e.Run(10);
        var before = X;
        e.RunSeconds(0.5);
        return (X - before) * 2;
    }
}
