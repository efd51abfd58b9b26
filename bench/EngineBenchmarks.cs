/*
 * Times five parts of the engine: hooks called each frame, routines, making and destroying
 * objects, physics, and text layout. Each class fills the headless world E in Prepare, which the
 * base class calls before it runs five frames and the timing begins. Where OperationsPerInvoke is
 * set, the time of a call is divided by it, so that constant must match what Prepare or the call
 * makes.
 */
namespace Duskwharf.Bench;

public class FrameHooks : WorldBenchmark
{
    private const int Objects = 2000;

    [Benchmark(OperationsPerInvoke = Objects)]
    public void OneHook() => E.Step();

    protected override void Prepare()
    {
        for (var i = 0; i < Objects; i++)
            new SceneObject().Add<Counter>();
    }

    private sealed class Counter : Component
    {
        private int frames;

        protected override void OnFrame() => frames++;
    }
}

public class RoutineSteps : WorldBenchmark
{
    private const int Count = 500;

    [Benchmark(OperationsPerInvoke = Count)]
    public void OneStep() => E.Step();

    protected override void Prepare()
    {
        for (var i = 0; i < Count; i++)
            Routines.Run(Forever());
    }

    /// <summary>
    /// Never ends, so each step finds all 500 routines still there to resume.
    /// </summary>
    private static IEnumerator Forever()
    {
        while (true)
            yield return null;
    }
}

public class MakingObjects : WorldBenchmark
{
    private const int Objects = 100;

    private Template template = null!;

    [Benchmark(OperationsPerInvoke = Objects)]
    public void OneObjectMadeAndDestroyed()
    {
        Templates.Make(template).Destroy();
        E.Step();
    }

    protected override void Prepare()
    {
        const string Crate = """<object pos="1 2"><SpriteRenderer sprite="wharf/crate" order="3"/><BoxShape area="true" size="1 2"/></object>""";
        // 99 crates and the object that holds them make the 100 by which a call is divided.
        E.AddFile("templates/crates.xml", $"<template><object>{string.Concat(Enumerable.Repeat(Crate, Objects - 1))}</object></template>");
        template = Resources.Load<Template>("crates")!;
    }
}

public class PhysicsSteps : WorldBenchmark
{
    [Benchmark]
    public void FourHundredBodiesInStacksOfFive() => E.Step(Clock.PhysicsStep);

    protected override void Prepare()
    {
        E.Make("""<object layer="Ground" pos="0 -0.5"><BoxShape size="400 1"/></object>""");
        // Body 7 stands at x 2 and y 2.54: 7 / 5 gives column 1, and 7 % 5 gives place 2, at 2 *
        // 1.02 + 0.5.
        for (var i = 0; i < 400; i++)
            E.Make($"""<object layer="Box" pos="{i / 5 * 2} {i % 5 * 1.02f + 0.5f}"><Body/><BoxShape/></object>""");
    }
}

public class SettingText : WorldBenchmark
{
    /// <summary>
    /// Both show 200 characters: the first keeps 228, of which 28 are the tags of four bold words,
    /// and the second repeats 20 characters ten times.
    /// </summary>
    private static readonly string[] contents =
    [
        string.Concat(Enumerable.Repeat("Claims are taken on any <b>weekday</b> that is not wet. ", 5))[..228],
        string.Concat(Enumerable.Repeat("理赔每个工作日受理，节假日和下雨天除外。", 10)),
    ];

    private Text text = null!;
    private int turn;

    [Benchmark]
    public float TwoHundredCharacters()
    {
        // Flips between 1 and 0, so the content differs from that of the call before and has to be
        // laid out again.
        text.Content = contents[turn ^= 1];
        return text.PreferredHeight;
    }

    protected override void Prepare() => text = E.Make("""<object size="1100 200"><Text size="34"/></object>""").Need<Text>();
}
