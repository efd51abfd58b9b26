using System.Diagnostics.CodeAnalysis;

namespace Engine2D;

/// <summary>Something that can be destroyed while references to it live on.</summary>
public interface IMortal
{
    bool Exists { get; }
}

public static class Is
{
    /// <summary>The one test for "is it there": not null and not destroyed.</summary>
    public static bool Alive([NotNullWhen(true)] object? thing) => thing is not (null or IMortal { Exists: false });
}
