using static Duskwharf.GameEvent.Camera;

namespace Duskwharf;

/// <summary>
/// The camera rig of a level. In each frame it plays a scripted move, or looks up or down, or follows the player within
/// its limits. It must stand before the level's <see cref="Parallax"/> layers, which read where it has gone.
/// </summary>
public sealed partial class CameraControl : SceneSingleton<CameraControl>
{
    public const float CamerMove_COEFFICIENT = 0.05f, ZOOM_COEFFICIENT_DEFAULT = 0.02f;

    private const float CameraDeadArea = 0.01f;
    private const float NearTheRole = 200 * CameraDeadArea;

    /// <summary>In parts of half the view: so far apart two people still stand between the portraits, and so high is the picture below the film bars.</summary>
    private const float NearEnough = 0.7f, BelowTheBars = 0.8f;

    private const float HeightOfAPerson = 1.3f;

    /// <summary>The limits of the rig's own position. Equal ones pin it.</summary>
    public float MaxTop, MaxBottom, MaxLeft, MaxRight;

    /// <summary>How far she may be right, and left, of the rig before it follows.</summary>
    public float FollowLeftDistance, FollowRightDistance;

    /// <summary>The part of the way that it goes in a sixtieth of a second, like all factors here.</summary>
    public float XFollowSpeed = 0.5f, YFollowSpeed = 0.5f;

    /// <summary>How far above her feet it aims.</summary>
    public float YGain = 2.58f;

    public float CameraLookAtTopOffset = 2, CameraLookAtBottomOffset = 2;

    private float DefualtSize, ZoomCoefficient = ZOOM_COEFFICIENT_DEFAULT;
    private Vector2? _CameraLookAt;
    private bool isLookingBack, _StartArriveAtRole;
    private SceneObject? farSpeaker;
    private Camera? _UICamera;

    public Camera? Camera { get; private set; }

    /// <summary>The level's own, in half the height of the view.</summary>
    public float UsualSize => DefualtSize;

    /// <summary>
    /// What the story has done to the camera. It is a part of the moment: whoever goes on from there sees what she has seen.
    /// </summary>
    public StoryView Story { get; private set; } = new();

    public float NowYGain { get; private set; }
    public float NowCameraLookAtTopOffset { get; private set; }
    public float NowCameraLookAtBottomOffset { get; private set; }

    private float CameraTargetSize => Story.HalfHeight > 0 ? Story.HalfHeight : DefualtSize;
    private float _TargetYGain => Story is { YGain: 0, HasNoYGain: false } ? YGain : Story.YGain;

    private static Role? Role => RoleManager.Instance?.GetRole();

    /// <summary>Who speaks to her from so far away that no picture shows both.</summary>
    private SceneObject? FarSpeaker => !ConversationManager.IsSheSpeaking && ConversationManager.Partner is { } speaker && !IsBesideHer(speaker) ? speaker : null;

    /// <summary>
    /// What stands in the picture: she, and in a talk the other one as well. The panel lies over whatever is below the feet, and so it is the lower
    /// of the two that counts.
    /// </summary>
    private Vector2? Feet => farSpeaker?.Position.XY ?? (Role?.ShownPosition is not { } hers ? null
        : ConversationManager.Partner is { } partner && IsBesideHer(partner) ? new((hers.X + partner.Position.X) / 2, Math.Min(hers.Y, partner.Position.Y))
        : hers);

    private Vector2 Place
    {
        get => Object.Position.XY;
        set => Object.Position = Object.Position.WithXY(value);
    }

    /// <summary>How much less a closer view shows to each side. It may come so much nearer to the level's ends, or who talks there would be cut off.</summary>
    private Vector2 Spare => Camera is null ? default : Math.Max(0, DefualtSize - Camera.ViewHalfHeight) * new Vector2(Camera.Aspect, 1);

    private float LowestNow => MaxBottom == MaxTop ? MaxBottom : MaxBottom - Spare.Y;

    public Vector3 LimitPosition(Vector3 position) => new(
        position.X > MaxRight + Spare.X ? MaxRight + Spare.X : Math.Max(position.X, MaxLeft - Spare.X),
        position.Y > MaxTop ? MaxTop : Math.Max(position.Y, LowestNow),
        Object.Position.Z);

    /// <summary>Where it would stand to have her in its dead zone, and whoever talks with her.</summary>
    public Vector3 CulculateTargetPoint()
    {
        if (Feet is not { } feet)
            return Object.Position;
        var x = feet.X - Place.X > FollowLeftDistance ? feet.X - FollowLeftDistance
            : Place.X - feet.X > FollowRightDistance ? feet.X + FollowRightDistance
            : Place.X;
        return LimitPosition(new(x, feet.Y + NowYGain, 0));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetLookAtOffsets();
        Camera = Object.Find("Main Camera")?.Get<Camera>();
        _UICamera = Object.Find("Main Camera/Vice Camera")?.Get<Camera>();
        DefualtSize = Camera?.ViewHalfHeight ?? 0;
        GoOn();
    }

    protected override void OnStartup()
    {
        var (target, hasArrived) = (CameraMoveTargetManager.Instance.GetMoveTarget(Story.TargetID), Story.HasArrived);
        if (target is null)
            return;
        CameraMove(target.Move);
        Story.HasArrived = hasArrived;
    }

