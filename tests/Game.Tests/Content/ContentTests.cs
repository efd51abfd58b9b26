using System.Reflection;

namespace Duskwharf.Tests.Content;

public sealed class ContentTests
{
    public static readonly string SourceFolder =
        typeof(ContentTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "ContentSource").Value!;

    [Fact]
    public void EveryKindOfLevelObjectIsMappedOnlyToStatesThatItHas()
    {
        using var e = Playing.Bare();
        Assert.All(LevelEdit.ObjectStateAsset.Instance.MyDataSets, kind => Assert.All(
            kind.MyStateDatas, pair => Assert.True(Enum.IsDefined(LevelEdit.LevelObjectStateTypeEnum.GetObjectStateEnum(kind.MyObjectType)!, pair.ObjectState))));
    }

    [Fact]
    public void TheContentHasNoMistakes()
    {
        var problems = ContentChecks.Run(SourceFolder, GameSetup.Options.ContentFolder!);
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
