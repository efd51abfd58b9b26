/*
 * Checks how one scene follows another. Each test begins in scene A, one step after its load; a
 * change asked for with Load happens later, in a step.
 */
namespace Engine2D.Tests;

public sealed class SceneTests : EngineTest
{
    public SceneTests()
    {
        // Both scenes have Ears with keepOne, so a kept one meets its double when B is loaded.
        e.AddFile("scenes/A.xml", """<scene><object name="a"><Probe notes="Deactivate Teardown"/></object><object name="Ears" keepOne="true"/></scene>""");
        e.AddFile("scenes/B.xml", """<scene><object name="b"><Probe notes="Create Activate"/></object><object name="Ears" keepOne="true"/></scene>""");
        Scenes.Load("A");
        e.Step();
    }

    [Fact]
    public void TheOldSceneEndsBeforeTheNewOneBeginsAndKeptObjectsStay()
    {
        var ears = Scene.Find("Ears")!;
        ears.KeepAcrossScenes();
        Scene.Find("a")!.Need<Probe>().On["Frame"] = () =>
        {
            // Load returns before anything changes, and a is taken down only after its hook has
            // ended.
            Scenes.Load("B");
            Note("returned");
        };
        e.Step();
        Assert.Equal("returned, a.Deactivate, a.Teardown, b.Create, b.Activate", Heard());
        // One Ears is left: the kept one stays, and that of B gives way.
        Assert.Equal("b\nEars", e.Tree());
        Assert.True(ears.Exists);
    }

    [Fact]
    public void BecomingAChildLosesTheMarkOfBeingKept()
    {
        var ears = Scene.Find("Ears")!;
        ears.KeepAcrossScenes();
        ears.SetParent(Scene.Find("a"));
        // Back at the top, but the mark does not return.
        ears.SetParent(null);
        Scenes.Load("B");
        e.Step();
        Assert.False(ears.Exists);
    }

    [Fact]
    public void ABackgroundLoadWaitsToBeActivated()
    {
        var load = Scenes.LoadInBackground("B");
        e.Run(100);
        // However long it waits, progress stands at 0.9 until Activate is set.
        Assert.Equal((0.9f, "A"), (load.Progress, Scenes.Current.Name));
        load.Activate = true;
        e.Step();
        Assert.Equal((1, "B"), (load.Progress, Scenes.Current.Name));
    }

    [Fact]
    public void AMissingSceneLeavesTheOldOneRunning()
    {
        Scenes.Load("C");
        e.Step();
        Assert.Contains("\"C\"", Assert.Single(Errors()));
        Assert.NotNull(Scene.Find("a"));
    }
}
