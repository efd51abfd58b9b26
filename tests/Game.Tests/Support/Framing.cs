using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Support;

internal static class Framing
{
    private const float Rim = 0.03f;

    /// <summary>The part of a portrait's frame, in its middle, through which nothing can be seen.</summary>
    private const float Bust = 0.5f;

    /// <summary>So long the camera takes to come to whoever speaks.</summary>
    private const int MostFrames = 90;

    public static void AssertShowsWhoSays(HeadlessSession e, DialogDefine line)
    {
        for (var frame = 0; !ShowsWhoSays(line); frame++, e.Step())
            Assert.True(frame < MostFrames, $"Nobody sees who says \"{LocalizationManager.Instance.GetCurLocal(line.Text)}\".");
    }

    /// <summary>
    /// Whoever says it is in the picture, and not behind the words or the portrait. Films have figures and cameras of their own, and a puzzle lies
    /// over the level.
    /// </summary>
    public static bool ShowsWhoSays(DialogDefine line)
    {
        if (MovieScenesManager.IsInMovie || LittleGameViewEx.Instance is { Playing: not null } || Camera.Main is not { } camera)
            return true;
        var figures = line.IsRole ? [Ida.Root] : Shown<NPCBase>().Where(npc => npc.NpcId == line.Npcid).Select(static npc => npc.Object)
            .Concat(Shown<Outfit>().Where(outfit => outfit.IsOn(line.IconPath)).Select(static outfit => outfit.Object)).ToList();
        var panels = Shown<Conversation>().Select(static bubble => bubble.Object.Need("Panel")).ToList();
        var covered = panels.ConvertAll(static panel => panel.Rect.Bounds);

        // At the end of a place she may stand behind her own, which shows her as well.
        if (!line.IsRole)
            covered.AddRange(panels.Select(static panel => panel.Need("Right/Portrait").Rect.Bounds).Select(static frame => frame.Grown(-(1 - Bust) / 2 * frame.Width)));
        return figures is [] || figures.Exists(figure => IsClear(camera.ToScreen(figure.Position.XY + Role.CenterToPivot.XY)));

        bool IsClear(Vector2 place) => place / Screen.Size is { X: > Rim and < 1 - Rim, Y: > Rim and < 1 - Rim } && !covered.Exists(one => one.Contains(place));
    }
}
