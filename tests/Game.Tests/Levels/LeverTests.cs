/*
 * Goes through every level in the tables, works each lever, wheel or the like whose prompt has one
 * of the listed verbs, and collects those that make no sound or look the same afterwards. Look and
 * Heard are taken before and after each operation and compared. All failures are gathered and
 * reported together at the end, with their paths.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.LittleGames;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

public sealed class LeverTests
{
    // Whoever fails at this one has to try again, which has tests of its own.
    private const string BrakeOfTheDynamo = "Grip";

    /// <summary>
    /// Compared with the prompt's text in the current language, so they match only while the
    /// session runs in English.
    /// </summary>
    private static readonly string[] verbs = ["Pull", "Turn", "Shift the lever", "Let the ladder down", "Ring for a break"];

    [Fact]
    public void WhatIsMovedByHandInALevelIsSeenAndHeardToMove()
    {
        using var e = Start().In(MailQuay);
        var (tried, dead) = (0, new List<string>());
        foreach (var level in DataConfigContainer.Tables.Level.ToList())
        {
            Global.Init!.ChangeScene(level.ID, true, Vector3.Zero);
            e.RunSeconds(0.5);
            e.UntilLevelIsSeen().Settle();
            foreach (var tip in LevelManager.Instance.GetNowLevel()!.AllBelow<OperationTip>(inactiveToo: true))
            {
                // A prompt counts only if a component above it takes operations; that component is
                // then worked directly, without walking her there.
                if (tip.Object.GetAbove<IOperationListener>() is not Component lever || lever.Object.Name == BrakeOfTheDynamo
                    || !verbs.Contains(LocalizationManager.Instance.GetCurLocal(tip.Object.Need<UILocalizer>("Plate/Verb").LocalizerID)))
                    continue;
                var (before, sounds) = (Look(lever), Heard());
                ((IOperationListener)lever).SendOperationType(OperationType.Research);
                var isHeard = false;
                // Listens at 30 points over 120 frames, as a short sound may be over before the
                // end. A source that was already playing beforehand does not count.
                for (var i = 0; i < 30; i++)
                {
                    e.Run(4);
                    isHeard |= Heard().Except(sounds).Any();
                }

                // Some open a view, in which it is turned.
                if (Sleuth.IsFree)
                {
                    tried++;
                    if (!isHeard || Look(lever).SetEquals(before))
                        dead.Add($"{lever.Object.Path}{(isHeard ? "" : ", without a sound")}");
                }
                e.ReadLines();
                // Whatever the operation opened has to be closed again, or she would not be free
                // for the next one.
                for (var pages = 0; pages < 3 && !Sleuth.IsFree; pages++)
                    e.Press("escape").RunSeconds(1);
                e.Settle();
            }
        }
        // More than ten must have been tried, since an empty list of failures would also come from
        // a filter that matches nothing.
        Assert.True(tried > 10 && dead is [], string.Join('\n', dead));
    }

    // Not that of a notice, which may come of it.
    private static HashSet<AudioSource> Heard() => [.. Scenes.Loaded.SelectMany(static scene => scene.Roots).SelectMany(static root => root.AllBelow<AudioSource>())
        .Where(static source => source.IsPlaying && source.Object.GetAbove<Canvas>() is null)];

    /// <summary>
    /// Describes each sprite beneath the lever's parent, so parts beside the lever count too.
    /// Angles are rounded to whole degrees and positions to tenths, which keeps tiny movements from
    /// passing as a change.
    /// </summary>
    private static HashSet<string> Look(Component lever) => [.. lever.Object.Parent!.AllBelow<SpriteRenderer>().Select(static part =>
        $"{part.Object.Path} {part.Sprite?.Name} {part.Object.Angle:0} {part.Object.Position.X:0.0} {part.Object.Position.Y:0.0} {part.Color.A:0.0}")];
}
