/*
 * Plays the game by finger in both touch schemes, drags across the screen and on-screen buttons.
 * Begin clicks through the title screens into a new game with the scheme a test names, SpeedAt
 * measures how she moves for a finger position, and TapUntil taps the act button until a condition
 * holds. All three work on the Android session in the field e. Three tests start a session of
 * their own in a local e that hides the field, so those helpers must not be called there.
 */
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.Tests.Input;

/// <summary>On a phone.</summary>
public sealed class TouchTests : IDisposable
{
    private readonly HeadlessSession e = Engine.Headless(GameSetup.Options with { Platform = DevicePlatform.Android });

    public TouchTests() => e.Mouse.IsFinger = true;

    private static float X => Ida.GetPosition().X;

    public void Dispose() => e.Dispose();

    [Fact]
    public void DragsWalkRunAndTurnAndATapActs()
    {
        Begin("Gestures");
        Assert.False(IsShown("TouchControls/Buttons"));
        e.Mouse.MoveTo(900, 500);
        e.Mouse.Down();
        // The finger went down at 900. A drag of 20 pixels does nothing, 50 makes her walk and 200
        // makes her run, with negative speeds to the left.
        Assert.Equal(0, SpeedAt(880));
        Assert.Equal(-0.92, SpeedAt(850), 0.05);
        Assert.Equal(-1.26, SpeedAt(700), 0.05);
        // 740 and 800 both lie left of 900, yet at 800 she goes right. So the point that a drag is
        // measured from follows the finger, and turning back by 60 pixels is enough to turn her
        // round.
        Assert.True(SpeedAt(740) < 0 && SpeedAt(800) > 0);
        e.Mouse.Up();
        Assert.Equal(0, SpeedAt(800));

        // Another finger that comes to rest neither stops her nor leads her on.
        e.Mouse.MoveTo(900, 500);
        e.Mouse.Down();
        Assert.True(SpeedAt(700) < 0);
        e.Touch(TouchPhase.Began, new(1500, 300), id: 1);
        Assert.True(SpeedAt(1200) > 0);
        e.Mouse.Up();
        Assert.Equal(0, SpeedAt(1200));
        e.Touch(TouchPhase.Ended, new(1500, 300), id: 1);

        e.At(4.6f);
        e.Mouse.MoveTo(Camera.Main!.ToScreen(new Vector2(X, 0.8f)));
        e.Mouse.Click();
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
        // One second on the button covers the distance of one second at the running speed of a
        // drag.
        Assert.Equal(-1.26, X - before, 0.1);

        e.At(5.5f, 2.06f).Push(44).Run(10);
        Assert.Equal((false, VituralInterationButton.ButtonFunction.SkipDialog), (controls.LeftMoveButton.IsCanClicked, controls.InteractionButton.CurFunction));
        TapUntil(() => Talk is null);
        Assert.True(controls.LeftMoveButton.IsCanClicked);

        e.Click(Need("TouchControls/Pause"));
        e.Run(20);
        // The pause menu takes the walking buttons away, and closing it must bring them back
        // together with her freedom to move.
        Assert.Equal((true, false), (IsShown("UserOperView/BackGround"), IsShown("Buttons/Left")));
        e.Click(Need("Function/CloseButton"));
        e.Run(20);
        Assert.True(IsShown("Buttons/Left") && IsShown("TouchControls/Pause") && IsFree);
        Assert.Empty(e.Errors());
    }

    [Fact]
    public void TheButtonForActingPutsEachCardAway()
    {
        using var e = Start(Controls.Buttons).In(MailQuay);
        foreach (var (give, card) in (List<(Action, string)>)[(() => UserOperView.PresentItem(11010001, []), "UserOperView/InquiryTip"), (() => e.GainGear(), "Card/NewGear")])
        {
            give();
            e.UntilShown(card).RunSeconds(0.5);
            // One and the same button has to close two different cards, and a card counts as put
            // away only when she is free again too.
            e.Click(VituralInputManager.Instance!.InteractionButton.Object);
            e.RunUntil(() => IsFree && !IsShown(card));
        }
    }

