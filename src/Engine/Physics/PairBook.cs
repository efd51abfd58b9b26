/*
 * Finds the touching pairs once per physics step and turns the changes since the last step into
 * enter, stay and exit calls. Update sweeps the shapes, Examine opens, renews or closes the pairs
 * it finds, and pairs not seen in this step are closed and removed. Reports are only collected
 * meanwhile; they are sorted and told at the end, when the book is settled. It relies on the Step
 * notes of the shapes, which must be up to date before Update.
 */
namespace Engine2D;

/// <summary>
/// Keeps book of which shapes touch, and tells both sides. The solver cannot do this for us: it knows nothing of two
/// things that are both moved by code.
/// </summary>
internal sealed class PairBook
{
    /// <summary>
    /// The shape with the lower Serial comes first in the key, so two shapes share one entry
    /// whichever way round they are found.
    /// </summary>
    private readonly Dictionary<(Shape, Shape), Pair> pairs = [];
    private readonly List<Shape> byLeftEdge = [];
    private readonly List<Report> reports = [];
    private readonly List<Component> listeners = [];

    // The order in which a step's reports are made.
    private enum Turn
    {
        /// <summary>
        /// The numeric order counts, as reports are sorted by it: a renewed pair must hear its exit
        /// before its new enter.
        /// </summary>
        ExitOfRenewed,
        Enter,
        Exit,
        Stay,
    }

    /// <summary>
    /// Closed pairs that their layers forbid are in the book too, and are not counted.
    /// </summary>
    public int Count => pairs.Values.Count(pair => pair.IsOpen);

    /// <summary>Noted at once, so that a layer changed and changed back before the next step still ends its pairs.</summary>
    public void NoteLayerChange(Shape shape)
    {
        foreach (var pair in pairs.Values)
        {
            // Once set, the mark stays until Examine has dealt with it, even if the layers allow
            // the pair again.
            if (pair.First == shape || pair.Second == shape)
                pair.WasForbidden |= !MayMeet(pair.First, pair.Second);
        }
    }

    public void Update(List<Shape> shapes)
    {
        var step = Clock.PhysicsStepCount;
        FindTouching(shapes, step);
        foreach (var (key, pair) in pairs)
        {
            if (pair.SeenInStep == step)
                continue;
            Close(pair, Turn.Exit, layerOnly: false);
            pairs.Remove(key);
        }

        // The serials settle the order within a turn, so it does not hang on the order of the
        // dictionary.
        reports.Sort(static (a, b) => ((int)a.Turn, a.First.Shape.Serial, a.Second.Shape.Serial).CompareTo(((int)b.Turn, b.First.Shape.Serial, b.Second.Shape.Serial)));
        foreach (var report in reports)
        {
            Tell(report, report.First, report.Second, report.Approach.Normal);
            Tell(report, report.Second, report.First, -report.Approach.Normal);
        }
        reports.Clear();
    }

    private static bool MayMeet(Shape a, Shape b) => Layers.Table.Meet(a.Object.Layer, b.Object.Layer, asSolids: !a.Area && !b.Area);

    private void FindTouching(List<Shape> shapes, int step)
    {
        byLeftEdge.Clear();
        foreach (var shape in shapes)
        {
            if (shape.Step.IsInWorld)
                byLeftEdge.Add(shape);
        }
        byLeftEdge.Sort(static (a, b) => a.Step.Bounds.Min.X.CompareTo(b.Step.Bounds.Min.X));
        for (var i = 0; i < byLeftEdge.Count; i++)
        {
            var a = byLeftEdge[i];
            var reach = a.Step.Bounds.Grown(Shape.TouchGap);
            // The list is sorted by left edge, so the first shape that begins beyond the reach of
            // a ends its search.
            for (var k = i + 1; k < byLeftEdge.Count && byLeftEdge[k] is var b && b.Step.Bounds.Min.X <= reach.Max.X; k++)
            {
                if (b.Step.Bounds.Min.Y <= reach.Max.Y && b.Step.Bounds.Max.Y >= reach.Min.Y && CanBePair(a, b))
                    Examine(a.Serial < b.Serial ? (a, b) : (b, a), step);
            }
        }
    }

    /// <summary>
    /// Two shapes without a body may pair if one has moved; two of the same body may not.
    /// </summary>
    private static bool CanBePair(Shape a, Shape b) => (a.Step.IsMover || b.Step.IsMover)
        && a.Step.OnScreen == b.Step.OnScreen && a.Object != b.Object && (a.Step.Body is null || a.Step.Body != b.Step.Body);

