/*
 * Reckons each frame's angle from the starting one, so that rounding errors do not add up.
 */
namespace Duskwharf;

public static class Turning
{
    /// <summary>Turns a thing evenly: anticlockwise for more than 0 degrees.</summary>
    public static IEnumerator TurnBy(this SceneObject thing, float degrees, float seconds)
    {
        var from = thing.LocalAngle;
        for (var passed = Clock.Step; passed < seconds; passed += Clock.Step)
        {
            thing.LocalAngle = from + degrees * passed / seconds;
            yield return null;
        }
        // The loop stops short of the full turn; with 0 seconds, this line alone turns it.
        thing.LocalAngle = from + degrees;
    }
}
