/*
 * Plays one row of the QTE table as a routine: a pause, a ready pose, the test itself, then
 * success or cancellation. OnEnter takes control and starts Perform, which hands the test to
 * Hammer or Hold; these share TargetProgress and _Qteing with OnUpdate, which draws the bar.
 * hasQuit tells Perform how the test ended. Control is given back in OnExit, not at the end of the
 * routine.
 */
using Stage = Duskwharf.GameEvent.QTE.State;

namespace Duskwharf;

/// <summary>A row of the QTE table: a key to be hammered, or a time to be sat out that presses shorten. A failure starts over.</summary>
public sealed class QTEState : State<Role>
{
    private const float ShowsSuccessFor = 0.7f;
    private const float BarEasing = 0.2f;
    private const string Trip = "Trip";

    private readonly Slot _AnimationTask = new();
    private QTEDefine _QTEDefine = new();
    private ControlRequest? control;
    private Role _Owner = null!;
    private bool _Qteing, hasQuit;

    public static QTEState Instance => Shared<QTEState>();

    /// <summary>
    /// To be set before the state is entered, since OnEnter looks up the row by it.
    /// </summary>
    public int QTEId { get; set; }

    /// <summary>Where the bar is heading, from 0 to 1.</summary>
    public float TargetProgress { get; private set; }

    private static QTEProgressTipsView? View => QTEProgressTipsView.Instance;

    public override void OnEnter(Role owner)
    {
        var row = DataConfigContainer.Tables.GetQTEByID(QTEId);
        (_Owner, _QTEDefine, TargetProgress, _Qteing, hasQuit) = (owner, row ?? new(), 0, false, false);
        control = InputControl.TakeControl(owner.Root);
        View?.QTEProgressGraphic.Fill = 0;
        if (row is null)
            Log.Error($"There is no QTE {QTEId}.");
        else
            Play("_Pre");
        // An unknown ID gives a routine that goes straight to leaving, with no event, so she is
        // not kept waiting for a test that does not exist.
        _AnimationTask.Routine = Routines.Run(row is null ? Leave(0) : Perform(row), owner.Root);
        EventTreeManager.Instance.Await(_AnimationTask.Routine, NoteRest);
        if (_QTEDefine.AnimationName == Trip)
            CameraControl.Instance?.Trip();
    }

    public override void OnUpdate(Role owner)
    {
        if (View is not { } view)
            return;
        view.SetIsClicking(_Qteing, InputBase.DeviceInUse);
        // A share of 1 puts the bar on its target at once; for a hammered key it glides there.
        view.QTEProgressGraphic.Fill = Mathx.Lerp(view.QTEProgressGraphic.Fill, TargetProgress, _QTEDefine.NewQTE ? 1 : Clock.Share(BarEasing));
    }

    public override void OnExit(Role owner)
    {
        if (_QTEDefine.AnimationName == Trip)
            CameraControl.Instance?.UnTrip();
        control?.Release();
        View?.OnQTEEnd();
        _AnimationTask.Stop();
    }

    /// <summary>
    /// What is still owed while the routine is unfinished: the whole QTE, or nothing if she has
    /// quit, or just the final event. Progress tells them apart, because the tests keep it below 1
    /// and only Perform sets it to 1, on success.
    /// </summary>
    private void NoteRest(StoryToCome story)
    {
        if (TargetProgress < 1)
            story.QTEID = hasQuit ? 0 : _QTEDefine.ID;
        else
            story.EventList.Add(_QTEDefine.FinalEventID);
    }

    private static void Report(Stage stage) => EventDispatcher.TriggerEvent(GameEvent.QTE.QTEState, stage);

    private void Play(string ending) => _Owner.PlayAnimation(Animator.Hash(_QTEDefine.AnimationName + ending));

    /// <summary>
    /// A hidden prompt blocks keys and pad when needsPrompt is set; having no view at all does not.
    /// Buttons on the screen and pointer presses count either way.
    /// </summary>
    private bool IsPressed(bool needsPrompt) =>
        ((!needsPrompt || View is not { ViewObject.Active: false }) && InputBase.GetKeyDown(_QTEDefine.KeyBordAction, _QTEDefine.JoyPadAction))
        || (VituralInputManager.UsesButtons ? InputControl.GetQTEInputDown() : Pointers.PressBesideUi);

