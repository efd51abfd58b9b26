namespace Engine2D;

/// <summary>The numbers are fixed: consoles filter by them and send them over the wire.</summary>
public enum LogKind
{
    Error = 0,
    Assertion = 1,
    Warning = 2,
    Line = 3,
    Exception = 4,
}

/// <param name="Time">Real seconds since the start.</param>
/// <param name="ObjectPath">The object or component that the entry is about; may be empty.</param>
public sealed record LogEntry(double Time, LogKind Kind, string Text, string Trace, string ObjectPath)
{
    public bool IsFailure => Kind is LogKind.Error or LogKind.Assertion or LogKind.Exception;

    public override string ToString() => ObjectPath == "" ? $"{Kind}: {Text}" : $"{Kind}: {Text} [{ObjectPath}]";
}
