/*
 * Plays a card game until its closing dialog is up. Each pass of the loop waits for the end, the
 * question whether to play again, or her turn, and answers what it finds. Below 16 points she
 * takes Hit, from 16 on Stand.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class TwentyOneSolution() : Solution(12005100)
{
    private const int Careful = 16;

    // The banker must beat her, so she stands early; and a lost match is played again.
    public override void Play(Hand hand)
    {
        while (true)
        {
            hand.Until(() => IsAsked(hand) || IsOver || IsMyTurn(hand));
            if (IsOver)
                return;
            // This must come before the points are parsed, since only IsMyTurn makes sure that
            // they are there.
            if (IsAsked(hand))
                hand.Click("Screen/Option/Panel/Again");
            else if (hand.HasMouse)
                hand.Click(int.Parse(hand.Text("Screen/Ida/Points")) < Careful ? "Screen/Plate/Hit" : "Screen/Plate/Stand");
            else
                hand.Press(int.Parse(hand.Text("Screen/Ida/Points")) < Careful ? "e" : "g");
            hand.Wait(0.3);
        }
    }

    /// <summary>
    /// A missing manager or view fails the pattern, and so counts as not over.
    /// </summary>
    private static bool IsOver => LittleGameDialogManager.Instance is { GameDialogView.Object.ActiveInScene: true };

    private static bool IsAsked(Hand hand) => hand.Find("Screen/Option").Active;

    private static bool IsMyTurn(Hand hand) => !hand.Find("Screen/Plate/Hit").Need<CustomUIButton>().IsLoseControl && hand.Text("Screen/Ida/Points") is not ("" or "0");
}
