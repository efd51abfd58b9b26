namespace Duskwharf;

// Puzzles and views.
public static partial class ConsoleCommand
{
    public sealed class OpenLittleGame : ICommand
    {
        public static string Description => "格式: [OpenLittleGame] [游戏Id] 打开小游戏";

        public static void Command(string[] args)
        {
            if (TryRead<OpenLittleGame>(args[0], out var id))
                LittleGameManager.Instance.OpenGame(id);
        }
    }

    public sealed class ShowLittleGame : ICommand
    {
        public static string Description => "格式: [ShowLittleGame] [游戏Id1] [游戏Id2] [...] 查看小游戏存档状态";

        public static void Command(string[] args)
        {
            foreach (var word in args)
            {
                if (!TryRead<ShowLittleGame>(word, out var id))
                    return;
                Echo(Listing.Of(Need(LittleGameModel.Instance.GetNormalLittleGameDef(id), id)));
            }
        }
    }

    public sealed class OpenUI : ICommand
    {
        public static string Description =>
            "格式: [OpenUI] [Type] [是否保存当前打开界面] [是否隐藏当前界面] (1 任务 2 NPC档案 3 图文档案) 打开制定UI";

        public static void Command(string[] args)
        {
            if (args is [var type, var keep, var hide, ..] && int.TryParse(type, out var view) && bool.TryParse(keep, out var keeps) && bool.TryParse(hide, out var hides))
                UIManager.Instance?.OpenUI((UIType)view, null, keeps, hides);
            else
                Refuse<OpenUI>("OpenUI error params format");
        }
    }

    public sealed class CloseCurUI : ICommand
    {
        public static string Description => "[CloseCurUI] 关闭当前UI";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => UIManager.Instance?.HideCurUI();
    }
}
