/*
 * Plays two games about fingerprints. The first solution sorts six slips into three frames: it
 * empties frames that are loaded but wrong, then fills each unsolved frame from the table of
 * moves. Its helpers Choose, Turn and Act hide whether a mouse or keys are in use, and they read
 * the board's focus and input type instead of counting presses. The second solution raises a light
 * until the oil stain shows fully, then brushes the print until a dialog answers.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class FingerprintSolution() : Solution(12003200)
{
    // In each frame the two slips of one hand, by their places.
    private static readonly (string Frame, int[] Slips)[] moves = [("Pell", [0, 4]), ("Bet", [1, 7]), ("Jory", [2, 5])];

    public override void Prepare()
    {
        // The upper bound is left out, so eight prints are obtained, 12003240 to 12003247.
        for (var print = 12003240; print < 12003248; print++)
            FingerprintDataModule.Instance.OnPrintObtain(print);
    }

    public override void Play(Hand hand)
    {
        var board = hand.Find("Record/Frames").GetAbove<FingerprintInvestigationGame>()!;
        // A frame with no slips, or one that is already correct, needs no clearing. Slips left in
        // a wrong frame would get in the way of the moves below.
        foreach (var frame in board.Object.AllBelow<PritntVerifyView>().Where(static frame => frame is { IsCorrect: false, LoadedPrintList: not [] }))
        {
            // Whoever has laid some before finds them where they are.
            Choose(hand, board, frame);
            // The loop runs over a copy, because turning a slip may change LoadedPrintList, and a
            // list must not change while it is being enumerated.
            foreach (var print in frame.LoadedPrintList.ToList())
                Turn(hand, board, board.PlaceOf(print)!);
            // Leaves the frame's slips, so that Choose can go to another frame.
            Act(hand, "Strip/Keys/Frames", "escape");
            hand.Wait(0.2);
        }
        foreach (var (name, slips) in moves)
        {
            // A frame that an earlier game has solved is passed over, which lets Play run on a
            // half-finished board.
            if (hand.Find("Record/Frames/" + name).Need<PritntVerifyView>() is not { IsCorrect: false } frame)
                continue;
            // With the mouse, Jory is filled by dragging and the other two frames by clicking, so
            // both ways get played.
            if (hand.HasMouse && frame.Object.Name == "Jory")
            {
                // Pulled over, they find the frame by themselves.
                foreach (var slip in slips)
                    hand.Drag("Slips/Slip" + slip, "Record/Frames/Jory");
                continue;
            }
            Choose(hand, board, frame);
            foreach (var slip in slips)
                Turn(hand, board, hand.Find("Slips/Slip" + slip).Need<FingerprintView>());
            hand.Wait(0.2);
        }
    }

    private static void Choose(Hand hand, FingerprintInvestigationGame board, PritntVerifyView frame)
    {
        // Steps the focus towards the frame, measuring afresh before each press. The longer axis
        // decides: an offset of (-3, 1) gives left, (1, -3) gives down, and a tie goes up or down.
        // With a mouse no focus has to be moved.
        while (!hand.HasMouse && board.CurFocusVerifyView != frame)
        {
            var way = frame.Object.Position.XY - board.CurFocusVerifyView!.Object.Position.XY;
            hand.Press(Math.Abs(way.X) > Math.Abs(way.Y) ? way.X < 0 ? "left" : "right" : way.Y < 0 ? "down" : "up");
        }
        // Repeats until the board takes slips. If it does so already, nothing is pressed.
        while (board.CurInputType != FingerprintInvestigationGame.InputType.OnPrintViewSelect)
            Act(hand, "Record/Frames/" + frame.Object.Name, "e");
    }

    private static void Turn(Hand hand, FingerprintInvestigationGame board, FingerprintView slip)
    {
        // Pressing right must come round to every slip in the end, since there is no way back to
        // the left.
        while (!hand.HasMouse && board.CurFocusPrintView != slip)
            hand.Press("right");
        Act(hand, "Slips/" + slip.Object.Name, "e");
    }

    private static void Act(Hand hand, string thing, string key)
    {
        if (hand.HasMouse)
            hand.Click(thing);
        else
            hand.Press(key);
    }
}

internal sealed class CollectingPrintsSolution() : Solution(12003600)
{
    /// <summary>
    /// The slider value from which HoldTheLight stops raising and waits.
    /// </summary>
    private const float Violet = 0.86f;
    private const string Thumb = "2D/CollectView/PrintParent/Whorl";

    // A hand on the slider holds the light at its own height, and one on the print takes the brush.
    public override void Play(Hand hand)
    {
        var oil = hand.Find(Thumb + "/OilStain").Need<SpriteRenderer>();
        // The stain's alpha reaching 1 ends the hold; brushing comes after that.
        hand.Hold("Canvas/Root/LightSpectrumSlider/Slider", () => oil.Color.A >= 1, aside: new(0, 213));
        hand.Hold(Thumb, IsAnswered);
        hand.ReadLines();
        hand.Wait(0.5);
    }

    public override void PlayByKeys(Hand hand)
    {
        HoldTheLight(hand, () => hand.Press("e"));
        hand.Press("tab");
        var (brush, thumb) = (hand.Find("2D/CollectView/Cursor"), hand.Find(Thumb));
        // Right and up are the two ways the brush is moved, so it has to start left of the thumb
        // and below it. Each key is let go once the brush is level with the thumb or past it.
        hand.HoldKey("right", () => brush.Position.X >= thumb.Position.X);
        hand.HoldKey("up", () => brush.Position.Y >= thumb.Position.Y);
        hand.HoldKey("e", IsAnswered);
        hand.ReadLines();
        hand.Wait(0.5);
    }

    /// <summary>
    /// False as well while there is no manager or no dialog view, so it can be polled before either
    /// exists.
    /// </summary>
    private static bool IsAnswered() => LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true };

    /// <summary>
    /// Raises the slider while it is below 0.86 and otherwise lets 0.02 seconds pass, until the
    /// stain is opaque. If the value sinks again in the meantime, it is raised again. The caller
    /// chooses how to raise.
    /// </summary>
    private static void HoldTheLight(Hand hand, Action raise)
    {
        var (light, oil) = (hand.Find("Canvas/Root/LightSpectrumSlider/Slider").Need<Slider>(), hand.Find(Thumb + "/OilStain").Need<SpriteRenderer>());
        while (oil.Color.A < 1)
        {
            if (light.Value < Violet)
                raise();
            else
                hand.Wait(0.02);
        }
    }
}
