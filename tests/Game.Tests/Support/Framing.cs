using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Support;

internal static class Framing
{
    private const float Rim = 0.03f;

    /// <summary>Whoever says it is in the picture. Films have figures and cameras of their own, and a puzzle lies over the level.</summary>
    public static bool ShowsWhoSays(DialogDefine line)
    {
        if (MovieScenesManager.IsInMovie || LittleGameViewEx.Instance is { Playing: not null } || Camera.Main is not { } camera)
            return true;
        var figures = line.IsRole ? [Ida.Root] : Shown<NPCBase>().Where(npc => npc.NpcId == line.Npcid).Select(static npc => npc.Object).ToList();
        return figures is [] || figures.Exists(figure => camera.ToScreen(figure.Position.XY + Role.CenterToPivot.XY) / Screen.Size is { X: > Rim and < 1 - Rim, Y: > Rim and < 1 - Rim });
    }
}
