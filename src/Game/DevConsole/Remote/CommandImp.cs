/*
 * Holds the static methods that CommandService finds by their CommandInfo attribute and calls with
 * the words of a received line; a command's parameters are texts, null where the word is missing.
 * Some act on the game directly, such as State on EventModel, while others, such as LoadGame and
 * PlusItem, hand a name and up to three words to RemoteCommand, which runs a command of the
 * in-game console. StartGameTask has no attribute: it is a coroutine that chains several of these
 * methods with waits between them.
 */
using System.Text;
using Duskwharf.ExtensionX;

namespace Duskwharf;

/// <summary>What the remote console can do. Answers go to the log, which the client sees.</summary>
public static class CommandImp
{
    // Events and items that "state2", "game2" and "item" stand for. The numbers are fixed, though no table has a row for any of
    // them today: what lacks one is named in the answer.
    private static readonly (int Event, EventState State)[] stateShortcuts =
    [
        (241155, EventState.Activity),
        (241271, EventState.Activity),
        (241154, EventState.Activity),
        (241275, EventState.Activity),
        (241035, EventState.Activity),
        (241038, EventState.Activity),
        (241034, EventState.InActivity),
        (241042, EventState.state0),
        (241465, EventState.InActivity),
        (241217, EventState.Activity),
    ];

    /// <summary>
    /// The empty key serves "item" without a word, and gives the same three items as "1".
    /// </summary>
    private static readonly Dictionary<string, int[]> itemShortcuts = new()
    {
        [""] = [30230103, 30230104, 30230105],
        ["1"] = [30230103, 30230104, 30230105],
        ["2"] = [30251302, 30251303, 30251304, 30251306],
        ["3"] = [30210401, 30210301, 30210501, 30210504],
    };

    [CommandInfo("game")]
    public static void LoadGame(string? id) => RemoteCommand("OpenLittleGame", id, null, null);

    [CommandInfo("event")]
    public static void PushEvt(string? id) => RemoteCommand("PushGameEvent", id, null, null);

    [CommandInfo("state2")]
    public static void State2()
    {
        // The numbers are turned into text because State parses what a client would type; each
        // shortcut so gets its own answer in the log.
        foreach (var (id, state) in stateShortcuts)
            State($"{id}", $"{(int)state}");
    }

    [CommandInfo("game2")]
    public static void Game2() => PushEvt("141129");

    /// <summary>Needs both numbers: a state that is left out must not become the unknown one in a save.</summary>
    [CommandInfo("state")]
    public static void State(string? id, string? state)
    {
        // Both texts must parse before anything is changed: "state 241155" alone leaves the second
        // null, so only the expected form is logged.
        if (!int.TryParse(id, out var evtId) || !int.TryParse(state, out var number))
        {
            Debugger.LogWarning("格式: state [事件Id] [状态]");
            return;
        }
        // Set first and read back below, so the answer shows what the model holds and not what was
        // typed.
        EventModel.Instance.SetEventState(evtId, (EventState)number);
        if (EventModel.GetNormalEventEx(evtId) is null)
            ConsoleCommand.ShowGameEventEx.SayUnknown(evtId);
        else
            Log.Info($"设置状态:{id} : {EventModel.Instance.GetEventState(evtId)}");
    }

    [CommandInfo("printstate")]
    public static void PrintState(string? id) => Log.Info($"状态:{id} : {EventModel.Instance.GetEventState(int.TryParse(id, out var evtId) ? evtId : 0)}");

    [CommandInfo("close_game")]
    public static void CloseGame() => LittleGameViewEx.ClosePuzzle();

    [CommandInfo("item")]
    public static void PlusItem(string? set)
    {
        // "item 2" runs GainItem four times, once for each id, and RemoteCommand drops the empty
        // last word. A set without a key, such as "9", gives nothing and no message.
        foreach (var id in itemShortcuts.GetValueOrDefault(set ?? "", []))
            RemoteCommand("GainItem", $"{id}", "1", "");
    }

    [CommandInfo("dis")]
    public static void Disconnect() => CommandService.Instance?.Disconnect();

    [CommandInfo("select_lang", "选择语言")]
    public static void SelectLang()
    {
        // Without that object, or without the component on it, nothing happens and StartGameTask
        // simply goes on.
        if (Scene.Find("ChineseSimplified")?.Get<LanguageSelectItem>() is not { } entry)
            return;
        entry.Select();
        entry.Click();
    }

    /// <param name="active">Anything but "true" hides the object.</param>
    [CommandInfo("set_active", "设置游戏对象是否显示")]
    public static void SetActive(string? objName, string? active) => Scene.FindAny(objName ?? "")?.Active = bool.TryParse(active, out var shown) && shown;

    [CommandInfo("print", "打印当前场景的所有对象")]
    public static void PrintHierarchy(string? objName)
    {
        // The lines are gathered and logged at once, so the client gets one entry with one time
        // instead of one for each object.
        var text = new StringBuilder();
        if (string.IsNullOrEmpty(objName))
        {
            text.Append("当前场景对象\n");
            foreach (var scene in Scenes.Loaded)
            {
                text.Append($"---------Scene-------->{scene.Name}\n");
                foreach (var top in scene.Roots)
                    text.Append($" - {top.Name}\n");
            }
        }
        else if (Scene.FindAny(objName) is { } found)
        {
            text.Append("当前选择对象结构\n");
            foreach (var one in found.AndAllBelow())
                text.Append(one == found ? found.Name : $"{found.Name}/{ObjectHelp.GetSceneObjectPath(one, found)}").Append('\n');
        }
        else
        {
            text.Append($"未找到：{objName}\n");
        }
        Log.Info($"{text}");
    }

    /// <summary>Runs a command of the console in the game.</summary>
    [CommandInfo("cmd", "内接控制台")]
    public static void RemoteCommand(string? name, string? first, string? second, string? third)
    {
        if (name is null || !ConsoleCtrl.Instance.Commands.TryGetValue(name, out var command))
        {
            Debugger.LogWarning("无效命令!");
            return;
        }
        // Nulls and empty words are left out and later ones move up, so "a", "" and "b" reach the
        // command as two words.
        string[] words = [.. new[] { first, second, third }.OfType<string>().Where(word => word != "")];
        Guard.Run(command.Run, words);
    }

    /// <summary>A new game up to an open puzzle, for scripted runs.</summary>
    public static IEnumerator StartGameTask(int gameId)
    {
        // The fixed waits add up to 16.5 seconds, 13 of them between the call that loads the scene
        // and the items.
        SelectLang();
        yield return Wait.Seconds(0.5f);
        SetActive("Canvas/Notice_Tips", "false");
        yield return Wait.Seconds(1);
        // Needs at least one row in the chapter table, and comes before the game scene is loaded.
        ChapterManager.Instance.LoadChapterInfoInArchive(DataConfigContainer.Tables.Chapter[0].ID);
        AudioManager.Instance?.IsClickStart = true;
        SceneLoader.LoadScene(SceneLoader.Game);
        ArchiveManager.Instance.MainArchive.PlayTimes++;
        yield return Wait.Seconds(1);
        yield return Wait.Seconds(12);
        PlusItem("1");
        yield return Wait.Seconds(2);
        RemoteCommand("OpenLittleGame", $"{gameId}", "", "");
    }
}
