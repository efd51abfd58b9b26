/*
 * Drives the story from the console: missions, events, conversations, movies and achievements, and
 * the place of an object in the level. Commands that take several ids run through ForEachId, which
 * refuses a bad word and goes on with the next. Those that take one id read it with TryRead or
 * Read, and most of these pass it through Need, so that an id without a row ends the command by an
 * exception that StartCommand shows. Managers and views do the work, and their answers choose the
 * text that is echoed.
 */
using Duskwharf.LevelEdit;

namespace Duskwharf;

// Missions, events, dialogues, movies, achievements, and what stands in the level.
public static partial class ConsoleCommand
{
    public sealed class GainMission : ICommand
    {
        public static string Description => "格式: [GainMission] [任务Id1] [任务Id2] [...] 领取任务";
        public static string Meaning => "GainMission MISSION...: gives her missions.";

        /// <summary>
        /// AddMission decides the wording alone. Both outcomes go through Echo, so a mission that
        /// was not added appears in yellow like the others, not in red.
        /// </summary>
        public static void Command(string[] args) => ForEachId<GainMission>(args, id =>
            Echo($"id : {id}{(MissionManager.Instance.AddMission(id) ? "任务添加成功" : "任务添加失败")}"));
    }

    public sealed class ShowMission : ICommand
    {
        public static string Description => "格式: [ShowMission] [任务Id1] [任务Id2] [...] 查看任务";
        public static string Meaning => "ShowMission MISSION...: shows the rows of missions, and how far she is.";

        /// <summary>
        /// An id without a row gets an error line and does not stop the ids behind it.
        /// </summary>
        public static void Command(string[] args) => ForEachId<ShowMission>(args, id =>
            _ = MissionModel.Instance.GetNormalMission(id) is { } row ? Echo(Listing.Of(row)) : EchoError($"id : {id} 任务不存在"));
    }

    public sealed class ComplateMission : ICommand
    {
        public static string Description => "格式: [ComplateMission] [任务Id1] [任务Id2] [...] 完成任务";
        public static string Meaning => "ComplateMission MISSION...: completes missions.";

        public static void Command(string[] args) => ForEachId<ComplateMission>(args, id =>
        {
            // The row is fetched first for two reasons: its name goes into both answers below, and
            // an id without a row never reaches MissionManager.
            if (MissionModel.Instance.GetNormalMission(id) is not { } row)
                EchoError($"id : {id}任务不存在");
            else if (MissionManager.Instance.ComplateMission(id, setProgress: true))
                Echo($"完成任务 id ： {id} 名字 : {row.Name}成功");
            else
                EchoError($"完成任务 id ： {id} 名字 : {row.Name} 失败");
        });
    }

    public sealed class PushGameEvent : ICommand
    {
        public static string Description => "格式: [PushGameEvent] [事件Id1] [事件Id2] [...] 压入事件";
        public static string Meaning => "PushGameEvent EVENT...: pushes events, as the story does.";

        public static void Command(string[] args) => ForEachId<PushGameEvent>(args, id =>
        {
            // The push comes before the lookup, which only chooses the answer. The listener
            // therefore gets the id whether or not the table has a row for it.
            NewEventListener.Push(id);
            _ = EventModel.GetNormalEventEx(id) is null ? ShowGameEventEx.SayUnknown(id) : Echo($"压入事件成功 id : {id}");
        });
    }

    public sealed class ShowGameEventEx : ICommand
    {
        public static string Description => "格式: [ShowGameEventEx] [事件Id1] [事件Id2] [...] 查看事件信息";
        public static string Meaning => "ShowGameEventEx EVENT...: shows the rows of events, and their states.";

        public static void Command(string[] args) => ForEachId<ShowGameEventEx>(args, id =>
            _ = EventModel.GetNormalEventEx(id) is { } row ? Echo(Listing.Of(row)) : SayUnknown(id));

        /// <summary>
        /// Returns what EchoError returns, so that it can be an arm of the conditional here and in
        /// PushGameEvent.
        /// </summary>
        internal static bool SayUnknown(int id) => EchoError($"没有查询到事件信息 : id {id}");
    }

    public sealed class OpenEventDebug : ICommand
    {
        public static string Description => "格式: [OpenEventDebug] [无参数] 打开事件Debug流程监控图";
        public static string Meaning => "OpenEventDebug: draws what follows from each event.";
        public static bool NeedsWords => false;

        /// <summary>
        /// Switches on the object that carries the view; where there is no view, nothing happens
        /// and nothing is said.
        /// </summary>
        public static void Command(string[] args) => EventLogicDebugView.Instance?.Object.Active = true;
    }

    public sealed class Dialog : ICommand
    {
        public static string Description => "格式: [Dialog] [对话id] 执行指定对话";
        public static string Meaning => "Dialog LINE: begins a conversation at that line.";

        public static void Command(string[] args)
        {
            // A word that is no number is refused by TryRead with the description. A number
            // without a row makes Need throw instead, but only when there is a UIManager, since
            // the arguments are not evaluated otherwise.
            if (TryRead<Dialog>(args[0], out var id))
                UIManager.Instance?.OpenUI(UIType.UI_DIALOG, Need(DialogModel.GetNormalDialogDefine(id), id).ID, isHideCurUI: true);
        }
    }

    public sealed class PlayMovie : ICommand
    {
        public static string Description => "格式: [PlayMovie] [MovieId] 播放指定动画";
        public static string Meaning => "PlayMovie MOVIE: plays it.";

        public static void Command(string[] args)
        {
            // The row is looked up before the scene changes, so an unknown movie leaves the
            // present scene alone.
            if (TryRead<PlayMovie>(args[0], out var id))
                MovieScenesManager.ChangeToMovieScene(Need(DataConfigContainer.Tables.GetLevelMovieByID(id), id).ID);
        }
    }

    public sealed class UnlockAchievement : ICommand
    {
        public static string Description => "格式：[UnLockAchive] [Acheve]";
        public static string Meaning => "UnlockAchievement ACHIEVEMENT: unlocks it.";

        public static void Command(string[] args)
        {
            // Read throws where TryRead would refuse, so the two failures here, a bad word and an
            // unknown id, both end in the catch of StartCommand, with a general line and then the
            // message.
            var id = Read<UnlockAchievement>(args[0]);
            AchievementManager.Instance.UnlockAchievement(Need(DataConfigContainer.Tables.GetAchievementAPIByID(id), id).ID);
        }
    }

    public sealed class ShowLevelObjectPosition : ICommand
    {
        public static string Description => "格式: [ShowLevelObjectPosition] [ObjectId] 显示物体位置";
        public static string Meaning => "ShowLevelObjectPosition OBJECT: tells where a thing of this level is, and whether it is shown.";

        public static void Command(string[] args)
        {
            if (!TryRead<ShowLevelObjectPosition>(args[0], out var id, "ObjectPos error params format"))
                return;
            // The pattern fails on null alone: an id that is not found and an entry without an
            // object both lead to the error. ActiveInScene is printed with the position, so an
            // object that is hidden can be found as well.
            if (LevelObjectInstanceManager.Instance.GetFromDic(id)?.Object is { Position: var at } found)
                Echo($"Active = {found.ActiveInScene} , position = ({at.X:F1}, {at.Y:F1}, {at.Z:F1})");
            else
                EchoError("Cannot find object,please check ObjectID.");
        }
    }
}
