/*
 * Checks how templates are read from XML, copied and inspected for mistakes. The small components
 * at the top exist for these tests: their fields cover the kinds of value a file can hold, and
 * their attributes and required members give contracts to break. Most tests add a template as
 * text, make an object from it and then look at fields, the printed tree or the logged errors.
 */
namespace Engine2D.Tests;

public enum Mode
{
    Always,
    Once,
}

/// <summary>
/// One test breaks both demands, with no Tip in the template and no state Open in its controller.
/// </summary>
[Needs("Wire", "Tip")]
[NeedsStates("", "Shut", "Open")]
public sealed class Sign : Component;

public sealed class Wire : Component
{
    public Wire? Partner;
    public SceneObject? End;
    /// <summary>
    /// The unusual default shows whether a field was left alone: 7 means that nothing was written.
    /// </summary>
    public int Id = 7;
    public Mode Mode;
    public Color Tint;
    public List<int> Events = [];
    public Vector2[] Bends = [];
    public List<Stage?> Steps = [];

    /// <summary>
    /// Has no setter, so the reader must fill the list that is there.
    /// </summary>
    public List<string> Labels { get; } = [];

    /// <summary>
    /// No component but a plain class. It is read as an item of a list and also as an asset of its
    /// own.
    /// </summary>
    public sealed class Stage
    {
        public int Id;
        public List<Wire?> Next = [];
    }
}

public sealed class Lever : Component
{
    /// <summary>
    /// Being required, it must be given in the file, or the reader reports it as missing.
    /// </summary>
    public required int Gear;
}

public sealed class TemplateTests : EngineTest
{
    /// <summary>
    /// A and B refer to each other, once by an attribute, once from inside a nested list and once
    /// with a capital letter in Partner. Paths start at the object that holds the component.
    /// </summary>
    private const string Circuit = """
        <object name="Circuit" pos="1 2 3">
          <object name="A"><Wire partner="../B" end="../B" mode="Once" tint="#FF000080" events="1 2" bends="0 0, 1 2">
            <labels><item>two words</item><item/></labels>
            <steps><item id="3"><next><item ref="../B/Wire"/><item/></next></item></steps>
          </Wire></object>
          <object name="B"><Wire Partner="../A"/></object>
        </object>
        """;

    [Fact]
    public void EveryKindOfFieldIsRead()
    {
        var made = Templates.Make(AddTemplate("circuit", Circuit));
        var (a, b) = (made.Need<Wire>("A"), made.Need<Wire>("B"));
        Assert.Equal(("Circuit(Clone)", new Vector3(1, 2, 3)), (made.Name, made.Position));
        Assert.Equal((b.Object, 7, Mode.Once, "#FF000080"), (a.End, a.Id, a.Mode, a.Tint.ToString()));
        Assert.Equal([1, 2], a.Events);
        Assert.Equal([Vector2.Zero, new(1, 2)], a.Bends);
        Assert.Equal(["two words", ""], a.Labels);
        // An item without ref becomes null and keeps its place in the list.
        Assert.Equal([b, null], a.Steps[0]!.Next);
    }

    [Fact]
    public void EachCopyRefersToItsOwnParts()
    {
        var template = AddTemplate("circuit", Circuit);
        var first = Templates.Make(template);
        // An object outside the tree, to tell references that move with a copy from those that do
        // not.
        var outsider = first.Need<Wire>("A").End = new SceneObject();
        foreach (var copy in new[] { first, Templates.Make(template), Templates.Clone(first) })
        {
            var (a, b) = (copy.Need<Wire>("A"), copy.Need<Wire>("B"));
            // In the first object, in a second one and in a clone, the references lead to parts of
            // the same copy.
            Assert.Equal((b, a, b), (a.Partner, b.Partner, a.Steps[0]!.Next[0]));
        }
        // A reference that leads out of the tree is kept as it is.
        Assert.Same(outsider, Templates.Clone(first).Need<Wire>("A").End);
        first.Need<Wire>("A").Events.Clear();
        // Lists are copied too: emptying that of one object must leave the template's own
        // untouched.
        Assert.Equal([1, 2], template.Peek<Wire>()!.Events);
    }

