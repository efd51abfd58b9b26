/*
 * Commands that serve the console itself: help, clearing, the two log displays, notes written to a
 * file, and two about the saves. ConsoleCtrl reads the texts of each class and calls its Command
 * with the words behind the name. Answers go through Echo or Refuse, which write to the console
 * view and to the log alike. A class that leaves NeedsWords at true gets at least one word, since
 * ConsoleCtrl answers an empty list or a leading ? with the description.
 */
using System.Globalization;
using Duskwharf.ExtensionX;
using Duskwharf.Quorvane.Utility;

namespace Duskwharf;

// The console itself, and saving.
public static partial class ConsoleCommand
{
    public sealed class Help : ICommand
    {
        public static string Description => "<color=blue>打印所有命令</color>";
        public static string Meaning => "Lists all commands.";
        public static bool NeedsWords => false;

        public static void Command(string[] args)
        {
            // Help leaves itself out. The rest come in the order in which ConsoleCtrl adds them,
            // which Values keeps.
            foreach (var command in ConsoleCtrl.Instance.Commands.Values.Where(command => command.Name != nameof(Help)))
            {
                Echo(command.Description);
                Echo(command.Meaning);
            }
        }
    }

    public sealed class Cls : ICommand
    {
        public static string Description => "格式: [Cls] [无参数] 清理当前屏幕对话";
        public static string Meaning => "Cls: clears the console.";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => ConsoleView.Instance?.ClearDialog();
    }

    public sealed class ShowSystemLog : ICommand
    {
        public static string Description => "格式: [ShowSystemLog] [1 or 0] 屏蔽系统日志 0 关闭 1 开启";
        public static string Meaning => "ShowSystemLog 1|0: shows the log in the console, or no longer.";

        public static void Command(string[] args)
        {
            // Just these two exact words pass. 01, true, or the empty word that a second blank
            // makes are refused, and the setting stays as it was.
            if (args[0] is not ("0" or "1"))
            {
                Refuse<ShowSystemLog>("ShowSystemLog params invalidity");
                return;
            }
            ConsoleView.Instance?.ShowSystemLog = args[0] == "1";
            Echo(args[0] == "1" ? "系统日志显示开启" : "系统日志显示关闭");
        }
    }

    public sealed class WatchLog : ICommand
    {
        public static string Description => "格式: [WatchLog] [1 or 0] 游玩时在画面上显示日志 0 关闭 1 开启";
        public static string Meaning => "WatchLog 1|0: shows the log on the screen of play, or no longer.";

        /// <summary>
        /// Read throws on a word that is no number, and StartCommand shows the message. Any number
        /// but 1 turns the display off, so 2 works like 0.
        /// </summary>
        public static void Command(string[] args) => OnScreenLog.Show(Read<WatchLog>(args[0]) == 1);
    }

    public sealed class Note : ICommand
    {
        private const string FileName = "Notes.txt";

        public static string Description => $"格式: [Note] [文字] 把文字连同时间、关卡和位置记入存档旁的 {FileName}";
        public static string Meaning => "Note WORDS: notes them beside the save, with the time, the level and her place.";

        public static void Command(string[] args)
        {
            // Without a role the note is still written, with the place (0.0, 0.0).
            var at = RoleManager.Instance?.GetRole()?.GetPosition() ?? Vector3.Zero;
            var place = string.Create(CultureInfo.InvariantCulture, $"{Clock.Local:yyyy-MM-dd HH:mm}  {LevelManager.Instance.LevelId}  ({at.X:F1}, {at.Y:F1})");
            // Joining by single blanks undoes the split of StartCommand, so two blanks typed
            // between words are both kept.
            FileRecorder.WriteInfo(Path.Combine(Files.Persistent, FileName), $"{place}  {string.Join(' ', args)}\n");
            Echo($"{FileName}: {place}");
        }
    }

    public sealed class ShowArchiveOpen : ICommand
    {
        public static string Description => "格式: [ShowArchiveOpen] 查看存档是否开启";
        public static string Meaning => "ShowArchiveOpen: tells whether the game can be saved now.";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => Echo($"存档系统开关状态 : {SavesAtRest.CanGoOnFromHere}");
    }

    public sealed class ArchiveDebug : ICommand
    {
        public static string Description => "格式: [ArchiveDebug] 1";
        public static string Meaning => "ArchiveDebug 1|0: sets a flag of the saves, which nothing reads yet.";

        public static void Command(string[] args) => PlayerSys.Instance.ArchiveDebug = Read<ArchiveDebug>(args[0]) == 1;
    }
}
