namespace Engine2D;

/// <summary>One physics step: the solver moves the bodies, then the pairs that touch are found and told.</summary>
internal sealed class PhysicsWorld
{
    private readonly List<Body> bodies = [];
    private Solver? solver;

    /// <summary>Those that have been active since the last step.</summary>
    public List<Shape> Shapes { get; } = [];

    public PairBook Pairs { get; } = new();

    public void Add(Shape shape)
    {
        if (!shape.Step.IsListed)
            Shapes.Add(shape);
        shape.Step.IsListed = true;
    }

    public void Add(Body body)
    {
        if (!body.IsListed)
            bodies.Add(body);
        body.IsListed = true;
    }

    /// <summary>Notes where the bodies are, before anything moves them in this step.</summary>
    public void BeginStep() => bodies.ForEach(static body => body.BeginStep());

    /// <summary>Notes where they have come to.</summary>
    public void EndStep() => bodies.ForEach(static body => body.EndStep());

    public void Step()
    {
        foreach (var shape in Shapes)
        {
            var step = shape.Step;
            step.IsListed = shape.ActiveAndEnabled;
            step.Body = shape.Body;
            step.IsInWorld = step.IsListed && step.Body is not { Simulated: false };
            step.OnScreen = Canvas.IsOnScreen(shape.Object);
        }
        Shapes.RemoveAll(static shape => !shape.Step.IsListed);
        bodies.RemoveAll(static body => !(body.IsListed = body.ActiveAndEnabled));

        // A scene without bodies never pays for the solver.
        if (bodies.Count > 0)
            solver ??= new();
        solver?.Step(bodies, Shapes);

        foreach (var shape in Shapes)
        {
            var step = shape.Step;
            step.Bounds = shape.Bounds;
            step.HasMoved |= (step.FirstBounds ??= step.Bounds) != step.Bounds;
            step.LastPosition = shape.Object.Position.XY;
        }
        Pairs.Update(Shapes);
    }
}
