/*
 * Runs a cutting game in which the bar's zone gates a gun that travels from corner to corner. Each
 * pass of GameInputHandle first feeds taps to QTEBar, then works out a direction from held keys or
 * the arrows, and moves the gun only if the indicator is in the zone. StartEdge opens an edge by
 * fixing its target corner, its mask and its arrow; Cut advances the gun and closes the edge on
 * arrival. Between edges CurMoveInfo is null and the gun rests on the last entry of
 * _TouchedPointList, so GameInitialize has to add the starting corner before anything else asks
 * for it.
 */
namespace Duskwharf;

/// <summary>
/// A rectangle is cut out along its four edges, in either sense. The gun cuts only while taps keep the indicator of the bar in
/// its zone.
/// </summary>
[NeedsStates("Tap", "QteMouse2", "QteMouse3")]
[NeedsStates("Plate", "Falls")]
public sealed class ObjectsCuttingGame : BaseLittleGame
{
    public required SceneObject SprayGunPosIndicator;
    public required Animator QTEAnimator;
    public required ObjectsCuttingQTEBar QTEBar;

    /// <summary>What is cut out. It falls before anybody says a word.</summary>
    public Animator? Plate;

    public required AudioSource CuttingAudio, CompletedAudio;
    public required ParticleSystem GunParticleSystem;
    public required CuttingPath LeftCuttingPath, TopCuttingPath, RightCuttingPath, BottomCuttingPath;

    /// <summary>Arrows to the edge that comes next.</summary>
    public required SceneObject TopLeftToRightTip, TopRightToLeftTip, BottomLeftToRightTip, BottomRightToLeftTip,
        LeftTopToBottomTip, LeftBottomToTopTip, RightTopToBottomTip, RightBottomToTopTip;

    /// <summary>They lead the gun to the next corner, so that every further press is free to feed it.</summary>
    public required ArrowKeys Arrows;

    /// <summary>The corners, the top left one first. Those of an edge lie on exactly the same line.</summary>
    public List<SceneObject> CuttingPathList = [];

    /// <summary>
    /// An index into CuttingPathList. The two arrows lit at the start are those that leave the top
    /// left corner, which is index 0.
    /// </summary>
    public int StartPointPathIndex;

    /// <summary>Of the gun, in units a second.</summary>
    public float IndicatorMoveSpeed;

    /// <summary>
    /// The order matters when two keys are held at a corner: at the top left one Right comes before
    /// Down, so Right starts its edge and Down no longer matches it.
    /// </summary>
    private static readonly Direction[] directions = [Direction.Left, Direction.Right, Direction.Up, Direction.Down];

    /// <summary>
    /// A tap pushes for 0.25 s. A pulled gun taps again only after 0.6 s, so the indicator is
    /// pushed for about 0.25 s and then falls for about 0.35 s.
    /// </summary>
    private const float PushSeconds = 0.25f, PulledTapSeconds = 0.6f;
    private const float CuttingSpray = 100, IdleSpray = 50;

    /// <summary>
    /// Corners in the order they were reached, the start included. Four edges from the top left
    /// corner give five entries, the last equal to the first.
    /// </summary>
    private readonly List<SceneObject> _TouchedPointList = [];
    /// <summary>
    /// Null while the gun rests on a corner. Once set, target and direction stay fixed until the
    /// gun arrives, so an edge can't be left halfway.
    /// </summary>
    private (SceneObject TargetPoint, Direction MoveDireciton)? CurMoveInfo;
    /// <summary>
    /// The first is the corner where the latest edge began, which CornerTo leaves out.
    /// </summary>
    private SceneObject? _LastLeavePathPoint, _CurShowTip;
    private CuttingPath? _CurCuttingPath;
    /// <summary>
    /// Set by the arrows and kept after the push ends, so the gun goes on by itself until it
    /// reaches the corner or a direction key is held.
    /// </summary>
    private Direction? led;
    /// <summary>
    /// Seconds since the last tap.
    /// </summary>
    private float _QTEChillingTimes;

    private SceneObject _LastTouchPathPoint => _TouchedPointList[^1];

    /// <summary>
    /// Only X and Y are cut coordinates; the setter keeps the depth of the indicator.
    /// </summary>
    private Vector2 Gun
    {
        get => SprayGunPosIndicator.Position.XY;
        set => SprayGunPosIndicator.Position = new(value, SprayGunPosIndicator.Position.Z);
    }

    protected override void GameInitialize()
    {
        _TouchedPointList.Add(CuttingPathList[StartPointPathIndex]);
        Gun = _LastTouchPathPoint.Position.XY;
        QTEBar.Initialize();
    }

