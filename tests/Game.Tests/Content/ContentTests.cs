using System.Reflection;

namespace Duskwharf.Tests;

public sealed class ContentTests
{
    public static readonly string SourceFolder =
        typeof(ContentTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "ContentSource").Value!;

    [Fact]
    public void TheContentHasNoMistakes()
    {
        var problems = ContentChecks.Run(SourceFolder, GameSetup.Options.ContentFolder!, ContentContracts.All);
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
