using System.Runtime.CompilerServices;

namespace Duskwharf.Tests.Support;

/// <summary>
/// What this thread's test has thrown last. A game that ends with an error in its log fails its test, which would hide the exception that
/// has ended the game: so that is told with the error.
/// </summary>
internal static class FailureWatch
{
    // What ends with the game may throw as well.
    private const int Most = 3;

    [ThreadStatic]
    private static List<Exception>? thrown;

    public static IReadOnlyList<Exception> Thrown => thrown ?? [];

    public static void Begin() => thrown = [];

    [ModuleInitializer]
    internal static void Listen() => AppDomain.CurrentDomain.FirstChanceException += static (_, one) => Note(one.Exception);

    private static void Note(Exception one)
    {
        if (thrown?.Contains(one) != false)
            return;
        thrown.Add(one);
        if (thrown.Count > Most)
            thrown.RemoveAt(0);
    }
}