    /// <summary>Shows the prompt if it may be shown. False once the player has quit.</summary>
    private bool Listens()
    {
        View?.OnQTEStart(_QTEDefine.CanExit);
        // Records the quit as well as returning it, so callers can read hasQuit once their loop
        // has ended. A row without CanExit cannot be quit.
        return !(hasQuit = _QTEDefine.CanExit && InputControl.GetQTEQuitInputDown());
    }

    private IEnumerator Perform(QTEDefine row)
    {
        yield return Wait.Seconds(row.PreTime);
        yield return GetReady(Stage.Ready);
        yield return row.NewQTE ? Hold(row) : Hammer(row);

        (_Qteing, TargetProgress) = (false, hasQuit ? 0 : 1);
        Play(hasQuit ? "_Cancel" : "_Over");
        Report(hasQuit ? Stage.Quit : Stage.Success);
        if (hasQuit)
        {
            View?.OnQTEEnd();
            NewEventListener.PushIfAny(row.CancelEventID);
            yield return Wait.Seconds(row.CancelTime);
        }
        else
        {
            View?.ShowSuccess();
            yield return Wait.Seconds(ShowsSuccessFor);
            View?.OnQTEEnd();
            // The time that success was shown counts towards OverlTime: 2 seconds leave 1.3 to
            // wait, and 0.5 leaves none.
            if (row.OverlTime > ShowsSuccessFor)
                yield return Wait.Seconds(row.OverlTime - ShowsSuccessFor);
            yield return InputControl.UntilHandsRest();
        }
        yield return Leave(hasQuit ? 0 : row.FinalEventID);
    }

    private IEnumerator GetReady(Stage stage)
    {
        (_Qteing, TargetProgress) = (false, 0);
        Play("_Ready");
        Report(stage);
        yield return Wait.Seconds(_QTEDefine.ReayTime);
    }

    private IEnumerator Hammer(QTEDefine row)
    {
        while (true)
        {
            // The one place where hammering can be quit: once the first press is in, the inner
            // loop no longer asks.
            while (Listens() && !IsPressed(needsPrompt: true))
                yield return null;
            if (hasQuit)
                yield break;
            Report(Stage.Hold);
            Play("_Hold");
            _Qteing = true;

            // The press that ended the wait is the first of those counted.
            var (presses, first, last) = (1, Clock.Now, Clock.Now);
            // Without this frame between, the same press would be read again below and count
            // twice.
            yield return null;
            // Two limits: the whole run, and the gap since the last press. With 3 and 0.5 seconds,
            // a pause of 0.5 fails her even in the first second.
            while (Clock.Now < first + row.DuringTime && Clock.Now < last + row.UpdateTime)
            {
                if (IsPressed(needsPrompt: false))
                    (presses, last) = (presses + 1, Clock.Now);
                // Tested before the progress is set, so that stays below 1: with Times 5, four
                // presses give 0.8 and the fifth ends the loop.
                if (presses >= row.Times)
                    yield break;
                TargetProgress = (float)presses / row.Times;
                yield return null;
            }
            yield return GetReady(Stage.Fail);
        }
    }

    private IEnumerator Hold(QTEDefine row)
    {
        Play("_Hold");
        // A frame with a press counts double, so presses shorten the wait: 2 seconds would take
        // about 1 if every frame had one. When the time is up Listens is not asked again, so a
        // late quit cannot undo the success.
        for (var passed = 0f; passed < row.DuringTime && Listens(); passed += Clock.Step * (_Qteing ? 2 : 1))
        {
            (TargetProgress, _Qteing) = (passed / row.DuringTime, IsPressed(needsPrompt: true));
            Report(Stage.Hold);
            yield return null;
        }
    }

    private IEnumerator Leave(int evtId)
    {
        EventDispatcher.TriggerEvent(GameEvent.Player.ChangeClothes, _Owner.LastClothes);
        NewEventListener.PushIfAny(evtId);
        yield break;
    }
}
