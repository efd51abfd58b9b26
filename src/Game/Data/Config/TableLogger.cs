/*
 * Formats error messages and hands them to whoever has subscribed.
 */
using System.Globalization;

namespace Duskwharf.GameDef;

/// <summary>Hears of lookups that miss.</summary>
public sealed class TableLogger
{
    public event Action<string>? Targets;

    /// <summary>
    /// Without a subscriber, `?.` skips the formatting too.
    /// </summary>
    public void Error(string pattern, params ReadOnlySpan<object?> arguments) =>
        Targets?.Invoke(string.Format(CultureInfo.InvariantCulture, pattern, arguments));
}