    protected override void OnGameStarted()
    {
        TopLeftToRightTip.Active = LeftTopToBottomTip.Active = true;
        QTEBar.StartIndicatorMove();
        QTEBar.StartNextQTEAreaTimer();
    }

    protected override void GameInputHandle()
    {
        // Taps count outside the zone too, since they are what brings the indicator back into it.
        Tap();
        var isInZone = QTEBar.IsInCorrectRange;
        if (InputControl.ReadStepInGamePlaySystem() != Vector2.Zero && !isInZone)
            PuzzleSounds.Wrong();
        GunParticleSystem.Rate = isInZone ? CuttingSpray : IdleSpray;
        // A held key takes over from the arrows and drops the way they had chosen.
        if (Array.Exists(directions, IsKeyHeld))
            led = null;
        else if (Arrows.Pushed is var push && push != Vector2.Zero && WayOf(push) is { } way)
            Lead(way);
        var isCutting = false;
        foreach (var direction in directions)
        {
            if (!isInZone || !(IsKeyHeld(direction) || led == direction))
                continue;
            // Between edges a direction must first find a corner. One that has none, such as Left
            // from the top left corner, ends the pass.
            if (CurMoveInfo is null && !StartEdge(direction))
                return;
            // On an edge only its own direction cuts; the opposite one doesn't take the gun back.
            if (CurMoveInfo?.MoveDireciton != direction)
                continue;
            isCutting = true;
            if (Cut())
                return;
        }
        // Play is called only when the sound is silent, so a continuous cut doesn't restart it on
        // each pass.
        if (!isCutting)
            CuttingAudio.Stop();
        else if (!CuttingAudio.IsPlaying)
            CuttingAudio.Play();
    }

    protected override void OnGameReset() { }

    protected override void OnControlLosed()
    {
        // Stops both the indicator and the timer of the zone, which later go on from where they
        // stood.
        QTEBar.IsGamePaused = true;
        CuttingAudio.Stop();
    }

    protected override void OnControlRecover() => QTEBar.IsGamePaused = false;

    protected override void OpenGameExitView()
    {
        base.OpenGameExitView();
        QTEAnimator.Play("QteMouse3");
    }

    // Each tap pushes for a moment, however long it is held. A hand that pulls the gun along taps, too.
    private void Tap()
    {
        if (InputControl.GetAKeyDownInGamePlaySystem() || Mouse.Down(0) || (Arrows.Board is { IsPulled: true } && _QTEChillingTimes > PulledTapSeconds))
        {
            QTEAnimator.Play("QteMouse2");
            (QTEBar.CurPushSpeed, _QTEChillingTimes) = (QTEBar.ActualQTEPushSpeed, 0);
        }
        else if ((_QTEChillingTimes += Clock.Step) > PushSeconds)
        {
            QTEAnimator.Play("QteMouse3");
            // Without a push the bar only lets the indicator fall.
            QTEBar.CurPushSpeed = 0;
        }
    }

    private static bool IsKeyHeld(Direction direction) => direction switch
    {
        Direction.Left => InputControl.GetLeftAxisInGamePlaySystem(),
        Direction.Right => InputControl.GetRightAxisInGamePlaySystem(),
        Direction.Up => InputControl.GetUpAxisInGamePlaySystem(),
        _ => InputControl.GetDownAxisInGamePlaySystem(),
    };

    // Of the ways that lead on, the one that comes nearest.
    private Direction? WayOf(Vector2 push)
    {
        // On an edge the only candidate is the edge's own direction; at a corner, the directions
        // in which CornerTo finds something.
        var nearest = directions.Where(way => CurMoveInfo is { } edge ? edge.MoveDireciton == way : CornerTo(way) is not null).MaxBy(Along);
        // With unit direction vectors this demands less than 60 degrees between push and way. At
        // the top left corner a push of (0.6, 0.8) gives 0.6 for Right and -0.8 for Down, and 0.6
        // > 0.5 chooses Right; (0.3, 0.95) leads nowhere.
        return Along(nearest) > push.Length() / 2 ? nearest : null;

        float Along(Direction way) => Vector2.Dot(push, way.ToVector());
    }

    // It may take a while until it cuts, so it says at once where it is going.
    private void Lead(Direction way)
    {
        led = way;
        // WayOf offers only directions with a corner while no edge is open, so CornerTo can't be
        // null here.
        if (CurMoveInfo is null)
            ShowTip(TipsOf(way, CornerTo(way)!.Name).Start);
    }