    private void Examine((Shape First, Shape Second) key, int step)
    {
        var (first, second) = key;
        var mayMeet = MayMeet(first, second);
        // Forbidden pairs are not taken up, but one already in the book goes on, to be closed
        // below.
        if (!pairs.TryGetValue(key, out var pair) && !mayMeet)
            return;
        var isSolid = !first.Area && !second.Area;
        var approach = first.Approach(second);
        // At a gap of 0.02 two solids touch, but an area does not. An open pair that leaves here
        // stays unseen, and Update ends it.
        if (approach.Gap > (isSolid ? Shape.TouchGap : 0))
            return;

        // A pair that its layers forbid stays in the book, closed, for as long as the two have not parted.
        var neverParted = pair is not null && pair.Sides.First.IsSameLife && pair.Sides.Second.IsSameLife;
        if (pair is null)
            pairs[key] = pair = new Pair(first, second);
        // This comes before the new approach and sides are stored, so the exit still carries those
        // of the contact that ended.
        if (!neverParted || !mayMeet || pair.WasForbidden)
            Close(pair, mayMeet ? Turn.ExitOfRenewed : Turn.Exit, layerOnly: neverParted);
        if (!neverParted && !mayMeet)
            return;

        (pair.SeenInStep, pair.Approach, pair.WasForbidden) = (step, approach, false);
        if (pair.IsOpen)
        {
            Add(pair, Turn.Stay, layerOnly: false);
        }
        else if (mayMeet)
        {
            (pair.IsOpen, pair.IsSolid, pair.Sides) = (true, isSolid, (new Side(first), new Side(second)));
            Add(pair, Turn.Enter, layerOnly: neverParted);
        }
    }

    private void Close(Pair pair, Turn turn, bool layerOnly)
    {
        // A pair already closed makes no second exit.
        if (pair.IsOpen)
            Add(pair, turn, layerOnly);
        pair.IsOpen = false;
    }

    private void Add(Pair pair, Turn turn, bool layerOnly) =>
        reports.Add(new(turn, pair.Sides.First, pair.Sides.Second, pair.IsSolid, pair.Approach, layerOnly));

    private void Tell(in Report report, Side mine, Side other, Vector2 normal)
    {
        var phase = report.Turn switch { Turn.Enter => ContactPhase.Enter, Turn.Stay => ContactPhase.Stay, _ => ContactPhase.Exit };
        var contact = new Contact(mine.Shape, other.Shape, other.Layer, report.Approach.Point, normal, report.LayerOnly);
        listeners.Clear();
        // Copied, so a hook may add or remove components during the loop.
        listeners.AddRange(mine.Shape.Object.Components);
        // The object that carries the body hears of contacts on its child shapes too, but not
        // twice when it holds the shape itself.
        if (mine.Shape.Step.Body?.Object is { } carrier && carrier != mine.Shape.Object)
            listeners.AddRange(carrier.Components);
        // The side that was switched off, even by an earlier hook of this step, hears nothing more.
        if (!mine.IsSameLife)
            return;
        foreach (var listener in listeners)
        {
            // Asked just before each call, since an earlier listener may have switched this one
            // off.
            if (listener.ActiveAndEnabled)
                listener.Call(phase, report.IsSolid, contact);
        }
    }

    /// <summary>A shape as it was when its pair began.</summary>
    private readonly struct Side(Shape shape)
    {
        /// <summary>
        /// A shape switched off and on again looks active, but its Life has grown from, say, 3 to
        /// 4, which shows that the old contact is over.
        /// </summary>
        private readonly int life = shape.Life;

        public Shape Shape { get; } = shape;
        /// <summary>
        /// Kept from the start, so an exit names the layer that the enter named, even if it has
        /// changed since.
        /// </summary>
        public int Layer { get; } = shape.Object.Layer;
        public bool IsSameLife => Shape.Life == life && Shape.ActiveAndEnabled && Shape.Step.IsInWorld;
    }

    private readonly record struct Report(Turn Turn, Side First, Side Second, bool IsSolid, Approach Approach, bool LayerOnly);

    private sealed class Pair(Shape first, Shape second)
    {
        public readonly Shape First = first, Second = second;
        public (Side First, Side Second) Sides;
        public Approach Approach;
        public int SeenInStep;
        public bool IsOpen, IsSolid, WasForbidden;
    }
}
