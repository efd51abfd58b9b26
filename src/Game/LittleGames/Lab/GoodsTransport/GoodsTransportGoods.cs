namespace Duskwharf;

/// <summary>Something that the hook carries from hatch to hatch.</summary>
public sealed class GoodsTransportGoods : Component
{
    /// <summary>The choice that stands for it.</summary>
    public int GoodsID = 1;

    /// <summary>It rests on the floor, or on goods of a larger value.</summary>
    public int GoodsValue = 1;

    /// <summary>Pushed when everything has arrived and this was among it.</summary>
    [RefersTo<EventExDefine>] public int SuccessEventID;

    /// <summary>The hatch below which it was last set down, or stands at first. From 0.</summary>
    public int WindowIndex;

    public Body Body => field ??= Object.Need<Body>();

    public Vector2 BottomPosition => Object.Need<BoxShape>().Bounds.At(new(0.5f, 0));
}

/// <summary>A hatch above which the hook can stop.</summary>
[Needs("HookPoint")]
public sealed class GoodsTransportWindow : Component
{
    private const float HalfWidth = 1.4f;

    public Vector2 Position => Object.Need("HookPoint").Position.XY;

    /// <summary>From the ground up to the hook.</summary>
    public bool Holds(Vector2 place) => Math.Abs(place.X - Position.X) < HalfWidth && Math.Abs(place.Y - Object.Position.Y) < Position.Y - Object.Position.Y;
}

/// <summary>One of the goods from which the player chooses.</summary>
public sealed class GoodsTransportUIItem : Component
{
    public required LittleGameVirtualButton MyButton;
    public int GoodsID = 1;

    public event Action<int>? onClick;

    public void Click() => onClick?.Invoke(GoodsID);

    protected override void OnStartup() => MyButton.onClick += Click;
}