    [Theory]
    [InlineData("""<Wire colour="red"/>""", "(2,7): <Wire> colour: Wire has no such field")]
    [InlineData("""<Wire partner="../Gone"/>""", "<Wire> partner: there is nothing at \"../Gone\"")]
    [InlineData("""<Wire partner="Other"/><object name="Other"/>""", "<Wire> partner: there is no Wire at \"Other\"")]
    [InlineData("""<Wire id="seven"/>""", "<Wire> id: expected a whole number, found \"seven\"")]
    [InlineData("""<Wire mode="Twice"/>""", "<Wire> mode: expected one of Always, Once")]
    [InlineData("""<Wire><steps><item iid="1"/></steps></Wire>""", "<item> iid: Stage has no such field; did you mean Id?")]
    [InlineData("<Lever/>", "<Lever> Gear: is missing")]
    [InlineData("<Wyre/>", "<Wyre>: there is no component \"Wyre\"")]
    [InlineData("""<SpriteRenderer sprite="wharf/none"/>""", "<SpriteRenderer> sprite: there is no Sprite \"wharf/none\"")]
    [InlineData("""<object layer="Lava"/>""", "<object> layer: there is no layer \"Lava\"")]
    [InlineData("""<use template="broken"/>""", "<use> template: \"broken\" contains itself")]
    [InlineData("""<set path="Nobody" id="1"/>""", "<set> path: there is nothing at \"Nobody\"")]
    [InlineData("""<Button><bind event="Clicked" call="Probe.Shout"/></Button>""", "<bind> call: Probe has no public method Shout()")]
    public void AMistakeIsNamedOnceAndTheRestLoads(string line, string message)
    {
        var made = Templates.Make(AddTemplate("broken", $"<object name=\"o\"><Probe notes=\"Create\"/>\n{line}</object>"));
        var error = Assert.Single(Errors());
        Assert.Contains("templates/broken.xml(2,", error);
        Assert.Contains(message, error);
        // The probe before the mistake was created, so the rest of the template was not given up.
        Assert.Equal("o(Clone).Create", Heard());
        // A value that cannot be read leaves the default. Cases without a Wire pass by the second
        // 7.
        Assert.Equal(7, made.Get<Wire>()?.Id ?? 7);
    }

    [Fact]
    public void OneRunReportsAllMistakesAndBrokenContracts()
    {
        // Without a content folder, CheckAll sees only the files added here.
        using var bare = Engine.Headless(Options with { ContentFolder = null });
        bare.AddFile("templates/a.xml", """<template><object><Wire colour="red" partner="Gone"/><Sign/><Animator controller="door"/></object></template>""");
        bare.AddFile("templates/b.xml", "<template>\n<object></template>");
        bare.AddFile("animations/door.xml", """<animator><state name="Shut"><track on="Leaf" field="angle" keys="0 0"/></state></animator>""");
        // Mistakes inside the files come first: two fields, an object that is not closed and a
        // track on a missing Leaf. The last two entries, without a field, are the broken demands
        // of Sign.
        Assert.Equal(
            ["templates/a.xml colour", "templates/a.xml partner", "templates/b.xml ", "animations/door.xml on", "templates/a.xml ", "templates/a.xml "],
            Templates.CheckAll().Select(problem => $"{problem.File} {problem.Field}"));
    }

    [Fact]
    public void AUsedTemplateCanBeChangedForOnePlaceOnly()
    {
        AddTemplate("key", """<object name="Key"><object name="Label"><Text content="?"/></object><object name="Dot"/></object>""");
        e.Make("""
            <object name="Pad">
              <use template="key" name="One"><set path="Label/Text" content="1"/><remove path="Dot"/><object name="Star" active="false"/></use>
              <use template="key"/>
            </object>
            """);
        // Only One is changed: it has a new label and a Star but no Dot. The second use keeps the
        // template's name and parts.
        Assert.Equal("Pad\n  One\n    Label \"1\"\n    Star (off)\n  Key\n    Label \"?\"\n    Dot", e.Tree());
    }

    [Fact]
    public void CopiesKeepBoundCallsButNotHandlersOfCode()
    {
        var original = e.Make("""<object><Probe notes=""/><Button><bind event="Clicked" call="Probe.Count" arg="4"/></Button></object>""");
        original.Need<Button>().Clicked.Add(() => Note("code"));
        var copy = Templates.Clone(original);
        // With the original gone, the call can only reach the copy's own Probe.
        original.DestroyNow();
        copy.Need<Button>().Click();
        // The handler added by code would have noted "code" as well.
        Assert.Equal("#4", Heard());
    }

    [Fact]
    public void ResourcesAreFoundByExactPathAndStayCachedWhileInUse()
    {
        e.AddFile("data/Stages.xml", """<asset type="Stage" id="5"/>""");
        // Finds data/Stages.xml, although the path names Config and has a backslash. Only the case
        // of the name must match, as the lookup of "stages" shows.
        var loading = Resources.LoadAsync<Wire.Stage>("Config\\Stages");
        Assert.False(loading.Done);
        e.Step();
        Assert.Equal(5, loading.Result!.Id);
        Assert.Null(Resources.Load<Wire.Stage>("stages"));
        var unused = LoadAndForget();
        Resources.UnloadUnused();
        // The load still holds its result, so unloading must keep it and the next load gives the
        // same object.
        Assert.Same(loading.Result, Resources.Load<Wire.Stage>("Stages"));
        Assert.False(unused.IsAlive);

        // Kept as a call of its own, so that no leftover reference in the test's frame keeps the
        // clip alive during the unloading.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        static WeakReference LoadAndForget() => new(Resources.Load<AudioClip>("Audio/ui_confirm")!);
    }
}
