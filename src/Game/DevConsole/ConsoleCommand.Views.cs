/*
 * Opens puzzles and views, tells the state of puzzles, and lists how the controls of a view are
 * bound. The commands check their words and then hand over to LittleGameManager, UIManager or
 * StageManager. ProbeView is the exception: it walks the objects of the scene itself and may add
 * components to them.
 */
namespace Duskwharf;

// Puzzles and views.
public static partial class ConsoleCommand
{
    public sealed class OpenLittleGame : ICommand
    {
        public static string Description => "格式: [OpenLittleGame] [游戏Id] 打开小游戏";
        public static string Meaning => "OpenLittleGame PUZZLE: opens it.";

        public static void Command(string[] args)
        {
            if (TryRead<OpenLittleGame>(args[0], out var id))
                LittleGameManager.Instance.OpenGame(id);
        }
    }

    public sealed class ShowLittleGame : ICommand
    {
        public static string Description => "格式: [ShowLittleGame] [游戏Id1] [游戏Id2] [...] 查看小游戏存档状态";
        public static string Meaning => "ShowLittleGame PUZZLE...: tells what the save knows of puzzles.";

        public static void Command(string[] args)
        {
            // Unlike ForEachId, this loop ends at the first bad word: ShowLittleGame 3 x 5 shows
            // 3, refuses x and does not reach 5. An id without a row ends it too, through Need.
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
        public static string Meaning => "OpenUI VIEW KEEP HIDE: opens a view (1 missions, 2 files on people, 3 papers). true or false: keep the present one, hide it.";

        public static void Command(string[] args)
        {
            // One refusal covers too few words and any word that cannot be read. OpenUI 2 false
            // true opens view 2, does not keep the present one and hides it. The switches take
            // true or false in any case, but not 1 or 0, and the view number is cast without a
            // check of its range.
            if (args is [var type, var keep, var hide, ..] && int.TryParse(type, out var view) && bool.TryParse(keep, out var keeps) && bool.TryParse(hide, out var hides))
                UIManager.Instance?.OpenUI((UIType)view, null, keeps, hides);
            else
                Refuse<OpenUI>("OpenUI error params format");
        }
    }

    public sealed class ProbeView : ICommand
    {
        public static string Description => "格式: [ProbeView] [对象名] 列出界面中的控件，以及各自怎样绑定";
        public static string Meaning => "ProbeView OBJECT: lists the controls of a view, and what each is bound to.";

        public static void Command(string[] args)
        {
            // Just the first word is searched for, so a name with a blank in it cannot be given
            // whole.
            if (Scene.FindAny(args[0]) is not { } view)
            {
                Refuse<ProbeView>($"There is no \"{args[0]}\".");
                return;
            }
            foreach (var widget in view.AndAllBelow())
            {
                // A control without a DataContext gets one, and it stays there after the command;
                // probing thus changes the view.
                var context = widget.Get<DataContext>() ?? widget.Add<DataContext>();
                // Detect has to run before the context is asked and printed, as a context just
                // added has not looked at its control yet.
                context.Detect();
                if (context.NeedBindProperty())
                    Echo($"{widget.Path}  {context.Type}  {context.SyncType}  {context.BindType}");
            }
        }
    }

    public sealed class OpenLaunchView : ICommand
    {
        public static string Description => "格式: [OpenLaunchView] [无参数] 打开启动界面，按编号进入关卡";
        public static string Meaning => "OpenLaunchView: lets a level be chosen by its number.";
        public static bool NeedsWords => false;

        public static void Command(string[] args)
        {
            // The console closes first, so that its OnDeactivate gives back the control it took
            // before the launch view is set up.
            ConsoleView.Instance?.Object.Active = false;
            StageManager.Instance.Init();
        }
    }

    public sealed class CloseCurUI : ICommand
    {
        public static string Description => "[CloseCurUI] 关闭当前UI";
        public static string Meaning => "CloseCurUI: closes the present view.";
        public static bool NeedsWords => false;

        public static void Command(string[] args) => UIManager.Instance?.HideCurUI();
    }
}
