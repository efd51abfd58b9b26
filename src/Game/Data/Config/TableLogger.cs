using System.Globalization;

namespace Duskwharf.GameDef;

/// <summary>Hears of lookups that miss. Many callers only ask whether a row exists, so the game attaches no target.</summary>
public sealed class TableLogger
{
    public List<Action<string>> Targets { get; } = [];

    public void Error(string pattern, params ReadOnlySpan<object?> arguments)
    {
        foreach (var target in Targets)
            target(string.Format(CultureInfo.InvariantCulture, pattern, arguments));
    }
}
