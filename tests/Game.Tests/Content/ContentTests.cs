/*
 * Holds the game's real content and code to rules that one row or class cannot show by itself.
 * Some tests open a bare session and compare loaded tables and assets, one looks at the game's
 * types by reflection, and two spoil a good template to see that the checks notice. The last runs
 * all of ContentChecks over the source folder. SourceFolder is also where the builder's tests
 * fetch their fonts.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Duskwharf.Tests.Content;

public sealed class ContentTests
{
    /// <summary>
    /// The build writes the path into the assembly, so the tests do not depend on the folder they
    /// are run from. Single throws if the entry is absent or there twice, and then no test of this
    /// class can start.
    /// </summary>
    public static readonly string SourceFolder =
        typeof(ContentTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "ContentSource").Value!;

    [Fact]
    public void EveryKindOfLevelObjectIsMappedOnlyToStatesThatItHas()
    {
        using var e = Playing.Bare();
        Assert.All(LevelEdit.ObjectStateAsset.Instance.MyDataSets, kind => Assert.All(
            kind.MyStateDatas, pair => Assert.True(Enum.IsDefined(LevelEdit.LevelObjectStateTypeEnum.GetObjectStateEnum(kind.MyObjectType)!, pair.ObjectState))));
    }

    /// <summary>Else the check would neither miss that row nor know that it is needed.</summary>
    [Fact]
    public void EveryFieldThatIsNamedAfterARowSaysWhereItLeads()
    {
        // Closure types have a '<' in their names and are left out, as are the protobuf contracts.
        // DeclaredOnly makes an inherited field appear once, at the class that declares it.
        var fields = typeof(Main).Assembly.GetTypes().Where(static type => !type.Name.Contains('<') && !type.IsDefined(typeof(ProtoBuf.ProtoContractAttribute)))
            .SelectMany(static type => type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly));
        // The name has to end in the pattern, as SuccTriggerEvent, ChangeStateEvtId or
        // NextDialogID would, and the field must be an int or a list of them. Any attribute
        // derived from ValueCheckAttribute counts as the mark.
        Assert.Empty(fields.Where(static field => Regex.IsMatch(field.Name, "((Event|Evt)(I[Dd])?s?|(Dialog|Hint|Emoji)I[Dd]s?)$") && (field.FieldType == typeof(int) || field.FieldType == typeof(List<int>))
            && !field.GetCustomAttributes().Any(static mark => mark is ValueCheckAttribute)).Select(static field => $"{field.DeclaringType!.Name}.{field.Name}"));
    }

    [Fact]
    public void WhatABoardSaysAtItsEndIsNotSaidAgainByItsReward()
    {
        using var e = Playing.Bare();
        // Zero means that the event opens no talk. Without this filter, a zero in a board's list
        // would match all such rows.
        var rows = DataConfigContainer.Tables.EventEx.Where(static row => row.ViewDialog != 0).ToLookup(static row => row.ViewDialog);
        Assert.DoesNotContain(DataConfigContainer.Tables.LittleGame.SelectMany(static board => board.DialogTextList), rows.Contains);
    }

    /// <summary>The last run that a row has only completes it.</summary>
    [Fact]
    public void WhatIsSaidOnceIsSaid()
    {
        using var e = Playing.Bare();
        Assert.Empty(DataConfigContainer.Tables.EventEx.Where(static row => row is { MaxTriggerCount: 1, OpenHintID: not [] }).Select(static row => row.Name));
    }

    [Fact]
    public void WhatSomebodyCannotPlayIsReported()
    {
        using var e = Playing.Bare();
        var pim = Templates.Make(Values.Read<Template>("people/pim/npc"));
        // One wrong name in an otherwise good figure, so that Single also shows that nothing else
        // is reported.
        pim.Need<LevelEdit.NPCBase>().MyNPCModelList[0].TalkAnim = "Tlak";
        Assert.Contains("\"Tlak\"", Assert.Single(new LevelEdit.Move.NeedsWhatItPlaysAttribute().WhatIsMissing(pim)));
    }

    [Fact]
    public void AKnobWithAStopTooManyIsReportedAndStillTurns()
    {
        using var e = Playing.Bare();
        var knob = Templates.Make(Values.Read<Template>("puzzles/switch_box/board")).AllBelow<RotaryKnobNew>()[0];
        knob.Dial.Stops = 5;
        // The attributes are taken from the class and asked directly, since the knob was changed
        // after it was made.
        Assert.Contains("5 stops", Assert.Single(typeof(RotaryKnobNew).GetCustomAttributes<NeedAttribute>().SelectMany(need => need.WhatIsMissing(knob.Object))));
        knob.Dial.Stop = 4;
        // The stop that is too many gives 0 instead of failing, so the puzzle can still be played.
        Assert.Equal(0, knob.GetCurLevelEQ());
    }

    [Fact]
    public void TheContentHasNoMistakes()
    {
        var problems = ContentChecks.Run(SourceFolder, GameSetup.Options.ContentFolder!);
        // The joined text makes a failed run list all problems, one to a line.
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }
}