    // Never back along the edge that it came from.
    private SceneObject? CornerTo(Direction direction) => CuttingPathList.Find(corner => corner != _LastLeavePathPoint && corner.Position.XY - _LastTouchPathPoint.Position.XY is var way && direction switch
    {
        Direction.Left => way is { X: < 0, Y: 0 },
        Direction.Right => way is { X: > 0, Y: 0 },
        Direction.Up => way is { X: 0, Y: > 0 },
        _ => way is { X: 0, Y: < 0 },
    });

    private bool StartEdge(Direction direction)
    {
        // Leaves all state as it was, so another direction can be tried on the next pass.
        if (CornerTo(direction) is not { } corner)
            return false;
        var from = _LastTouchPathPoint.Position.XY;
        var first = CuttingPathList[0].Position.XY;
        // The top left corner tells parallel edges apart: a vertical cut that shares its X is the
        // left edge, a horizontal one that shares its Y the top. From (4, 3) downwards with the
        // first corner at (0, 3), X differs, so it is the right edge. Exact comparison works only
        // because corners of one edge share the coordinate exactly.
        _CurCuttingPath = direction is Direction.Up or Direction.Down
            ? from.X == first.X ? LeftCuttingPath : RightCuttingPath
            : from.Y == first.Y ? TopCuttingPath : BottomCuttingPath;
        // Has to precede Cut, whose call to Show resizes the mask chosen here.
        _CurCuttingPath.GetPathByDir(from, corner.Position.XY);
        (CurMoveInfo, _LastLeavePathPoint) = ((corner, direction), _LastTouchPathPoint);
        ShowTip(TipsOf(direction, corner.Name).Start);
        return true;
    }

    /// <summary>True when the rectangle is cut out.</summary>
    private bool Cut()
    {
        var (corner, direction) = CurMoveInfo!.Value;
        var (end, step) = (corner.Position.XY, IndicatorMoveSpeed * Clock.Step);
        // The last step lands exactly on the corner, which prevents overshooting, keeps Normalize
        // away from a zero vector and makes the comparison below reliable. At speed 2 and a step
        // of 0.02 s the gun moves 0.04, so from 0.03 away it snaps to the end.
        Gun = Vector2.Distance(Gun, end) <= step ? end : Gun + Vector2.Normalize(end - Gun) * step;
        _CurCuttingPath!.Show(Gun);
        if (Gun != end)
            return false;

        ShowTip(TipsOf(direction, corner.Name).Arrival);
        (CurMoveInfo, led) = (null, null);
        // Asked before the corner is added, or every arrival would look like the closing one.
        var isClosed = _TouchedPointList.Contains(corner);
        _TouchedPointList.Add(corner);
        if (isClosed)
        {
            CompletedAudio.Play();
            Solve(AnimatorUtil.WaitForAnimPlayOver(Plate, "Falls"));
        }
        return isClosed;
    }

    /// <summary>
    /// Start is the arrow along the edge itself, Arrival the one along the next edge in the same
    /// sense. Going Right to "RightTop" gives the top arrow and then the right one downwards. Edges
    /// that end at "LeftTop" have no Arrival. The corners' object names are matched here, so
    /// renaming one sends it to another case.
    /// </summary>
    private (SceneObject Start, SceneObject? Arrival) TipsOf(Direction direction, string corner) => (direction, corner) switch
    {
        (Direction.Left, "LeftTop") => (TopRightToLeftTip, null),
        (Direction.Left, _) => (BottomRightToLeftTip, LeftBottomToTopTip),
        (Direction.Right, "RightTop") => (TopLeftToRightTip, RightTopToBottomTip),
        (Direction.Right, _) => (BottomLeftToRightTip, RightBottomToTopTip),
        (Direction.Up, "LeftTop") => (LeftBottomToTopTip, null),
        (Direction.Up, _) => (RightBottomToTopTip, TopRightToLeftTip),
        (_, "LeftBottom") => (LeftTopToBottomTip, BottomLeftToRightTip),
        _ => (RightTopToBottomTip, BottomRightToLeftTip),
    };

    private void ShowTip(SceneObject? tip)
    {
        // The two starting arrows are not recorded in _CurShowTip, so they are put out here.
        if (_CurShowTip is null)
            TopLeftToRightTip.Active = LeftTopToBottomTip.Active = false;
        // The old tip goes off before the new one comes on. Lead and StartEdge may show the same
        // tip in turn, and the reverse order would leave it hidden.
        _CurShowTip?.Active = false;
        tip?.Active = true;
        _CurShowTip = tip;
    }
}
