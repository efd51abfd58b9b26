/*
 * Runs a memory puzzle in modes that follow one another, and then a switch with two positions.
 * OnStart reads the stored state and sets up either the matrix or, if it was solved before, the
 * switch. In Button mode the keys show their circuits in turn; after the last, Point mode takes
 * clicks on points, where a wrong one leads back to the first key and the last right one to Handle
 * mode. Pointer callbacks and the ReadInput loop end in the same handlers, which check TakesInput
 * and the mode. ShowCircuit, Fail and Throw hold _IsLock until their routines end.
 */
namespace Duskwharf;

/// <summary>
/// Each key shows its circuit once, point by point. Then the points that all of them share have to be found from memory. That
/// opens the panel over a switch, which can be thrown from then on.
/// </summary>
[Needs("Root/PointParent", "Root/ButtonParent", "Root/Focus", "Root/FailTip")]
public sealed class ElectricMatrix : PlainLittleGame
{
    /// <summary>Active once the matrix is solved.</summary>
    [RefersTo<EventExDefine>] public int GameStateEventID;

    /// <summary>Where the switch stands. Inactive until it is first thrown.</summary>
    [RefersTo<EventExDefine>] public int SwitchStateEventID;

    /// <summary>States of the switch.</summary>
    public string TurnLeftAnim = "", TurnRightAnim = "", LeftHoldOnAnim = "", RightHoldOnAnim = "";

    /// <summary>Seconds for which a point stays lit.</summary>
    public float PointTime = 0.3f;

    public LittleGameVirtualButton? ExitButton, SubmitButton;

    // Its first line is said while this is active.
    private const int LineEventID = 241455;

    private const float FailSeconds = 2, SeenSeconds = 1;

    /// <summary>
    /// Keyed by column and row. It stays empty when the game opens on the switch.
    /// </summary>
    private readonly Dictionary<AccessBoxPosition, ElectricMatrixPoint> PointDic = [];
    /// <summary>
    /// In the order in which the circuits are shown.
    /// </summary>
    private readonly List<ElectricMatrixButton> ButtonList = [];
    /// <summary>
    /// SuccessPointList is the goal, fixed at set-up; TurnOnPointList holds what was found since
    /// the last failure.
    /// </summary>
    private readonly List<ElectricMatrixPoint> SuccessPointList = [], TurnOnPointList = [];
    private readonly Slot InputTask = new();
    private ControlMode MyControlMode;

    private enum ControlMode
    {
        Button,
        Point,
        Handle,
    }

    // The switch can be thrown again at any time.
    public override bool AsksBeforeLeaving => MyControlMode != ControlMode.Handle;

    private Animator Switch => Object.Need<Animator>("Root2/Switch");

    /// <summary>
    /// Setting it puts the key before back to Normal, also out of Press, so ShowCircuit needs no
    /// clean-up of its own.
    /// </summary>
    private ElectricMatrixButton? FocusButton
    {
        get;
        set
        {
            field?.ButtonState = ElectricMatrixButton.ElectricMatrixButtonState.Normal;
            field = value;
            value?.ButtonState = ElectricMatrixButton.ElectricMatrixButtonState.HighLight;
        }
    }

    // The light goes with it, so a point that was found has to be remembered too.
    private ElectricMatrixPoint? FocusPoint
    {
        get;
        set
        {
            field?.IsTurnOn = false;
            field = value;
            value?.IsTurnOn = true;
            var mark = Object.Need("Root/Focus");
            mark.Active = value is not null;
            if (value is not null)
                mark.Position = value.Object.Position;
        }
    }

    public ElectricMatrixPoint? TryGetPoint(int column, int row) => PointDic.GetValueOrDefault(new(column, row));

    protected override void OnStart()
    {
        ExitButton?.onClick += OnExitButtonDown;
        SubmitButton?.onClick += Throw;
        Object.Need("Root/Focus").Active = false;
        // With no event there is nothing to look up, so the matrix counts as unsolved. A state
        // other than these two sets nothing up.
        switch (GameStateEventID == 0 ? EventState.InActivity : EventModel.Instance.GetEventState(GameStateEventID))
        {
            case EventState.Activity:
                ShowSwitch();
                // state0 is the left position; any other state is shown as right.
                Hold(EventModel.Instance.GetEventState(SwitchStateEventID) == EventState.state0);
                break;
            case EventState.InActivity:
                SetUpMatrix();
                break;
        }
    }

