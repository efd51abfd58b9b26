using Duskwharf.LevelEdit;
using static Duskwharf.Tests.Support.Playing;

namespace Duskwharf.Tests.Support;

/// <summary>Whether the picture shows whom it is about.</summary>
internal static class Framing
{
    private static readonly Dictionary<int, HashSet<int>> speakers = [];

    /// <summary>In a level, and not in a film, a puzzle or somebody's thoughts about a place.</summary>
    public static bool Shows(DialogDefine line)
    {
        if (MovieScenesManager.IsInMovie || LittleGameViewEx.Instance is { Playing: not null } || Camera.Main is not { } camera)
            return true;
        return Speaker(line) is not { } figure || IsIn(camera, figure.Position.XY + new Vector2(0, 0.6f));
    }

    private static SceneObject? Speaker(DialogDefine line) => line.IsRole ? Ida.Root
        : Shown<NPCBase>().FirstOrDefault(npc => npc.MyNPCModelList.Exists(model => Speak(model.TalkEventID).Contains(line.Npcid)))?.Object;

    private static bool IsIn(Camera camera, Vector2 place) =>
        camera.ToScreen(place) / Screen.Size is { X: > 0.03f and < 0.97f, Y: > 0.03f and < 0.97f };

    /// <summary>Whoever says something after that event, but for her.</summary>
    private static HashSet<int> Speak(int evtId)
    {
        lock (speakers)
        {
            if (speakers.TryGetValue(evtId, out var known))
                return known;
            var (found, seen, open) = (new HashSet<int>(), new HashSet<int>(), new Stack<int>());
            if (EventModel.GetNormalEventEx(evtId) is { } row)
                open.Push(EventModel.FirstLineOf(row));
            while (open.TryPop(out var id))
            {
                if (!seen.Add(id) || DialogModel.GetNormalDialogDefine(id) is not { } line)
                    continue;
                if (line is { IsRole: false, Npcid: not 0 })
                    found.Add(line.Npcid);
                line.NextId.ForEach(open.Push);
            }
            return speakers[evtId] = found;
        }
    }
}
