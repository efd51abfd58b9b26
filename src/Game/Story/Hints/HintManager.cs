namespace Duskwharf;

/// <summary>Opens Ida's thoughts, one after the other and only while she walks freely. Until then they wait.</summary>
[NeedsStates("", "HintClose", In = "templates/ui/hint.xml")]
public sealed class HintManager : SceneSingleton<HintManager>
{
    public required Template HintTemplate;

    private readonly Slot waiting = new();
    private readonly Queue<BackgroundDialogDefine> due = new();
    private HintView? _HintView;

    public bool IsShown => _HintView is { Object.Active: true };

    public void OpenHint(int hintID)
    {
        if (DataConfigContainer.Tables.GetBackgroundDialogByID(hintID) is not { TextList: not [] } row)
        {
            Debugger.LogError($"Hint/Init() ==> return null result by dataID :{hintID} ");
            return;
        }
        if (!due.Contains(row))
            due.Enqueue(row);
        if (!waiting.Running)
            EventTreeManager.Instance.Await(waiting.Routine = GameRoutines.RunUntilReset(ShowInTurn()), NoteRest);
    }

    /// <summary>She can walk again, and the events of what she was to read are not pushed.</summary>
    public void CloseHint()
    {
        waiting.Stop();
        due.Clear();
        _HintView?.Dismiss();
    }

    /// <summary>Something else is said now. What she was reading comes again afterwards.</summary>
    public void ForceClose()
    {
        if (_HintView is { Object.Active: true, Row.ID: var interrupted } view)
        {
            view.Dismiss();
            OpenHint(interrupted);
        }
    }

    protected override void OnListen()
    {
        Listen(GameEvent.GameSystem.OnGameFailure, CloseHint);
        Listen(GameEvent.GameSystem.OnResetGameManager, CloseHint);
    }

    private void NoteRest(StoryToCome story)
    {
        if (IsShown)
            story.HintList.Add(_HintView!.Row.ID);
        story.HintList.AddRange(due.Select(static row => row.ID));
    }

    private IEnumerator ShowInTurn()
    {
        while (due.Count > 0)
        {
            yield return Wait.Until(static () => InputControl.IsNormalInput() && Global.Init!.IsLevelShown);
            (_HintView ??= Templates.Make(HintTemplate, Object).Need<HintView>()).Show(due.Dequeue());
            yield return Wait.Until(() => !IsShown);
        }
    }
}
