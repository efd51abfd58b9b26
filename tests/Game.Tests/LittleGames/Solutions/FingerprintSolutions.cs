namespace Duskwharf.Tests;

internal sealed class FingerprintSolution() : Solution(12003200)
{
    // In each frame the two slips of one hand, by their places.
    private static readonly (string Frame, int[] Slips)[] moves = [("Pell", [0, 4]), ("Bet", [1, 7]), ("Jory", [2, 5])];

    public override void Prepare()
    {
        for (var print = 12003240; print < 12003248; print++)
            FingerprintDataModule.Instance.OnPrintObtain(print);
    }

    public override void Play(Hand hand)
    {
        TakeBack(hand);
        foreach (var (frame, slips) in moves)
        {
            hand.Click("Record/Frames/" + frame);
            foreach (var slip in slips)
                hand.Click("Slips/Slip" + slip);
            hand.Wait(0.2);
        }
    }

    // Whoever has laid some before finds them where they are.
    private static void TakeBack(Hand hand)
    {
        var board = hand.Find("Record/Frames").GetAbove<FingerprintInvestigationGame>()!;
        foreach (var frame in hand.Find("Record/Frames").AllBelow<PritntVerifyView>().Where(static frame => frame is { IsCorrect: false, LoadedPrintList: not [] }))
        {
            hand.Click("Record/Frames/" + frame.Object.Name);
            foreach (var print in frame.LoadedPrintList.ToList())
                hand.Click("Slips/" + board.PlaceOf(print)!.Object.Name);
            hand.Click("Strip/Keys/Frames");
            hand.Wait(0.2);
        }
    }

    public override void PlayByKeys(Hand hand)
    {
        foreach (var (_, slips) in moves)
        {
            hand.Press("e");
            for (var (at, i) = (0, 0); i < slips.Length; at = slips[i++])
            {
                for (; at < slips[i]; at++)
                    hand.Press("right");
                hand.Press("e");
            }
            hand.Wait(0.2);
        }
    }
}

internal sealed class CollectingPrintsSolution() : Solution(12003600)
{
    private const float Violet = 0.8f;
    private const string Thumb = "2D/CollectView/PrintParent/Whorl";

    public override void Play(Hand hand)
    {
        HoldTheLight(hand, () => hand.Click("Canvas/Strip/Keys/Raise"));
        hand.Click("Canvas/Strip/Keys/Brush");
        hand.Hold(Thumb, IsAnswered);
        hand.ReadLines();
        hand.Wait(0.5);
    }

    public override void PlayByKeys(Hand hand)
    {
        HoldTheLight(hand, () => hand.Press("e"));
        hand.Press("tab");
        var (brush, thumb) = (hand.Find("2D/CollectView/Cursor"), hand.Find(Thumb));
        hand.HoldKey("right", () => brush.Position.X >= thumb.Position.X);
        hand.HoldKey("up", () => brush.Position.Y >= thumb.Position.Y);
        hand.HoldKey("e", IsAnswered);
        hand.ReadLines();
        hand.Wait(0.5);
    }

    private static bool IsAnswered() => LittleGameDialogManager.Instance is { GameDialogView.Object.Active: true };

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
