namespace Duskwharf;

// One finger drags to walk. A tap in a level is for what it is on, and heard there. Only x counts, in pixels.
public sealed partial class VituralInputManager
{
    /// <summary>Drags begin only on the left half of the screen, and taps count only on the right.</summary>
    public bool IsSplitScreenMode;

    /// <summary>From the drag's start.</summary>
    public float ChangeToWalkThreshold = 30, ChangeToRunThreshold = 100;

    /// <summary>Back from the point at which the finger has turned.</summary>
    public float ChangeDirThreshold = 80;

    private float? _StartDragPos, _OnDirChangedPosX;
    private float _LastDragPos, _CurDragPos;
    private bool _IsDragOverThreshold;

    public enum DragDirection
    {
        None,
        Left,
        Right,
    }

    public DragDirection CurDragDir { get; private set; }

    public bool IsDragged => CurDragDir != DragDirection.None;

    public bool LeftKeyPressed() => Drags(DragDirection.Left, DragDirection.Right, sign: -1);

    public bool RightKeyPressed() => Drags(DragDirection.Right, DragDirection.Left, sign: 1);

    /// <summary>A drag that has once run runs until the finger lifts.</summary>
    public bool RunKeyPressed() =>
        _IsDragOverThreshold |= CurDragDir != DragDirection.None && Math.Abs(_LastDragPos - _StartDragPos!.Value) >= ChangeToRunThreshold;

    /// <summary>A tap, wherever it is; while she is free to walk, only when she stands.</summary>
    public bool GetResearchInputDown() =>
        CurDragDir == DragDirection.None && Touches.All is [var touch]
        && (!InputControl.IsNormalInput() || RoleManager.Instance?.GetRole()?.StateMachine.CurrentState is IdleState)
        && (IsSplitScreenMode ? touch.Phase == TouchPhase.Began && IsOnTheRight(touch) : touch.IsOver);

    /// <summary>A finger that is lifted without having dragged.</summary>
    public bool GetPushBoxStateCancel() => Touches.All is [var touch] && !LeftKeyPressed() && !RightKeyPressed() && touch.IsOver;

    // Late, so that this frame's queries still see the direction of a drag that has just ended.
    protected override void OnLateFrame()
    {
        // The oldest finger drags, whatever others touch. With none left it ends too: two that are lifted together would else leave her walking.
        if (Touches.All is [] or [{ IsOver: true }, ..])
            (_StartDragPos, _OnDirChangedPosX, CurDragDir, _IsDragOverThreshold) = (null, null, DragDirection.None, false);
        else if (Touches.All is [{ Phase: TouchPhase.Began } first] && _StartDragPos is null && !(IsSplitScreenMode && IsOnTheRight(first)))
            _StartDragPos = _LastDragPos = _CurDragPos = first.Position.X;
        else if (Touches.All is [{ Phase: TouchPhase.Moved } moved, ..])
            (_LastDragPos, _CurDragPos) = (_CurDragPos, moved.Position.X);
    }

    private static bool IsOnTheRight(Touch touch) => touch.Position.X > Screen.Width / 2;

    private bool Drags(DragDirection way, DragDirection opposite, int sign)
    {
        if (CurDragDir == DragDirection.None && (_CurDragPos - _StartDragPos) * sign >= ChangeToWalkThreshold)
            CurDragDir = way;
        if (CurDragDir != way)
            return false;
        if ((_OnDirChangedPosX - _CurDragPos) * sign is not { } back)
            _OnDirChangedPosX = (_LastDragPos - _CurDragPos) * sign > 0 ? _LastDragPos : null;
        else if (back <= 0 || back >= ChangeDirThreshold)
            (CurDragDir, _OnDirChangedPosX) = (back >= ChangeToWalkThreshold ? opposite : way, null);
        return CurDragDir == way;
    }
}
