/*
 * Checks the outline shader from both sides: a sprite drawn with it must lie where something
 * answers, and a tip that is offered must have something drawn for it. Both tests go through the
 * levels, let each settle, compare the seen boxes of sprites with the boxes of tips, and collect
 * the paths of whatever fails for one assertion at the end.
 */
using Duskwharf.LevelEdit;
using Duskwharf.Tests.Story.Roads;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Levels;

/// <summary>Whatever is drawn with an edge to show looks as if it could be worked, and answers whoever tries.</summary>
public sealed class InvitationTests
{
    /// <param name="chapter">Its place in the story, from 1.</param>
    /// <param name="levels">Where she can go in it. With none, everywhere.</param>
    [Theory]
    [InlineData(1, MailQuay, KnuckleLight)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5, MailQuay)]
    public void WhateverInvitesAHandAnswers(int chapter, params int[] levels)
    {
        using var e = Road.To(chapter).Open();
        var dumb = new List<string>();
        foreach (var level in DataConfigContainer.Tables.Level.Where(level => levels is [] || levels.Contains(level.ID)))
        {
            Global.Init!.ChangeLevel(level.ID, true, new(9999, 9999, 0));
            e.RunUntil(() => LevelManager.Instance.LevelId == level.ID && Global.Init!.IsLevelShown, maxFrames: 1200);
            e.Settle();
            // Asked again after settling, since what happens on arrival may have taken her to
            // another level, whose things would be reported under the wrong name.
            if (LevelManager.Instance.LevelId != level.ID)
                continue;
            var place = LevelManager.Instance.GetNowLevel()!;
            var tips = place.AllBelow<OperationTip>(inactiveToo: true).FindAll(static tip => tip.CanBeUsed);
            var boxes = tips.ConvertAll(static tip => tip.ThingInView);
            // Sprites without a picture or fully transparent are left out, as they show no edge to
            // anybody.
            foreach (var sprite in place.AllBelow<SpriteRenderer>(enabledOnly: true).Where(static sprite => sprite is { Sprite: not null, Color.A: > 0 } && sprite.Material.Shader == Shader.Outline && !IsMoving(sprite)))
            {
                // The middle of the sprite decides. It has to lie in the box of a usable tip, or
                // there must be a Detail at that point. The path is cut after the first slash from
                // index 10 on: "LevelRoot/MailQuay(Clone)/Pim" becomes "Pim".
                if (!boxes.Exists(box => box.Contains(sprite.SeenBounds.Center)) && Detail.At(sprite.SeenBounds.Center) is null)
                    dumb.Add($"{level.Resource}: {sprite.Object.Path[(sprite.Object.Path.IndexOf('/', 10) + 1)..]}");
            }
        }
        Assert.True(dumb.Count == 0, string.Join('\n', dumb));

        // What hangs from the furnace's grippers.
        static bool IsMoving(SpriteRenderer sprite) => sprite.Object.Name == "Load";
    }

    /// <summary>Ways are painted with their place, and a smell is not seen. One prompt may be about several things.</summary>
    [Fact]
    public void WhateverIsOfferedIsDrawn()
    {
        // Verbs whose tips are left out of the check.
        string[] unseen = [.. Travels.Verbs, "Jump", "Sniff"];
        using var e = Start().ToMenu();
        var bare = new List<string>();
        foreach (var level in DataConfigContainer.Tables.Level.ToList())
        {
            Shortcuts.StartIn(level.ID);
            e.UntilLevelIsSeen().PastTheLanding().Settle();
            var place = LevelManager.Instance.GetNowLevel()!;
            // The middles of outlined sprites anywhere in the level, for tips whose thing is drawn
            // by an object that is not below their listener.
            var edged = Sprites(place).Where(static sprite => sprite.Material.Shader == Shader.Outline).Select(static sprite => sprite.SeenBounds.Center).ToList();
            // A tip is bare only if three searches fail: no sprite in what it frames, none below
            // its listener, and no outlined middle within its box.
            bare.AddRange(place.AllBelow<OperationTip>(inactiveToo: true).Where(tip => tip.Object.Parent!.ActiveInScene && !unseen.Contains(Sleuth.VerbOf(tip)))
                .Where(tip => !Sprites(tip.Framed).Any() && !Sprites(((Component)tip.Object.GetAbove<IOperationListener>()!).Object).Any() && !edged.Exists(tip.ThingInView.Contains))
                .Select(tip => $"{level.Resource}: {tip.Object.Path[(tip.Object.Path.IndexOf('/', 10) + 1)..]}"));
        }
        Assert.True(bare.Count == 0, string.Join('\n', bare));

        // A tip may frame nothing, and then there are simply no sprites. Inactive ones count too,
        // as they can be shown later.
        static IEnumerable<SpriteRenderer> Sprites(SceneObject? thing) => (thing?.AllBelow<SpriteRenderer>(inactiveToo: true) ?? []).Where(static sprite => sprite.Sprite is not null);
    }
}