    /// <summary>
    /// ReadInput loops without end, so it has to be stopped from here.
    /// </summary>
    protected override void OnDeactivate() => InputTask.Stop();

    /// <summary>
    /// Where there is a first line, ReadInput starts from its callback, so the keys don't work the
    /// matrix before that.
    /// </summary>
    protected override void Open()
    {
        if (EventModel.Instance.GetEventState(LineEventID) == EventState.Activity)
            ShowFirstLine(BeginInput);
        else
            BeginInput();

        void BeginInput() => InputTask.Routine = RunNow(ReadInput());
    }

    private void SetUpMatrix()
    {
        foreach (var point in Object.Need("Root/PointParent").AllBelow<ElectricMatrixPoint>())
        {
            // Add throws on a second point with the same column and row, so positions have to be
            // unique.
            PointDic.Add(new(point.ABPos_X, point.ABPos_Y), point);
            // Without an event the points get no handlers, though the keys can still show their
            // circuits.
            if (GameStateEventID != 0)
                (point.onClick, point.onSelect) = (OnPointClick, OnPointSelect);
        }
        ButtonList.AddRange(Object.Need("Root/ButtonParent").AllBelow<ElectricMatrixButton>());
        ButtonList.ForEach(button => button.onClick = OnButtonPush);
        // Keeps the points found in every circuit: {A, B, C}, {B, C, D} and {B, C, E} leave B and
        // C. It starts from the first key, so there has to be at least one.
        SuccessPointList.AddRange(ButtonList[0].ConnectPointList.Where(point => ButtonList.TrueForAll(button => button.ConnectPointList.Contains(point))));
        FocusButton = ButtonList[0];
    }

    private void ShowSwitch()
    {
        MyControlMode = ControlMode.Handle;
        Object.Need("Root").Active = false;
        Object.Need("Root2").Active = true;
    }

    private void Hold(bool isLeft) => Switch.Play(isLeft ? LeftHoldOnAnim : RightHoldOnAnim);

    private void OnButtonPush()
    {
        if (!TakesInput || MyControlMode != ControlMode.Button || FocusButton is not { } button)
            return;
        _IsLock = true;
        PuzzleSounds.Press();
        RunNow(ShowCircuit(button));
    }

    private IEnumerator ShowCircuit(ElectricMatrixButton button)
    {
        button.ButtonState = ElectricMatrixButton.ElectricMatrixButtonState.Press;
        // A copy, so that the shuffle changes the order of showing and not the key's own list.
        var points = button.ConnectPointList.ToArray();
        Random.Shared.Shuffle(points);
        foreach (var point in points)
        {
            point.IsTurnOn = true;
            yield return Wait.Seconds(PointTime);
            point.IsTurnOn = false;
        }
        // Null after the last key, which is the sign to go on to Point mode.
        FocusButton = ButtonList.ElementAtOrDefault(ButtonList.IndexOf(button) + 1);
        if (FocusButton is null)
        {
            MyControlMode = ControlMode.Point;
            // If there is no point at 0, 0 this is null: the mark stays hidden, and steps do
            // nothing until a point is selected some other way.
            FocusPoint = TryGetPoint(0, 0);
        }
        _IsLock = false;
    }

    private void OnPointSelect(ElectricMatrixPoint point)
    {
        if (TakesInput && MyControlMode == ControlMode.Point && point != FocusPoint)
        {
            PuzzleSounds.Focus();
            FocusPoint = point;
        }
    }

