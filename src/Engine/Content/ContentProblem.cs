namespace Engine2D;

/// <summary>A mistake in a content file. Element and field are empty where the mistake has none.</summary>
public sealed record ContentProblem(string File, int Line, int Column, string Element, string Field, string Message)
{
    public ContentProblem(string file, string message)
        : this(file, 1, 1, "", "", message)
    {
    }

    /// <summary>What is wrong, without file and line.</summary>
    public string Description => Element == "" ? Message : $"<{Element}>{(Field == "" ? "" : " " + Field)}: {Message}";

    public override string ToString() => $"{File}({Line},{Column}): {Description}";
}

/// <summary>A mistake after which nothing more can be read from a file.</summary>
public sealed class ContentException(ContentProblem problem) : Exception(problem.ToString())
{
    public ContentProblem Problem { get; } = problem;
}

/// <summary>All mistakes found so far. Each is logged as an error once, however often its file is read.</summary>
public static class ContentProblems
{
    private static readonly PerWorld<List<ContentProblem>> found = new(() => []);

    public static IReadOnlyList<ContentProblem> All => found.Value;

    public static void Report(ContentProblem problem)
    {
        if (found.Value.Contains(problem))
            return;
        found.Value.Add(problem);
        Log.Error(problem.ToString());
    }

    /// <summary>Reads a file. When that cannot go on, the reason is reported and there is no result.</summary>
    public static T? Catch<T>(string file, Func<T?> read)
        where T : class
    {
        try
        {
            return read();
        }
        catch (ContentException broken)
        {
            Report(broken.Problem);
        }
        catch (Exception unreadable) when (unreadable is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Report(new(file, unreadable.Message));
        }
        return null;
    }
}
