using Duskwharf.LevelEdit;
using Duskwharf.Tests.Story;
using static Duskwharf.Tests.Support.Playing;
using static Duskwharf.Tests.Support.Sleuth;

namespace Duskwharf.StoryPlay;

/// <summary>What is seen of a level.</summary>
internal static class Scenery
{
    // Uneven, so that nothing which swings or blinks is met twice in the same place.
    private static readonly double[] pauses = [0.37, 1.13, 2.3];

    /// <summary>Only what rests, since two games may differ in all else. It takes some seconds.</summary>
    public static IEnumerable<(string What, string How)> Look(HeadlessSession game)
    {
        var seen = Now();
        foreach (var pause in pauses)
        {
            game.RunSeconds(pause);
            var now = Now();
            seen = seen.Where(one => now.GetValueOrDefault(one.Key) == one.Value).ToDictionary();
        }
        return seen.Select(static one => (one.Key, one.Value));
    }

    // The words hide what is below them.
    private static string View => MovieScenesManager.IsInMovie || LittleGameViewEx.Instance is { Playing: not null } || Camera.Main is not { } camera ? ""
        : FormattableString.Invariant($"half height {camera.ViewHalfHeight:0.0}, her feet at {camera.ToScreen(Ida.GetPosition().XY).Y / Screen.Height:0.00}");

    private static Dictionary<string, string> Now()
    {
        var seen = new Dictionary<string, string> { ["level"] = $"{LevelManager.Instance.LevelId}" };
        if (Talk?.CurrentDialog is { } line)
            seen[$"view at line {line.ID}"] = View;
        if (LevelManager.Instance.GetNowLevel() is { } level)
            Note(level, "", seen);
        return seen;
    }

    // Where the camera rests depends on where she came from, and some things go with it, as prompts, panels and her helper go with her. What a line
    // carries past is dealt by chance, and what is played against somebody or a clock begins anew.
    private static bool IsLeftOut(SceneObject thing) => thing.All<Component>().Exists(static one =>
        one is CameraControl or Parallax or WaterEx or OperationTip or Rect or Robot or ElectromagneticGripper or LevelSequence or PromptAdjustmentGameManager);

    private static void Note(SceneObject parent, string path, Dictionary<string, string> seen)
    {
        foreach (var (place, thing) in parent.Children.Index())
        {
            if (IsLeftOut(thing))
                continue;
            var name = $"{path}/{thing.Name}#{place}";
            if (!thing.Active)
                seen[name] = "hidden";
            else if (thing.Get<SpriteRenderer>() is { Sprite: { } picture })
                seen[name] = FormattableString.Invariant($"{picture.Name} at {thing.Position.X:0.0} {thing.Position.Y:0.0}");

            // People step aside for her, and look after her.
            if (thing.Active && thing.Get<NPCBase>() is null && thing.Get<Outfit>() is null)
                Note(thing, name, seen);
        }
    }
}
