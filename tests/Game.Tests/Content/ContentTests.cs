using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Duskwharf.Tests.Content;

public sealed partial class ContentTests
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

    /// <summary>Else the build would say nothing of a number that leads nowhere, or take the row for one that nobody asks for.</summary>
    [Fact]
    public void EveryFieldForAnEventSaysSo() => Assert.Empty(
        from type in typeof(Main).Assembly.GetTypes()
        from field in type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        where !type.IsDefined(typeof(CompilerGeneratedAttribute)) && (field.FieldType == typeof(int) || field.FieldType == typeof(List<int>)) && !field.IsInitOnly && EventField().IsMatch(field.Name)
            && !field.GetCustomAttributes<ValueCheckAttribute>().Any() && !field.IsDefined(typeof(NotDataAttribute))
        select $"{type.Name}.{field.Name}");

    [GeneratedRegex("(Event|Evt)(_?ID|_?Id)?(s|List|IDs)?$")]
    private static partial Regex EventField();

    [Fact]
    public void TheContentHasNoMistakes()
    {
        var problems = ContentChecks.Run(SourceFolder, GameSetup.Options.ContentFolder!);
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
