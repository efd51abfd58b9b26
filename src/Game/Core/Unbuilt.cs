namespace Duskwharf;

/// <summary>For a call to something that the game cannot do yet. The warning keeps a row that asks for it from failing in silence.</summary>
public static class Unbuilt
{
    public static void Skip(string what, object? which = null) => Log.Warning($"Not built yet, and skipped: {what} {which}".TrimEnd());
}
