/*
 * Compares snapshots of the scene taken before and after a press. First it watches for a while to
 * learn what moves by itself, then it presses and looks again until something else differs or a
 * sound is added. Looking runs the game on, so the session has advanced when the answer comes.
 */
namespace Duskwharf.Tests.Support;

/// <summary>Sees whether anything answers a press: something moves or changes that was at rest, or something is heard.</summary>
internal sealed class Witness(HeadlessSession game, Func<IEnumerable<SceneObject>> whereToLook, Predicate<SceneObject> isLeftOut)
{
    private const int LooksBefore = 6, LooksAfter = 12, FramesBetween = 4;

    public bool SeesAnAnswerTo(Action press)
    {
        var (before, restless) = (Look(), new HashSet<SceneObject>());
        for (var look = 0; look < LooksBefore; look++)
        {
            game.Run(FramesBetween);
            // The left argument is read first, so the old look is compared with the new one, which
            // then takes its place.
            restless.UnionWith(Changes(before, before = Look()));
        }
        var sounds = game.Sounds.Count;
        press();
        for (var look = 0; look < LooksAfter; look++)
        {
            game.Run(FramesBetween);
            // Compared with the last look before the press, so slow changes add up, while restless
            // objects stay left out.
            if (game.Sounds.Count > sounds || Changes(before, Look()).Except(restless).Any())
                return true;
        }
        return false;
    }

    /// <summary>
    /// An object that is new has no earlier value and counts as changed; one that is gone counts
    /// too.
    /// </summary>
    private static IEnumerable<SceneObject> Changes(Dictionary<SceneObject, object> before, Dictionary<SceneObject, object> now) =>
        now.Where(seen => !seen.Value.Equals(before.GetValueOrDefault(seen.Key))).Select(static seen => seen.Key).Concat(before.Keys.Except(now.Keys));

    private Dictionary<SceneObject, object> Look()
    {
        var seen = new Dictionary<SceneObject, object>();
        foreach (var place in whereToLook())
            Note(place);
        return seen;

        void Note(SceneObject one)
        {
            // Returning here skips the children as well, so whatever gets hidden drops out of the
            // look.
            if (!one.Active || isLeftOut(one))
                return;
            var (image, sprite) = (one.Get<Image>(enabledOnly: true), one.Get<SpriteRenderer>(enabledOnly: true));
            seen[one] = (one.LocalPosition, one.LocalAngle, one.LocalScale, one.Get<Text>()?.Content, image?.ShownSprite, image?.Color, image?.Fill, sprite?.Sprite, sprite?.Color);
            foreach (var child in one.Children)
                Note(child);
        }
    }
}