    private void OnPointClick(ElectricMatrixPoint point)
    {
        // A point that was found before is neither right nor wrong, so clicking it again can't
        // fill up the count.
        if (!TakesInput || MyControlMode != ControlMode.Point || TurnOnPointList.Contains(point))
            return;
        if (!SuccessPointList.Contains(point))
        {
            _IsLock = true;
            RunNow(Fail());
            return;
        }
        TurnOnPointList.Add(point);
        point.PlayFound();
        // Comparing counts is enough, because just right points get into the list, and none of
        // them twice.
        if (TurnOnPointList.Count < SuccessPointList.Count)
            return;
        Solve(OpenPanel());
    }

    private IEnumerator Fail()
    {
        var tip = Object.Need("Root/FailTip");
        tip.Active = true;
        yield return Wait.Seconds(FailSeconds);
        tip.Active = false;
        // Clearing FocusPoint puts out one light at most, so the found points are put out here.
        // After that the circuits are shown again from the first key.
        TurnOnPointList.ForEach(point => point.IsTurnOn = false);
        TurnOnPointList.Clear();
        (MyControlMode, FocusPoint, FocusButton) = (ControlMode.Button, null, ButtonList[0]);
        _IsLock = false;
    }

    private IEnumerator OpenPanel()
    {
        // The focus has put out the points it left, so the whole solution is lit again for a
        // second before the panel opens.
        TurnOnPointList.ForEach(point => point.IsTurnOn = true);
        yield return Wait.Seconds(SeenSeconds);
        ShowSwitch();
        // Solving moves the switch once by itself. A state outside the three named here gives
        // Unknown, and the switch is left as it is.
        var (next, isLeft) = EventModel.Instance.GetEventState(SwitchStateEventID) switch
        {
            EventState.state1 => (EventState.state0, false),
            EventState.state0 => (EventState.state1, true),
            EventState.InActivity => (EventState.state1, false),
            _ => (EventState.Unknown, false),
        };
        if (next != EventState.Unknown)
        {
            Set(next);
            Hold(isLeft);
        }
        // Makes a later OnStart go straight to the switch.
        EventModel.Instance.SetEventState(GameStateEventID, EventState.Activity);
    }

    private void Set(EventState state)
    {
        // Stored before the notice, so whoever is notified and reads the state finds the new one.
        EventModel.Instance.SetEventState(SwitchStateEventID, state);
        EventSubject.Instance.NotifyEx(SwitchStateEventID, state);
    }

    private void Throw()
    {
        if (!TakesInput || MyControlMode != ControlMode.Handle)
            return;
        _IsLock = true;
        PuzzleSounds.Press();
        RunNow(Turn());

        IEnumerator Turn()
        {
            var state = EventModel.Instance.GetEventState(SwitchStateEventID);
            if (state is EventState.InActivity or EventState.state0 or EventState.state1)
            {
                // InActivity counts like state0: the first throw goes right to state1, the next
                // one left to state0. The state changes before the animation plays, and the lock
                // lasts until it is over.
                var isRight = state != EventState.state1;
                Set(isRight ? EventState.state1 : EventState.state0);
                yield return AnimatorUtil.WaitForAnimPlayOver(Switch, isRight ? TurnRightAnim : TurnLeftAnim);
            }
            _IsLock = false;
        }
    }

    private IEnumerator ReadInput()
    {
        while (true)
        {
            yield return null;
            // Read before the check, so a step made while input is refused is dropped, not acted
            // on.
            var way = InputControl.ReadStepInUI().ToDirection();
            if (!TakesInput)
                continue;
            // The confirm key goes before a step in the same frame. A step to a place without a
            // point is ignored, so the focus stops at gaps and at the edge.
            if (InputControl.GetAKeyDownInUI())
                Confirm();
            else if (MyControlMode == ControlMode.Point && FocusPoint is { } focus && way is { } direction
                && PointDic.TryGetValue(new AccessBoxPosition(focus.ABPos_X, focus.ABPos_Y) + AccessBoxPosition.Step(direction), out var next))
                next.Select();
        }
    }

    private void Confirm()
    {
        switch (MyControlMode)
        {
            case ControlMode.Button: OnButtonPush(); break;
            case ControlMode.Point: FocusPoint?.Click(); break;
            case ControlMode.Handle: Throw(); break;
        }
    }
}
