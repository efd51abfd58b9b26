namespace Engine2D;

/// <summary>Where something lies among all that is drawn. What compares greater lies in front.</summary>
/// <param name="Stack">In the scene the sorting layer, on the screen the order of the canvas, or of the screen that has it.</param>
/// <param name="Front">On the screen, the place in <see cref="Foreground"/>; within that come the order of the canvas and its place in the hierarchy.</param>
/// <param name="Group">In a sorting group the place of the group, else its own; and <paramref name="Inner"/> the order within.</param>
internal readonly record struct Depth(bool OnScreen, int Stack, int Front, (int Order, int Place) Sheet, int Order, float Z, int Group, int Inner, int Place) : IComparable<Depth>
{
    public int CompareTo(Depth other) =>
        OnScreen != other.OnScreen ? OnScreen.CompareTo(other.OnScreen)
        : Stack != other.Stack ? Stack.CompareTo(other.Stack)
        : Front != other.Front ? Front.CompareTo(other.Front)
        : Sheet != other.Sheet ? Sheet.CompareTo(other.Sheet)
        : Order != other.Order ? Order.CompareTo(other.Order)
        : Z != other.Z ? other.Z.CompareTo(Z)
        : Group != other.Group ? Group.CompareTo(other.Group)
        : Inner != other.Inner ? Inner.CompareTo(other.Inner)
        : Place.CompareTo(other.Place);
}

/// <summary>A drawable or a shape, with what the objects above it do to it.</summary>
/// <param name="Clip">In the world, or for the screen in reference pixels.</param>
/// <param name="Cut">The nearest mask that needs more than the clip.</param>
/// <param name="Lag">How far behind its place it is shown, because that changes in physics steps.</param>
internal readonly record struct DrawItem(Component What, Depth Depth, float Alpha, Bounds? Clip, CutMask? Cut, Vector2 Lag, bool BlocksPointer);

/// <summary>Lists what is active from back to front. Drawing and the pointer both use it, so they never disagree.</summary>
internal static class DrawList
{
    public static void Collect(List<DrawItem> items, bool shapesToo = false)
    {
        var place = 0;
        Foreground.Settle();
        for (var i = 0; i < Scenes.Loaded.Count; i++)
        {
            foreach (var root in Scenes.Loaded[i].RootList)
                Visit(root, new Inherited { Alpha = 1, BlocksPointer = true }, items, shapesToo, ref place);
        }
        items.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
    }

    private static void Visit(SceneObject at, Inherited above, List<DrawItem> items, bool shapesToo, ref int place)
    {
        if (!at.ActiveInScene)
            return;
        if (at.Front.Place > 0)
            above.Front = at.Front;
        foreach (var component in at.Components)
            above.Take(component, place);
        foreach (var component in at.Components)
        {
            if ((component is Drawable || (shapesToo && component is Shape)) && component.ActiveAndEnabled && !above.IsHidden)
                items.Add(new(component, above.DepthOf(component, ++place), above.Alpha, above.Clip, above.Cut, above.Lag, above.BlocksPointer));
        }
        foreach (var child in at.ChildSpan)
            Visit(child, above, items, shapesToo, ref place);
    }

    private struct Inherited
    {
        public float Alpha;
        public bool BlocksPointer;
        public Bounds? Clip;
        public CutMask? Cut;
        public Vector2 Lag;
        public Front Front;
        private Canvas? canvas;
        private SortingGroup? group;
        private int canvasPlace, groupPlace;
        private bool onScreen;

        public readonly bool IsHidden => onScreen && Front.Place > 0 && Front.Place <= Foreground.Hidden;

        public void Take(Component component, int place)
        {
            switch (component)
            {
                case Canvas { Enabled: false }:
                    (Alpha, BlocksPointer) = (0, false);
                    break;
                case Canvas nearest:
                    onScreen |= canvas is null && nearest.Mode == CanvasMode.Screen;
                    (canvas, canvasPlace) = (nearest, place);
                    break;
                case CanvasGroup { Enabled: true } faded:
                    Alpha = faded.Alpha * (faded.IgnoresParents ? 1 : Alpha);
                    BlocksPointer = faded.BlocksPointer && (faded.IgnoresParents || BlocksPointer);
                    break;
                case SortingGroup { Enabled: true } outermost when group is null:
                    (group, groupPlace) = (outermost, place);
                    break;
                case CutMask { Enabled: true } mask:
                    if (!mask.Outside)
                        Clip = Clip?.Intersect(mask.WorldBounds) ?? mask.WorldBounds;
                    if (!mask.IsUprightBox)
                        (mask.Above, Cut) = (Cut, mask);
                    break;
                case Body { Enabled: true } body:
                    Lag = body.Lag;
                    break;
            }
        }

        public readonly Depth DepthOf(Component what, int place)
        {
            // A shape lies where its picture does.
            var sprite = what is Shape ? what.Object.Get<SpriteRenderer>() : what as SortedDrawable;
            if (onScreen)
                return new(true, Front.Place > 0 ? Front.Order : canvas!.Order, Front.Place, (canvas!.Order, canvasPlace), sprite?.Order ?? 0, 0, place, 0, place);
            if (sprite is null && canvas is not null)
                return new(false, canvas.SortingLayer.Rank, 0, default, canvas.Order, canvas.Object.Position.Z, place, 0, place);
            return group is null
                ? new(false, sprite?.SortingLayer.Rank ?? 0, 0, default, sprite?.Order ?? 0, what.Object.Position.Z, place, 0, place)
                : new(false, group.SortingLayer.Rank, 0, default, group.Order, group.Object.Position.Z, groupPlace, sprite?.Order ?? 0, place);
        }
    }
}
