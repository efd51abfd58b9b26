namespace Duskwharf.Building;

/// <summary>Everything that is checked, for the builder and for the content test alike.</summary>
public static class ContentChecks
{
    // Each reports to ContentProblems, in a world that has the built content.
    private static readonly Action<SourceFolder>[] all =
    [
        _ => Templates.CheckAll(),
        CheckArt.Run,
        CheckGlyphs.Run,
        CheckTables.Run,
        CheckConditions.Run,
        CheckTalks.Run,
        CheckRooms.Run,
        CheckRequests.Run,
        CheckDeductions.Run,
        CheckCopies.Run,
    ];

    public static IReadOnlyList<ContentProblem> Run(string sourceFolder, string builtFolder)
    {
        using var world = Engine.Headless(GameSetup.Options with { ContentFolder = builtFolder, FirstScene = null });
        var source = new SourceFolder(sourceFolder);
        DataConfigContainer.AnalyzeConfig(File.ReadAllBytes(Path.Combine(builtFolder, DataConfigContainer.FileName)));
        foreach (var check in all)
            check(source);
        return [.. ContentProblems.All.Select(source.AsWritten)];
    }
}
