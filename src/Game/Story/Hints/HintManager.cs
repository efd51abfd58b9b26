namespace Duskwharf;

/// <summary>Opens Ida's thoughts, and only while she walks freely.</summary>
[NeedsStates("", "HintClose", In = "templates/ui/hint.xml")]
public sealed class HintManager : SceneSingleton<HintManager>
{
    public required Template HintTemplate;

    private HintView? _HintView;

    public void OpenHint(int hintID)
    {
        if (InputControl.InputPlan is not NormalInput)
            return;
        if (DataConfigContainer.Tables.GetBackgroundDialogByID(hintID) is { TextList: not [] } row)
            (_HintView ??= Templates.Make(HintTemplate, Object).Need<HintView>()).Show(row);
        else
            Debugger.LogError($"Hint/Init() ==> return null result by dataID :{hintID} ");
    }

    /// <summary>She can walk again, and the hint's events are not pushed.</summary>
    public void CloseHint() => _HintView?.Dismiss();

    public void ForceClose() => CloseHint();

    protected override void OnListen()
    {
        Listen(GameEvent.GameSystem.OnGameFailure, CloseHint);
        Listen(GameEvent.GameSystem.OnResetGameManager, CloseHint);
    }
}