    [Theory]
    [InlineData(DevicePlatform.Android, GameSettingManager.DragGestures)]
    [InlineData(DevicePlatform.Android, GameSettingManager.OnScreenButtons)]
    [InlineData(DevicePlatform.Windows, GameSettingManager.DragGestures)]
    public void OneTapOnAPromptIsOnePress(DevicePlatform platform, int scheme)
    {
        using var e = Watch(Engine.Headless(GameSetup.Options with { Platform = platform }));
        e.ToMenu();
        GameSettingManager.Instance.Settings.MobileDeviceInputType = scheme;
        var (tapped, wrong) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.Select(static row => row.ID).ToList())
        {
            Shortcuts.StartIn(level);
            e.UntilLevelIsSeen().PastTheLanding().Settle();
            var presses = new List<OperationTip>();

            // At the edge of a platform she would fall off.
            var tips = LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.Object.Parent is { ActiveInScene: true, Parent.Name: not "Edges" });
            // Replacing the listener turns a press into a mere note in the list, so the level's
            // own action doesn't run and disturb the prompts that follow.
            tips.ForEach(tip => tip.TargetListener = new Listener(() => presses.Add(tip)));
            foreach (var tip in tips)
            {
                presses.Clear();
                e.At(tip.Object.Position.X, tip.Object.Position.Y - 2);
                LevelObjectTipManager.Instance.OnRoleHide(1);
                tip.Offer(true);
                e.RunSeconds(0.6);

                // Where she has come down from a height, the camera follows.
                var place = Vector2.Zero;
                // Arguments are evaluated from left to right, so the first is the place from the
                // last check and the second, assigned on the way, the new one. The wait ends when
                // the plate has moved by less than half a pixel between two checks.
                e.RunUntil(() => Vector2.Distance(place, place = Camera.Main!.ToScreen(tip.Object.Need("Plate").Position.XY)) < 0.5f);

                // What she could only say about a thing gives way to whatever works that. And a finger on a button means the button.
                if (!tip.Object.Active || Shown<VituralInputButton>().Any(button => Vector2.Distance(button.Object.Position.XY, place) < 110))
                    continue;
                foreach (var phase in (TouchPhase[])[TouchPhase.Began, TouchPhase.Ended])
                {
                    e.Touch(phase, place);
                    e.Run(4);
                }

                // Some things move, and take their prompts along.
                if (tip.Object.Active)
                    tapped++;
                // A prompt that is still there must have been pressed exactly once, with no other
                // beside it. One that has vanished during the tap must not have been pressed at
                // all.
                if (!presses.SequenceEqual(tip.Object.Active ? [tip] : []))
                    wrong.Add($"{tip.Object.Path} has pressed {string.Join(", ", presses)}");
            }
        }
        // Failures are gathered over all levels and reported together. The lower limit on taps
        // keeps the test from passing when nearly everything has been skipped.
        Assert.True(wrong is [] && tapped > 200, $"{tapped} tapped.\n{string.Join('\n', wrong)}");
    }

    [Fact]
    public void ADesktopHasTheButtonsOfATouchScreenOnlyForAFinger()
    {
        using var e = Start().In(MailQuay).At(2);
        GameSettingManager.Instance.Settings.MobileDeviceInputType = GameSettingManager.OnScreenButtons;
        // The scheme asks for on-screen buttons, but on a desktop the last device used decides: a
        // key hides them, and the first touch below brings them back.
        e.Press("a").Run(2);
        Assert.False(IsShown("TouchControls/Buttons") || InputControl.RunKeyIsPressed());

        Tap(new(960, 700));
        Assert.True(IsShown("TouchControls/Buttons") && !IsShown("TouchControls/Pause/Cap"));
        e.Press("a").Run(2);
        Assert.True(!IsShown("TouchControls/Buttons") && IsShown("TouchControls/Pause/Cap"));
        Tap(Hand.PlaceOf(Need("TouchControls/Pause")));
        e.RunSeconds(1);
        Tap(Hand.PlaceOf(Need("Function/Function/Setting")));
        e.UntilShown("Settings_Ui");
        Tap(Hand.PlaceOf(Need("Settings_Ui/Touch/Gestures")));
        Assert.Equal(GameSettingManager.DragGestures, GameSettingManager.Instance.Settings.MobileDeviceInputType);

        void Tap(Vector2 place)
        {
            e.Touch(TouchPhase.Began, place);
            e.Run(4);
            e.Touch(TouchPhase.Ended, place);
            e.Run(4);
        }
    }

    /// <summary>
    /// Each click waits for its own screen to show. The scheme's name is also part of object names,
    /// as in OperationMode/Gestures and AboutGestures, so it must match them exactly.
    /// </summary>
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
        // The condition is checked before each tap, so nothing is tapped if it holds already.
        // After six taps the assertion decides.
        for (var taps = 0; taps < 6 && !isDone(); taps++)
        {
            e.Mouse.Down();
            e.Run(3);
            e.Mouse.Up();
            e.RunSeconds(0.5);
        }
        Assert.True(isDone());
    }

    /// <summary>
    /// Gives her speed in units per second, from the way covered in half a second times two. It
    /// only moves the finger, so the caller must have put it down for a drag. The finger stays
    /// where it is left, and the next call starts from there.
    /// </summary>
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

    private sealed class Listener(Action onPress) : IOperationListener
    {
        public void SendOperationType(OperationType type) => onPress();

        public void ShowOperationTips(bool show) { }
    }
}
