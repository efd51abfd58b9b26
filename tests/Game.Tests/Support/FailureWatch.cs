using System.Runtime.CompilerServices;

namespace Duskwharf.Tests.Support;

/// <summary>
/// Knows whether this thread's test has failed already. What a game has logged must not hide the reason, and an exception
/// that is thrown while another one ends a test would.
/// </summary>
internal static class FailureWatch
{
    [ThreadStatic]
    private static bool hasFailed;

    public static bool HasFailed => hasFailed;

    public static void Begin() => hasFailed = false;

    [ModuleInitializer]
    internal static void Listen() =>
        AppDomain.CurrentDomain.FirstChanceException += (_, thrown) => hasFailed |= thrown.Exception is Xunit.Sdk.XunitException or TimeoutException;
}
