/*
 * Moves a platform between the points of a path in the physics step, and makes the figure standing
 * on it a child so that it moves along. Contacts lead to Take and LetGo, which change the figure's
 * parent and put it back. OnPhysicsStep moves the platform, picks the next point through
 * ChooseNext and, unless it turns back, calls AdjustSpeed, which writes the MoveSpeed of the
 * figure's PlayerStateListener.
 */
using static Duskwharf.PlayerStateController;

namespace Duskwharf;

/// <summary>Goes to and fro along a path, and carries the figure that stands on it.</summary>
public class MoveablePlatform : BasePlatform
{
    public float Velocity = 2;

    /// <summary>On the platform's parent.</summary>
    public Vector2[] MovePathList = [];

    public int NextPositionIndex;

    private const float BonusAgainstIt = 0.5f, LeastUpright = 0.5f;

    private SceneObject? StandingPlayerTransform, PlayerParentTransform;
    private PlayerStateListener? PlayerStateListener;
    private float OriginPlayerMoveSpeed = -1;
    private bool IsLastPositionTouched;
    private Vector2 NextTargetPosition, LastPosition;

    protected virtual bool IsWithRelativeMovement => true;

    protected override void OnActivate()
    {
        if (MovePathList is not [])
            NextTargetPosition = MovePathList[NextPositionIndex];
    }

    protected override void OnPhysicsStep()
    {
        if (MovePathList is [])
            return;
        LastPosition = Object.LocalPosition.XY;
        var way = NextTargetPosition - LastPosition;
        var step = Velocity * Clock.Step;
        // Snapping to a point that is within one step prevents overshoot, and keeps a way of
        // length zero from being normalized.
        var hasArrived = way.Length() <= step;
        Object.LocalPosition = Object.LocalPosition.WithXY(hasArrived ? NextTargetPosition : LastPosition + Vector2.Normalize(way) * step);
        // A path of one point must not reach ChooseNext, where the index would become -1.
        if (hasArrived && MovePathList.Length > 1 && ChooseNext())
            return;
        AdjustSpeed(Object.LocalPosition.X - LastPosition.X);
    }

    protected override void OnHitEnter(Contact contact) => Take(contact);

    protected override void OnHitStay(Contact contact) => Take(contact);

    protected override void OnHitExit(Contact contact)
    {
        if (contact.Tag == PlatformGameTag.GAME_PLAYER)
            LetGo();
    }

    // Whoever still stands there must not vanish with it.
    protected override void OnDeactivate() => LetGo();

    // Not one that it only pushes aside, or that has bumped its head at it.
    private void Take(Contact contact)
    {
        if (StandingPlayerTransform is not null || contact.Tag != PlatformGameTag.GAME_PLAYER || contact.Normal.Y > -LeastUpright)
            return;
        var figure = contact.Other.Body?.Object ?? contact.OtherObject;
        (StandingPlayerTransform, PlayerParentTransform) = (figure, figure.Parent);
        // Read on the first landing only, so that a speed raised here is not taken for the normal
        // one later.
        if (PlayerStateListener is null && (PlayerStateListener = figure.Get<PlayerStateListener>()) is not null)
            OriginPlayerMoveSpeed = PlayerStateListener.MoveSpeed;
        figure.SetParent(Object);
    }

    private void LetGo()
    {
        // If something else has become its parent meanwhile, such as another platform, the figure
        // stays there.
        if (StandingPlayerTransform is { Exists: true } figure && figure.Parent == Object)
            figure.SetParent(PlayerParentTransform);
        StandingPlayerTransform = null;
    }

    /// <returns>Whether it turns back.</returns>
    private bool ChooseNext()
    {
        // With three points the index runs 0, 1, 2, 1, 0, 1: at an end the flag flips first, and
        // the index then moves the other way.
        var isTurning = NextPositionIndex == (IsLastPositionTouched ? 0 : MovePathList.Length - 1);
        IsLastPositionTouched ^= isTurning;
        NextPositionIndex += IsLastPositionTouched ? -1 : 1;
        NextTargetPosition = MovePathList[NextPositionIndex];
        return isTurning;
    }

    // Running against it would otherwise be running on the spot.
    private void AdjustSpeed(float moved)
    {
        if (!IsWithRelativeMovement || StandingPlayerTransform is null || PlayerStateListener is not { } figure || moved == 0)
            return;
        // With the defaults, running right on a platform that goes left gets 1.5 + 2 * 0.5 = 2.5,
        // which still gains 0.5 units a second; at 1.5 the figure would be carried backwards.
        var (against, along) = moved < 0 ? (State.RightMove, State.LeftMove) : (State.LeftMove, State.RightMove);
        if (figure.CurrentState == against)
            figure.MoveSpeed = OriginPlayerMoveSpeed + Velocity * BonusAgainstIt;
        else if (figure.CurrentState == along)
            figure.MoveSpeed = OriginPlayerMoveSpeed;
    }
}

/// <summary>Nobody runs on it.</summary>
public sealed class RotarySawPlatform : MoveablePlatform
{
    protected override bool IsWithRelativeMovement => false;
}
