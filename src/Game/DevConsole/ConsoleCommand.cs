namespace Duskwharf;

/// <summary>A command of the console, which has the name of its class. <see cref="ConsoleCtrl"/> lists them.</summary>
public interface ICommand
{
    /// <summary>What it expects and does.</summary>
    static abstract string Description { get; }

    /// <summary>The same in English, for <see cref="ConsoleCommand.Help"/>.</summary>
    static abstract string Meaning { get; }

    /// <summary>Without any, it only shows its description.</summary>
    static virtual bool NeedsWords => true;

    static abstract void Command(string[] args);
}

/// <summary>Holds the commands, by what they are about, and what all of them share.</summary>
public static partial class ConsoleCommand
{
    /// <summary>Whether somebody asks for help.</summary>
    public static bool Check(string[] args) => args is [] or ["?", ..];

    public static bool Echo(string text)
    {
        ConsoleView.Instance?.AddText($"<color=yellow>{text}</color>");
        Log.Info(text);
        return true;
    }

    public static bool EchoError(string text)
    {
        ConsoleView.Instance?.AddText($"<color=red>{text}</color>");
        Log.Error(text);
        return true;
    }

    /// <summary>Says what is wrong with the words, and what was expected.</summary>
    private static void Refuse<T>(string error)
        where T : ICommand => EchoError($"{error}  {T.Description}");

    /// <param name="error">With none, the one that most commands use.</param>
    private static bool TryRead<T>(string word, out int number, string? error = null)
        where T : ICommand
    {
        if (int.TryParse(word, out number))
            return true;
        Refuse<T>(error ?? $"{typeof(T).Name} error params format");
        return false;
    }

    /// <summary>Ends the command when the word is no number.</summary>
    private static int Read<T>(string word)
        where T : ICommand => int.TryParse(word, out var number) ? number : throw new FormatException($"\"{word}\" is no whole number.  {T.Description}");

    /// <summary>A word that is no number is refused, and the next one follows.</summary>
    private static void ForEachId<T>(string[] args, Action<int> run)
        where T : ICommand
    {
        foreach (var word in args)
        {
            if (TryRead<T>(word, out var id))
                run(id);
        }
    }

    /// <summary>Ends the command when there is no such row.</summary>
    internal static T Need<T>(T? row, int id)
        where T : class => row ?? throw new KeyNotFoundException($"There is no {typeof(T).Name} {id}.");
}
