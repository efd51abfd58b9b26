using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf.ReasoningSystem;

/// <summary>The screen of the deduction board. It builds the current board, and lends it its lines.</summary>
public sealed class ReasoningSystemManager : SceneSingleton<ReasoningSystemManager>, IDeductionScreen, IPlayed
{
    /// <summary>Boards are made below it.</summary>
    public required SceneObject ReasoningView;

    public required FactorDetailView DetailView;

    /// <summary>Leaves with the mouse alone.</summary>
    public required CustomUIButton CloseButton;

    private const string Folder = "ReasoningSystem/";
    private const float OpeningSeconds = 0.4f;

    /// <summary>Made anew for each game.</summary>
    public DataModule DataModule { get; private set; } = null!;

    [NotData]
    public ReasoningGraph? UnderwayGraph
    {
        get => Is.Alive(field) ? field : null;
        private set;
    }

    void IDeductionScreen.OpenBoard() => OpenUnderwayGraph();

    void IDeductionScreen.ChooseReading(int place) => (UnderwayGraph?.FocusFactor?.Owner as Clew)?.Choose(place);

    public void OpenUnderwayGraph()
    {
        var id = DataModule.ArchiveData.CurrentGraphID;
        if (ReasoningView.Active)
            return;
        if (UnderwayGraph?.ConfigDataDefine.ID != id && !Build(id))
            return;

        // A clue of another case may have made that one the current one meanwhile.
        DataModule.LoadUnderwayGraphArhiveData();
        ShowHideReasoningView(true);
    }

    /// <summary>The board has closed: it is saved, and she walks again.</summary>
    public void CloseGraph()
    {
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
        UnderwayGraph!.IsLoseControl = false;
        ShowHideReasoningView(false);
    }

    public void LeaveAtOnce()
    {
        if (ReasoningView.Active)
            UnderwayGraph!.Close();
    }

    /// <summary>Everything stays pinned, so nobody asks her.</summary>
    public void Leave()
    {
        if (!UnderwayGraph!.IsAboutToTell)
            UnderwayGraph.Close();
    }

    public void OpenDialog(int dialogId)
    {
        UnderwayGraph!.IsLoseControl = true;
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.DisplayDialogView, dialogId);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        DataModule = new();
        CloseButton.OnclickAction = () =>
        {
            if (UnderwayGraph is { IsLoseControl: false })
                Leave();
        };
    }

    protected override void OnListen()
    {
        Listen(GameEvent.GameSystem.OnResetGameManager, Forget);
        Listen(GameEvent.LittleGameSystem.OnDialogViewClose, () =>
        {
            if (!ReasoningView.Active || UnderwayGraph is not { } board)
                return;
            board.IsLoseControl = false;

            // That was her word on the whole case.
            if (board is { IsFinalResultGetted: true, IsAboutToTell: false })
                board.Close();
        });
    }

    private bool Build(int id)
    {
        UnderwayGraph?.Object.Destroy();
        UnderwayGraph = null;
        if (id == 0)
            Debugger.LogError("当前没有可以进行的推理图!");
        if (id == 0 || DataConfigContainer.Tables.GetReasoningGraphByID(id) is not { } row)
            return false;
        if (Resources.Load<Template>(Folder + row.TemplateName) is not { } template)
        {
            Debugger.LogError($"ReasoningGraph {id}: there is no template \"{Folder}{row.TemplateName}\"");
            return false;
        }
        var board = Templates.Make(template, ReasoningView);
        board.SetFirst();
        board.Active = false;
        (UnderwayGraph = board.Add<ReasoningGraph>()).ConfigDataDefine = row;
        return true;
    }

    private void ShowHideReasoningView(bool isShown)
    {
        // It may be left before its pieces have come.
        CancelLater();
        ReasoningView.Active = isShown;
        if (!isShown)
            return;
        InputControl.TakeKeys<UIInput>(ReasoningView);
        Later(OpeningSeconds, () => UnderwayGraph?.Open());
    }

    // The old game's records must not be written to any more.
    private void Forget()
    {
        if (ReasoningView.Active)
            ShowHideReasoningView(false);
        UnderwayGraph?.Object.Destroy();
        UnderwayGraph = null;
        DataModule = new();
    }
}