    protected override void OnTeardown()
    {
        BreakOffMove();

        // A game that has been loaded brings its own.
        if (PlayerSys.Instance.Archive is { } state && state.View == Story)
            state.View = null;
    }

    protected override void OnListen()
    {
        Listen<CameraMoveInfo>(GameEvent.Camera.CameraMove, CameraMove);
        Listen<float, float>(CameraZoomChange, (size, coefficient) => (Story.HalfHeight, ZoomCoefficient) = (size, coefficient));
        Listen(CameraZoomReturn, () => Story.HalfHeight = 0);
        Listen(CameraImmediatelyMove, () => Object.Position = CulculateTargetPoint());
        Listen(CameraMoveBack, () => (_MoveBack, Story.TargetID) = (true, 0));
        Listen<float>(CameraSizeReadapt, size => (DefualtSize, Story.HalfHeight) = (size, 0));
        Listen<float>(CameraLookAt, y => (_CameraLookAt, isLookingBack) = (new(Place.X, LimitPosition(new(0, y, 0)).Y), false));
        Listen(ReturnCameraLookAt, () => isLookingBack = true);
        Listen<float>(SetLookAtTopValue, offset => NowCameraLookAtTopOffset = offset);
        Listen<float>(SetLookAtBottomValue, offset => NowCameraLookAtBottomOffset = offset);
        Listen(ReturnLookAtValue, ResetLookAtOffsets);
        Listen<float>(SetYGainValue, gain => (Story.YGain, Story.HasNoYGain) = (gain, gain == 0));
        Listen(ReturnYGainValue, () => (Story.YGain, Story.HasNoYGain) = (0, false));
        Listen(StartArriveAtRole, () => _StartArriveAtRole = true);
    }

    protected override void OnLateFrame()
    {
        if (_CameraMoveInfo is { } move)
            PlayMove(move);
        else if (_CameraLookAt is { } point)
            Look(point);
        else if (Role is not null)
            Follow();

        if (Camera is not null && !Mathx.Approximately(Camera.ViewHalfHeight, CameraTargetSize))
            Zoom(Camera);
        NowYGain = Mathx.Lerp(NowYGain, _TargetYGain, Clock.Share(CamerMove_COEFFICIENT));
    }

    // Without this it would creep by ever smaller steps, and the picture would shimmer.
    private static float Settled(float from, float to) => Math.Abs(from - to) > 0.0001f ? MathF.Truncate(to * 10000 + 0.5f) / 10000 : from;

    private bool IsBesideHer(SceneObject partner)
    {
        if (Camera is null || Role is not { } role)
            return true;
        var way = Vector2.Abs(partner.Position.XY - role.ShownPosition);
        return way.X <= NearEnough * Camera.Aspect * CameraTargetSize && way.Y <= BelowTheBars * CameraTargetSize + _TargetYGain - HeightOfAPerson;
    }

    private void GoOn()
    {
        if (PlayerSys.Instance.Archive is { } state)
            Story = state.View ??= new();
        if (Story.HalfHeight > 0)
            SetSize(Story.HalfHeight);
        NowYGain = _TargetYGain;
        if (Story.HasFilmBars)
            ScreenMaskManager.Instance?.ShowFilmMask();
    }

    private void SetSize(float halfHeight)
    {
        Camera?.ViewHalfHeight = halfHeight;
        _UICamera?.ViewHalfHeight = halfHeight;
    }

    private void ResetLookAtOffsets() => (NowCameraLookAtTopOffset, NowCameraLookAtBottomOffset) = (CameraLookAtTopOffset, CameraLookAtBottomOffset);

    /// <summary>True, and exactly there, once it has come close enough.</summary>
    private bool GoTo(Vector2 place, Vector2 target)
    {
        var arrived = Vector2.Distance(place, target) <= CameraDeadArea;
        Place = arrived ? target : place;
        return arrived;
    }

    private void Look(Vector2 point)
    {
        var target = isLookingBack ? CulculateTargetPoint().XY : point;
        if (GoTo(Mathx.Lerp(Place, target, Clock.Share(CamerMove_COEFFICIENT)), target) && isLookingBack)
            _CameraLookAt = null;
    }

    // As the view grows again, it must not show what lies beyond the level's ends.
    private void Zoom(Camera camera)
    {
        var isWithin = LimitPosition(Object.Position) == Object.Position;
        SetSize(Mathx.Lerp(camera.ViewHalfHeight, CameraTargetSize, Clock.Share(ZoomCoefficient)));
        if (isWithin)
            Object.Position = LimitPosition(Object.Position);
    }

    private void Follow()
    {
        // A cut, there and back: it would only rush past what lies between.
        if (farSpeaker != (farSpeaker = FarSpeaker))
            Object.Position = CulculateTargetPoint();
        var (from, target) = (Place, CulculateTargetPoint().XY);
        Place = new(
            Settled(from.X, Mathx.Lerp(from.X, target.X, Clock.Share(XFollowSpeed))),
            Settled(from.Y, Mathx.Lerp(from.Y, target.Y, Clock.Share(YFollowSpeed))));
        if (!_StartArriveAtRole || Vector2.Distance(Place, target) >= NearTheRole)
            return;
        _StartArriveAtRole = false;
        EventDispatcher.TriggerEvent(ArriveAtRole);
    }
}
