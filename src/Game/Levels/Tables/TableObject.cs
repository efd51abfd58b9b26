namespace Duskwharf.LevelEdit;

/// <summary>How a thing shows that it has the focus.</summary>
public enum TableObjectBehavierType
{
    /// <summary>It pulses.</summary>
    Flicker,

    /// <summary>Its sprite is a mark that is unseen otherwise.</summary>
    Cursor,

    /// <summary>Its material draws an edge.</summary>
    OutSideLine,
}

public enum TableObjectState
{
    None,
    Focus,
    Selected,
}

public enum TableObjectType
{
    Move,
    Research,
    Obtain,
}

/// <summary>A thing on a table. Its shape is an area on the layer "TableObject", and one that can be moved has a body.</summary>
public sealed class TableObject : LevelObject
{
    private const float EdgeWidth = 0.03f;

    private static readonly Color focusEdge = Values.Read<Color>("#00F4FFFF"), selectedEdge = Values.Read<Color>("#F1FF00FF");

    /// <summary>What is said of it when it is examined or taken; 0 for nothing.</summary>
    [RefersTo<LocalizationDefineDefine>] public int ContentID;

    /// <summary>Pushed when it is examined or taken; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int EventID;

    public TableObjectBehavierType MyBehavierType;
    public TableObjectType MyType;

    /// <summary>The lowest and the highest alpha of the pulse, and its speeds in alpha a frame.</summary>
    public Vector2 AlphaFlickerRange = new(0.7f, 1);

    public float FlickerSpeed_Focus = 0.02f, FlickerSpeed_Selected = 0.01f;

    private readonly Slot SelectedAniTask = new();
    private readonly List<TableObject> Others = [];
    private float FlickerSpeed = 0.08f;

    public override LevelObjectModel MyDataModel => MyTableObjectModel;

    public TableObjectModel MyTableObjectModel { get; } = new();

    public Body? MyBody => field ??= Object.Get<Body>();

    /// <summary>Another thing lies on top of it.</summary>
    public bool IsCovered => Others.Exists(other => other.Order > Order);

    [NotData]
    public int Order
    {
        get => MyRenderer?.Order ?? 0;
        set => MyRenderer?.Order = value;
    }

    [NotData]
    public TableObjectState MyState
    {
        get;
        set
        {
            field = value;
            if (MyBody is { } body)
            {
                body.Kind = value == TableObjectState.Selected ? BodyKind.Dynamic : BodyKind.Kinematic;
                body.Velocity = Vector2.Zero;
            }
            if (MyBehavierType == TableObjectBehavierType.OutSideLine)
                ShowEdge(value);
            else
                ShowPulse(value);
        }
    }

    private TableRoot? ParentTableRoot => field ??= Object.GetAbove<TableRoot>();

    public bool Contains(Vector2 point) => Object.Get<Shape>()?.Contains(point) == true;

    protected override void LoadDataFromEvent() => MyTableObjectModel.CanMove = LoadedState<ObjectState_TableObject>() != ObjectState_TableObject.CannotMove;

    protected override void OnActivate()
    {
        base.OnActivate();
        ParentTableRoot?.AddObject(this);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        ParentTableRoot?.RemoveObject(this);

        // What goes while this is off isn't reported, and what still touches it enters anew.
        Others.Clear();
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (Of(contact) is { } other && !Others.Contains(other))
            Others.Add(other);
    }

    protected override void OnAreaExit(Contact contact) => Others.Remove(Of(contact)!);

    internal static TableObject? Of(Contact contact) =>
        contact.Layer == Layers.Index(nameof(TableObject)) ? contact.OtherObject.GetAbove<TableObject>() : null;

    private void ShowEdge(TableObjectState state)
    {
        MyRenderer?.Material.SetFloat("_OffsetUV", state == TableObjectState.None ? 0 : EdgeWidth);
        MyRenderer?.Material.SetColor("_EdgeColor", state == TableObjectState.Selected ? selectedEdge : focusEdge);
    }

    private void ShowPulse(TableObjectState state)
    {
        var isMark = MyBehavierType == TableObjectBehavierType.Cursor;
        if (state == TableObjectState.None)
        {
            if (SelectedAniTask.Routine is not null)
                MyRenderer?.Color = Color.White with { A = isMark ? 0 : 1 };
            SelectedAniTask.Stop();
            return;
        }
        FlickerSpeed = state == TableObjectState.Selected ? FlickerSpeed_Selected : FlickerSpeed_Focus;
        if (SelectedAniTask.Running)
            return;
        if (isMark)
            MyRenderer?.Color = Color.White with { A = AlphaFlickerRange.X };
        SelectedAniTask.Routine = Routines.Run(Pulse(), this);
    }

    private IEnumerator Pulse()
    {
        for (var direction = 1; MyRenderer is { } sprite;)
        {
            direction = sprite.Color.A >= AlphaFlickerRange.Y ? -1 : sprite.Color.A <= AlphaFlickerRange.X ? 1 : direction;
            sprite.Color = sprite.Color with { A = sprite.Color.A + FlickerSpeed * Clock.Sixtieths * direction };
            yield return null;
        }
    }

    public sealed class TableObjectModel : LevelObjectModel
    {
        public bool CanMove = true;
    }
}
