/*
 * Turns a box in quarter steps and drops the key inside it until it lands on the unlocking place.
 * Keys and the buttons of _MouseOperView run the same registered actions, which lead to
 * RotateChassis or Reset. Each turn is one coroutine in RotateTask: it turns the box, then the
 * links of the points, then lets the key fall along the link that now points down. KeyFittedPoint
 * and CurRotateLevel hold the progress that a reset undoes.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>A key lies in an upright box. The box turns by quarters, and the key falls to where it is held again.</summary>
public sealed class PuzzleBoxGame : FinaleGame
{
    public required SceneObject BoxChassis;
    public required AudioSource FallingAudio;

    /// <summary>Where the key lies.</summary>
    public required PuzzleBoxPoint KeyFittedPoint;

    /// <summary>Where it has to come to rest.</summary>
    public required PuzzleBoxPoint BoxUnlockPoint;

    public ClickButton? ResetButton;

    private const int MAX_ROTATE_LEVEL = 3;
    private const float SINGLE_LEVEL_ROTATE_ANGLE = 90, ACC_OF_GRAVITY = 18, SingleRotationTime = 0.5f;
    private const float FirstFallSpeed = 0.25f, Thud = 0.7f;

    private readonly Slot RotateTask = new();
    private PuzzleBoxPoint? InitialPoint;
    private PuzzleBoxKey? BoxUnlockKey;
    private List<PuzzleBoxPoint> BoxPointList = [];

    // Quarter turns clockwise.
    private int CurRotateLevel;

    /// <summary>Nothing is lost while the key lies where it lay.</summary>
    public override bool AsksBeforeLeaving => CurRotateLevel != 0 || KeyFittedPoint != InitialPoint;

    public void ClockwiseRotate() => RotateChassis(clockwise: true);

    public void AnticlockwiseRotate() => RotateChassis(clockwise: false);

    /// <summary>Everything as it was. Not while the box turns: the links of its points would no longer fit.</summary>
    public void Reset()
    {
        if (RotateTask.Running)
            return;
        (CurRotateLevel, KeyFittedPoint) = (0, InitialPoint!);
        BoxChassis.LocalAngle = 0;
        BoxPointList.ForEach(point => point.Reset());
        // Read after the angle is back at 0, because the place of the point on the screen turns
        // with the box.
        BoxUnlockKey!.Object.Position = KeyFittedPoint.Object.Position;
        IsLoseControl = false;
    }

    protected override void GameInitialize()
    {
        // Paired with IncreaseBGMVolume in OnTeardown.
        AudioManager.Instance?.ReduceBGMVolume();
        // Taken before the first turn, like the links each point saves in Initialize; Reset
        // returns to both.
        InitialPoint = KeyFittedPoint;
        BoxUnlockKey = Object.GetBelow<PuzzleBoxKey>();
        BoxPointList = Object.AllBelow<PuzzleBoxPoint>();
        BoxPointList.ForEach(point => point.Initialize());
        ResetButton?.OnclickAction = Reset;
    }

    protected override void MouseOperViewInitialize()
    {
        base.MouseOperViewInitialize();
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.AxisLeft, AnticlockwiseRotate);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.AxisRight, ClockwiseRotate);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Reset, Reset);
    }

    protected override void GameInputHandle()
    {
        if (RotateTask.Running)
            return;
        // Keys press the buttons of the view, so without a view they turn nothing.
        if (InputControl.GetTurnOverGearSystemKeyDownInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.AxisLeft);
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.AxisRight);
    }

    protected override void OnGameReset() => _MouseOperView?.OnButtonClicked(MouseOperKeyMap.Reset);

    protected override void OnControlLosed() => ResetButton?.IsLoseControl = true;

    protected override void OnControlRecover() => ResetButton?.IsLoseControl = false;

    protected override void OnTeardown()
    {
        base.OnTeardown();
        AudioManager.Instance?.IncreaseBGMVolume();
    }

    private void RotateChassis(bool clockwise)
    {
        if (!RotateTask.Running && !IsLoseControl)
            RotateTask.Routine = RunNow(InvokeRotate(clockwise));
    }

    private IEnumerator InvokeRotate(bool clockwise)
    {
        IsLoseControl = true;
        // Stays within 0 to 3. Anticlockwise adds 3 instead of subtracting 1, so 0 becomes 3 and 2
        // becomes 1.
        CurRotateLevel = (CurRotateLevel + (clockwise ? 1 : MAX_ROTATE_LEVEL)) % (MAX_ROTATE_LEVEL + 1);
        yield return BoxChassis.TurnBy(clockwise ? -SINGLE_LEVEL_ROTATE_ANGLE : SINGLE_LEVEL_ROTATE_ANGLE, SingleRotationTime);
        // Sets the exact angle, for instance -270 at level 3, so that small errors of the animated
        // turn can't add up.
        BoxChassis.LocalAngle = -SINGLE_LEVEL_ROTATE_ANGLE * CurRotateLevel;
        // Has to come before the fall, because BelowPoint must mean down on the screen as the box
        // now stands.
        BoxPointList.ForEach(point => point.OnChassisRotate(clockwise));

        // One link is followed for each turn, so it has to lead straight to where the key comes to
        // rest. Without one the key stays and control returns at once.
        if (KeyFittedPoint.NavigationInfo.BelowPoint is { } target)
        {
            yield return Fall(target);
            if (KeyFittedPoint == BoxUnlockPoint)
            {
                Solve(PlayFinale());
                yield break;
            }
        }
        IsLoseControl = false;
    }

    private IEnumerator Fall(PuzzleBoxPoint target)
    {
        var (key, bottom) = (BoxUnlockKey!.Object, target.Object.Position);
        FallingAudio.Play();
        for (var speed = FirstFallSpeed; key.Position.Y > bottom.Y; speed += ACC_OF_GRAVITY * Clock.Step)
        {
            // Max keeps a long frame from carrying the key past the bottom. With frames of 0.02
            // seconds the first step is 0.25 * 0.02 = 0.005, and the next speed is 0.61.
            key.Position = key.Position with { Y = Math.Max(bottom.Y, key.Position.Y - speed * Clock.Step) };
            yield return null;
        }
        key.Position = bottom;
        KeyFittedPoint = target;
        FallingAudio.Stop();
        InquiryCursorVibrator.DoVibration(Thud);
        // The level picks the shake, and the vibration lasts as long as the shake plays.
        yield return BoxUnlockKey.PlayShakeAnim(CurRotateLevel);
        InquiryCursorVibrator.StopVibration();
    }
}
