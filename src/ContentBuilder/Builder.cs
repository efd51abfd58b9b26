namespace Duskwharf.Building;

/// <summary>Turns the content folder into what the game loads, doing only what has changed, and checks all of it.</summary>
public sealed class Builder(string sourceFolder, string outputFolder)
{
    /// <summary>Gives every mistake; none of them stops the build.</summary>
    public List<ContentProblem> Run()
    {
        // The files are read in it, and the drawing library is set up with it.
        using var world = Engine.Headless();
        var source = new SourceFolder(sourceFolder);
        var output = new OutputFolder(outputFolder);
        foreach (var file in source.Files().Where(file => file.Split('/')[0] is not ("art" or "tables" or "texts")))
            output.Copy(source.PathOf(file), file);
        var problems = AtlasBuilder.BuildAll(source, output);
        SharedPictures.BuildAll(source, output);
        foreach (var icon in source.Files("art/title/icon.svg"))
            output.Write("icon.ico", ProgramIcon.Draw(source.PathOf(icon)));

        // The mistakes in the rows are found again, and reported, by the checks.
        output.Write(DataConfigContainer.FileName, TableFile.Write(new TableSource(source).Tables));
        output.DeleteTheRest();
        return [.. problems.Select(source.AsWritten).Union(ContentChecks.Run(sourceFolder, outputFolder))];
    }
}
