/*
 * Registers the console's commands and runs typed lines. The constructor adds each command class
 * under its class name, wrapped so that a missing word brings up the description. ConsoleView
 * hands a finished line to StartCommand, which splits it, finds the command and catches whatever
 * it throws. The view also uses the list for completion and for the links in its text.
 */
using static Duskwharf.ConsoleCommand;

namespace Duskwharf;

/// <param name="Run">Gets the words behind the name.</param>
public sealed record CommandInfo(string Name, string Description, string Meaning, Action<string[]> Run);

/// <summary>Knows the console's commands and runs a typed line.</summary>
public sealed class ConsoleCtrl : ASingleTonClass<ConsoleCtrl>
{
    /// <summary>
    /// Keeps the order of adding, and ConsoleView relies on it: the number in a link is the place
    /// in this list, with Help at 0 and Cls at 1. A command not added in the constructor cannot be
    /// run, and a name added twice throws.
    /// </summary>
    private readonly OrderedDictionary<string, CommandInfo> commands = [];

    // The order of the help and of the completion list.
    public ConsoleCtrl()
    {
        Add<Help>();
        Add<Cls>();
        Add<ShowSystemLog>();
        Add<ShowArchiveOpen>();
        Add<GainMission>();
        Add<ShowMission>();
        Add<ComplateMission>();
        Add<PushGameEvent>();
        Add<ShowGameEventEx>();
        Add<ShowItemInfo>();
        Add<GetItemCount>();
        Add<GainItem>();
        Add<OpenLittleGame>();
        Add<ShowLittleGame>();
        Add<OpenEventDebug>();
        Add<ConsoleCommand.Dialog>();
        Add<UseItem>();
        Add<OpenHistoryView>();
        Add<AddNpcHistory>();
        Add<OpenUseItemView>();
        Add<OpenShowItemView>();
        Add<InquiryTest>();
        Add<PlayMovie>();
        Add<OpenUI>();
        Add<CloseCurUI>();
        Add<ShowLevelObjectPosition>();
        Add<ArchiveDebug>();
        Add<UnlockAchievement>();
        Add<ProbeView>();
        Add<OpenLaunchView>();
        Add<WatchLog>();
        Add<Note>();
    }

    /// <summary>By name. Case counts.</summary>
    public IReadOnlyDictionary<string, CommandInfo> Commands => commands;

    /// <summary>Words are parted by single blanks, so a second blank makes an empty word.</summary>
    public void StartCommand(string line)
    {
        // GainItem 12 3 gives three words, and the last two go to the command. Split returns at
        // least one word, so words[0] exists even for an empty line; a leading blank makes it
        // empty, and no command is found.
        var words = line.Split(' ');
        if (!commands.TryGetValue(words[0], out var command))
        {
            ConsoleView.Instance?.AddText($"<color=red>Not this Command [{line}]. You can input [Help]</color>");
            return;
        }
        // Read and Need end a command by throwing, so this catch is a normal way out as well as a
        // guard against failures in the game's own code.
        try
        {
            command.Run(words[1..]);
        }
        catch (Exception failure)
        {
            ConsoleView.Instance?.AddText("<color=red>Command Call Faild</color>");
            ConsoleView.Instance?.AddText($"<color=red>{failure.Message}</color>");
            Log.Exception(failure);
        }
    }

    /// <summary>Those whose names begin like that, in any case.</summary>
    public List<CommandInfo> GetSameTypeNames(string findText) =>
        [.. commands.Values.Where(command => command.Name.StartsWith(findText, StringComparison.OrdinalIgnoreCase))];

    public string GetCommandDescription(string name) => commands.GetValueOrDefault(name)?.Description ?? "";

    /// <summary>
    /// Thanks to the check in this wrapper, a command that needs words can use args[0] without
    /// testing the length. The word may still be empty, as when a blank follows the name.
    /// </summary>
    private void Add<T>()
        where T : ICommand => commands.Add(typeof(T).Name, new(typeof(T).Name, T.Description, T.Meaning, args =>
        {
            if (T.NeedsWords && Check(args))
                Echo(T.Description);
            else
                T.Command(args);
        }));
}
