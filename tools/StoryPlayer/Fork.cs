using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Duskwharf.StoryPlay;

/// <summary>
/// Splits the running process in two. The child has everything as it stands at that moment, but only the thread that has called: nothing in
/// it may wait for another one, and so the runtime has to do without its own.
/// </summary>
internal static partial class Fork
{
    private const int MostSeconds = 120, AlarmSignal = 14, SignalBits = 0x7F, ParentDeathSignal = 1, KillSignal = 9;
    private const long MostLeft = 2_000_000;

    private static readonly Dictionary<string, string> settings = new()
    {
        ["DOTNET_gcServer"] = "0",
        ["DOTNET_gcConcurrent"] = "0",
        ["DOTNET_TieredCompilation"] = "0",
        ["DOTNET_EnableDiagnostics"] = "0",

        // 16 MB. Each child has to copy whatever it touches, and so it rather uses the same memory again.
        ["DOTNET_GCgen0size"] = "1000000",

        // Else parent and child would write what they compile into the same memory.
        ["DOTNET_EnableWriteXorExecute"] = "0",
    };

    private static long tidiedAt;

    public static bool IsPossible => settings.All(static one => Environment.GetEnvironmentVariable(one.Key) == one.Value);

    /// <summary>Runs this program once more, with the settings that it needs, and gives its exit code.</summary>
    public static int RunPrepared(string[] args)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(Fork).Assembly.Location, .. args]);
        foreach (var (name, value) in settings)
            start.Environment[name] = value;
        using var program = Process.Start(start)!;
        program.WaitForExit();
        return program.ExitCode;
    }

    /// <summary>Compiles all that these types do, which each child would have to do for itself.</summary>
    public static void Prepare(IEnumerable<Type> types)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (var method in types.Distinct().SelectMany(static type => type.GetMethods(Own)).Where(static method => method is { IsAbstract: false, ContainsGenericParameters: false }))
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        Marshal.PrelinkAll(typeof(Fork));
    }

    /// <summary>Gives the new process, which does that work and ends, or is ended if that takes for ever.</summary>
    public static int Do(Action work)
    {
        TidyUp();
        AwaitStillness();
        if (Split() is not 0 and var child)
            return child;
        EndWithParent(ParentDeathSignal, KillSignal);
        SetAlarm(MostSeconds);
        try
        {
            work();
        }
        catch (Exception fault)
        {
            Console.Error.WriteLine(fault);
        }

        // At once: what the parent has open is not the child's to close.
        End(0);
        return 0;
    }

    /// <summary>Waits until a child has ended, and gives it, and what was wrong with its end.</summary>
    public static (int Child, string Fault) AwaitOne()
    {
        // Nobody hangs while a child of his own is at work.
        var left = SetAlarm(0);
        var child = Wait(-1, out var status, 0);
        SetAlarm(left);
        return (child, (status & SignalBits) switch
        {
            0 => "",
            AlarmSignal => $"It hangs: after {MostSeconds} seconds it was ended.",
            var signal => $"It has crashed with signal {signal}.",
        });
    }

    /// <summary>Does that in a process of its own, and comes back to how things are now.</summary>
    /// <returns>What was wrong with its end.</returns>
    public static string Try(Action work)
    {
        Do(work);
        return AwaitOne().Fault;
    }

    // Else each child would soon have to do it, which takes it longer than most of what it is for.
    private static void TidyUp()
    {
        if (GC.GetAllocatedBytesForCurrentThread() - tidiedAt < MostLeft)
            return;
        GC.Collect(0);
        tidiedAt = GC.GetAllocatedBytesForCurrentThread();
    }

    // The child would wait for ever for what another thread is at, such as tidying up after a collection of garbage.
    private static void AwaitStillness()
    {
        int collections;
        do
        {
            collections = GC.CollectionCount(0);
            while (Directory.GetDirectories("/proc/self/task").Count(static thread => !File.ReadAllText($"{thread}/stat").Contains(") S ")) > 1)
                Thread.Sleep(1);
        }
        while (GC.CollectionCount(0) != collections);
    }

    [LibraryImport("libc", EntryPoint = "fork")]
    private static partial int Split();

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void End(int code);

    [LibraryImport("libc", EntryPoint = "waitpid")]
    private static partial int Wait(int child, out int status, int options);

    // What ends a program by asking asks a thread that a child doesn't have.
    [LibraryImport("libc", EntryPoint = "prctl")]
    private static partial int EndWithParent(int option, nuint signal);

    [LibraryImport("libc", EntryPoint = "alarm")]
    private static partial uint SetAlarm(uint seconds);
}
