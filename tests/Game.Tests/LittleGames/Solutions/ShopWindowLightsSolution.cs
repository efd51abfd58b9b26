/*
 * Stops seven coloured windows in whatever order they come, pressing the switch when one both
 * shines and stands at its light. A set keeps those that are stopped and leaves them out of the
 * search. At the end it asserts that the reward came once and that InOrder is shown.
 */
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.LittleGames.Solutions;

/// <summary>Watches the window whose frame shines, and stops it at its light.</summary>
internal sealed class ShopWindowLightsSolution() : Solution(12009321)
{
    private const int Reward = 12009320;

    /// <summary>
    /// The names are parts of scene paths, so their spelling must match the objects.
    /// </summary>
    private static readonly string[] rainbow = ["Red", "Orange", "Yellow", "Green", "Syan", "Blue", "Violet"];

    public override int Level => 1104;

    public override bool IsInLevel => true;

    public override void Play(Hand hand)
    {
        var stopped = new HashSet<string>();
        while (stopped.Count < rainbow.Length)
        {
            var window = "";
            hand.Until(() => !IsAtItsLight(window));
            // The condition assigns window at each check, so the one that ended the wait is known
            // afterwards.
            hand.Until(() => IsAtItsLight(window = rainbow.FirstOrDefault(one => !stopped.Contains(one) && Shines(one), "")));
            if (hand.HasMouse)
                hand.Click("SistersLights/Switch");
            else
                hand.Press("e");
            hand.Wait(0.4);
            // A stop counts only if the window still shines after the wait, or else it is tried
            // again. The seventh counts without that.
            if (stopped.Count == rainbow.Length - 1 || Shines(window))
                stopped.Add(window);
        }
        hand.Wait(1.5);
        Assert.Equal((1, true), (Triggers(Reward), IsShown("SistersLights/InOrder")));

        bool Shines(string window) => hand.Find($"SistersLights/{window}/Glow").Need<SpriteRenderer>().Color.A > 0.5f;

        bool IsAtItsLight(string window) => window != "" && hand.Find($"SistersLights/{window}/ColourDancer/{window}").Active;
    }
}
