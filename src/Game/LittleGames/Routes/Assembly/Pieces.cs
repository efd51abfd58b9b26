namespace Duskwharf;

/// <summary>A loose piece on the workbench, which the cursor picks up and carries.</summary>
public sealed class ActivityTrigger : Component
{
    /// <summary>0 for none.</summary>
    [RefersTo<EventExDefine>] public int PointerDown_EventId, PointerUp_EventId;

    public bool IsAcceptPointerDown, IsAcceptPointerUp, IsAcceptPointerMove;

    private SpriteRenderer Picture => field ??= Object.Need<SpriteRenderer>();

    public void M_OnPointerDown()
    {
        if (IsAcceptPointerDown)
            NewEventListener.PushIfAny(PointerDown_EventId);
    }

    public void M_OnPointerUp()
    {
        if (IsAcceptPointerUp)
            NewEventListener.PushIfAny(PointerUp_EventId);
    }

    /// <summary>In the world.</summary>
    public void M_OnPointerMove(float x, float y)
    {
        if (IsAcceptPointerMove)
            Object.Position = new(x, y, 0);
    }

    public void SetOrderInLayer(int order) => Picture.Order = order;

    public void SetNormalOrderInLayer() => SetOrderInLayer(0);

    public string GetSpriteName() => Picture.Sprite?.Name ?? "";

    protected override void OnCreate()
    {
        var bounds = Picture.Sprite?.Bounds ?? default;
        Object.Add(new BoxShape { Area = true, Size = bounds.Size, Offset = bounds.Center });
        Object.Add(new Body { Kind = BodyKind.Kinematic, GravityScale = 0 });
    }
}

/// <summary>A part of the workbench that can be looked at from near.</summary>
public sealed class MoveCameraArea : Component
{
    /// <summary>Half the height that is then seen.</summary>
    public float CameraSize = 1;

    [RefersTo<EventExDefine>] public int JoinTriggerEvent, LeaveTriggerEvent;
}

/// <summary>Where a piece can be put aside. It lights up while one is held over it.</summary>
public sealed class TriggerJoinTempPack : Component
{
    private static readonly Color Waiting = Color.White, Lit = Color.FromBytes(255, 235, 4, 255);

    private SpriteRenderer Sprite_ => field ??= Object.Need<SpriteRenderer>();

    [NotData]
    public bool IsJoin
    {
        get;
        set
        {
            field = value;
            Sprite_.Color = value ? Lit : Waiting;
        }
    }

    protected override void OnAreaEnter(Contact contact) => IsJoin = true;

    protected override void OnAreaStay(Contact contact) => IsJoin = true;

    protected override void OnAreaExit(Contact contact) => IsJoin = false;
}

/// <summary>A piece that was put aside, in the list of them.</summary>
public sealed class PackItemView : Component
{
    public Button? Button_;

    private Action? Callback;

    private Image Image_ => field ??= Object.Need<Image>();

    public void SetImage(string spriteName) => Image_.Sprite = SpriteAltasManager.Find(spriteName);

    public void SetCallBack(Action? callback) => Callback = callback;

    public void CallBack() => Callback?.Invoke();
}
