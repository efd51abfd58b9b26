namespace Duskwharf;

/// <summary>
/// Something that the crane can lift, or break. It needs a body and a box shape on the layer "Box", and tells the crane
/// when it has landed.
/// </summary>
[NeedsStates("", "Shake", "Fall", "P1", "P2")]
public class ElectromagneticObject : GameComponent
{
    private const float FallingGravity = 10.75f, SecondsToBreak = 1;

    // The box of a crate without its lid.
    private const float LidlessHeight = 2.2214f;
    private static readonly Vector2 lidlessOffset = new(0, -0.065f);

    public Type ObjectType;
    public required Animator TargetAnimator;

    /// <summary>Reserved.</summary>
    [RefersTo<EventExDefine>] public int LadderBoxPlacedLeftPosEventID;

    /// <summary>The point of the crane's rail under which it stands.</summary>
    public int CurPostionIndex;

    private SceneObject? _OriginalParent;
    private int _BeHittedTime;

    public enum Type
    {
        WoodinessBox,
        PintSizedFerruginousBox,
        ManSizedFerruginousBox,
        Robot,
    }

    /// <summary>It has been let go, and has not landed yet.</summary>
    [NotData]
    public bool IsFalling { get; set; }

    [NotData]
    public bool IsFallFromTop { get; set; }

    [NotData]
    public bool IsFirstTimeBeSuckUp { get; set; } = true;

    public bool CanBeLifted => ObjectType > Type.WoodinessBox;

    public BoxShape _BoxCollider => field ??= Object.Need<BoxShape>();

    public float BoxTopPosition => _BoxCollider.Bounds.Max.Y;

    /// <summary>The crane whose magnet holds it.</summary>
    [NotData]
    public ElectromagneticSukingDisc? AdsorbedDisc
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Object.SetParent(value is null ? _OriginalParent : value.DiscObject);

            // The disc may swing. What it takes up hangs straight from it, and what it lets go lands straight.
            Object.LocalAngle = 0;
            (Body.GravityScale, Body.Velocity) = (value is null ? FallingGravity : 0, Vector2.Zero);
        }
    }

    protected Body Body => field ??= Object.Need<Body>();

    public virtual void PlayShakeAnim() => TargetAnimator.PlayFromStart("Shake");

    public virtual void PlayFallAnim() => TargetAnimator.PlayFromStart("Fall");

    /// <summary>For an animation or an event of a level, whose crate loses its lid. The levels of today bind it to nothing.</summary>
    public virtual void PlayP1Anim()
    {
        if (ObjectType == Type.WoodinessBox)
            (_BoxCollider.Offset, _BoxCollider.Size) = (lidlessOffset, _BoxCollider.Size with { Y = LidlessHeight });
        TargetAnimator.PlayFromStart("P1");
    }

    public virtual void PlayP2Anim() => TargetAnimator.PlayFromStart("P2");

    public void OnBoxBeDestroy()
    {
        Object.Destroy();
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnBoxSmashed);
    }

    public int GetDialogIdFromEvent(int eventId) => ElectromagneticSukingDisc.GetDialogIdFromEvent(eventId);

    protected override void OnCreate() => _OriginalParent = Object.Parent;

    protected override void OnHitEnter(Contact contact)
    {
        if (contact.Layer == Def.Layer.Box)
        {
            if (contact.OtherObject.Get<ElectromagneticObject>() is not { } other)
                return;
            if (ObjectType == Type.WoodinessBox && other.CanBeLifted)
                Break();
        }
        else if (contact.Layer != Def.Layer.Ground)
        {
            return;
        }
        if (!IsFalling)
            return;
        IsFalling = false;
        PlayFallAnim();
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnBoxDropDown);
    }

    private void Break()
    {
        if (_BeHittedTime++ > 0)
            return;
        PlayP2Anim();

        // Its planks lie where it stood, with nothing to hold them.
        (Body.GravityScale, Body.Velocity, _BoxCollider.Enabled) = (0, Vector2.Zero, false);
        Later(SecondsToBreak, OnBoxBeDestroy);
    }
}
