namespace Duskwharf.Building;

/// <summary>Turns the content folder into what the game loads, doing only what has changed, and checks all of it.</summary>
public sealed class Builder(string sourceFolder, string outputFolder)
{
    /// <summary>Gives every mistake; none of them stops the build.</summary>
    public List<ContentProblem> Run()
    {
        var source = new SourceFolder(sourceFolder);
        var output = new OutputFolder(outputFolder);
        foreach (var file in source.Files().Where(file => !file.StartsWith("art/", StringComparison.Ordinal)))
            output.Copy(source.PathOf(file), file);
        var problems = AtlasBuilder.BuildAll(source, output);
        output.DeleteTheRest();
        return [.. problems.Union(ContentChecks.Run(sourceFolder, outputFolder))];
    }
}
