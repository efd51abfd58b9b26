/*
 * Gives each engine test a headless world of its own and the means to observe it. xUnit makes a
 * new instance for each test, so the world starts with the instance and ends in Dispose, which
 * fails the test on errors that nobody has collected. Probes and tests write short notes to the
 * Journal, and Heard takes them out as one string, so a comparison checks the order of events
 * along with the events.
 */
namespace Engine2D.Tests;

/// <summary>A world for each test. It has the game's content for its fonts, sounds and layers. An unexpected error fails the test.</summary>
public abstract class EngineTest : IDisposable
{
    protected static readonly EngineOptions Options = new()
    {
        ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
        Assemblies = [typeof(EngineTest).Assembly],
    };

    protected readonly HeadlessSession e = Engine.Headless(Options);

    public virtual void Dispose()
    {
        // Taken while the world still stands but asserted after it is disposed, so a failing check
        // leaves no world behind. A test that expects an error must collect it through Errors
        // itself.
        var unexpected = Errors();
        e.Dispose();
        GC.SuppressFinalize(this);
        Assert.Empty(unexpected);
    }

    /// <summary>What has been noted since the last call.</summary>
    protected static string Heard() => Journal.Take();

    protected static void Note(string text) => Journal.Note(text);

    protected static void Near(float expected, float actual, float within = 0.001f) => Assert.Equal(expected, actual, within);

    protected static void Near(Vector2 expected, Vector2 actual, float within = 0.001f) =>
        Assert.True(Vector2.Distance(expected, actual) <= within, $"expected {expected}, found {actual}");

    /// <summary>The errors since the last call.</summary>
    protected List<string> Errors()
    {
        var errors = e.Log.Failures.Select(entry => entry.ToString()).ToList();
        // Warnings stay in the log, where a test can still count them.
        e.Log.Entries.RemoveAll(entry => entry.IsFailure);
        return errors;
    }

    protected Template AddTemplate(string path, string objectXml)
    {
        e.AddFile($"templates/{path}.xml", $"<template>{objectXml}</template>");
        return Resources.Load<Template>(path)!;
    }

    protected void StepPhysics(int steps = 1) => e.Run(steps, Clock.PhysicsStep);
}

public static class Journal
{
    private static readonly PerWorld<List<string>> notes = new(() => []);

    public static void Note(string text) => notes.Value.Add(text);

    public static string Take()
    {
        var all = string.Join(", ", notes.Value);
        // Clearing makes the next call return just what is new; without notes the result is an
        // empty string.
        notes.Value.Clear();
        return all;
    }
}

/// <summary>Notes its hooks as "name.Hook", and does in each what a test has put into <see cref="On"/>.</summary>
public sealed class Probe : Component
{
    public string Notes = "Create Activate Startup Frame LateFrame Deactivate Teardown";
    public string HidesIn = "";

    public Dictionary<string, Action> On { get; } = [];

    public void Say(string text) => Journal.Note(text);

    public void Count(int number) => Journal.Note($"#{number}");

    public void Vanish() => Object.Destroy();

    protected override void OnCreate() => Hook("Create");

    protected override void OnActivate() => Hook("Activate");

    protected override void OnStartup() => Hook("Startup");

    protected override void OnPhysicsStep() => Hook("PhysicsStep");

    protected override void OnFrame() => Hook("Frame");

    protected override void OnLateFrame() => Hook("LateFrame");

    protected override void OnImmediateDraw() => Hook("ImmediateDraw");

    protected override void OnAnimated() => Hook("Animated");

    protected override void OnGroupChanged() => Hook("GroupChanged");

    protected override void OnDeactivate() => Hook("Deactivate");

    protected override void OnTeardown() => Hook("Teardown");

    protected override void OnQuit() => Hook("Quit");

    private void Hook(string name)
    {
        // Whole words are compared, so "Frame" is not found inside "LateFrame", and empty Notes
        // silence the probe.
        if (Notes.Split(' ').Contains(name))
            Journal.Note($"{Object.Name}.{name}");
        if (HidesIn == name)
            Object.Active = false;
        // Runs last and regardless of Notes, so the action finds the object already switched off
        // if HidesIn names this hook.
        On.GetValueOrDefault(name)?.Invoke();
    }
}
