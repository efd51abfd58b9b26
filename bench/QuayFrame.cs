/*
 * Times one step of fixed length; Drawing is set before the setup, so Adjust opens the window with
 * it.
 */
namespace Duskwharf.Bench;

/// <summary>All of a frame, with its picture.</summary>
public class QuayFrame : WindowBenchmark
{
    [Params(Drawing.Processor, Drawing.OpenGl)]
    public Drawing Drawing { get; set; }

    [Benchmark]
    public void OneFrame() => Game.Step(Session.FrameSeconds);

    protected override EngineOptions Adjust(EngineOptions options) => options with { Drawing = Drawing };
}
