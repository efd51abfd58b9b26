/*
 * Plays two tunes on the white keys, and reads the lines that follow each of them.
 */
namespace Duskwharf.Tests.LittleGames.Solutions;

internal sealed class PianoSolution() : Solution(12001400)
{
    public override void Play(Hand hand)
    {
        foreach (var tune in (string[])["2676", "55653232"])
        {
            hand.Wait(8);
            // Each digit ends the name of a key: '2' clicks Keys/White/Key2.
            foreach (var note in tune)
            {
                hand.Click("Keys/White/Key" + note);
                hand.Wait(0.8);
            }
            hand.Wait(8);
            hand.ReadLines();
        }
    }
}
