/*
 * Keeps at most one deduction board and shows or hides it. Opening asks the archive which board is
 * current, builds it from its template unless it is already held, reloads its record, takes the
 * keys and lets the board place its pieces. Closing hides the board and saves. The same board
 * serves the next opening, unless it was passed or the game is reset, which destroy it.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf.EarlierBoard;

/// <summary>The screen of the earlier deduction board.</summary>
public sealed class ReasoningManager : SceneSingleton<ReasoningManager>, IDeductionScreen, IPlayed
{
    /// <summary>Boards are made below it.</summary>
    public required SceneObject ViewObject;

    public required FactorDetailView DetailView;

    /// <summary>Leaves with the mouse alone.</summary>
    public required CustomUIButton CloseButton;

    private const string Folder = "ReasoningSystem/";

    [NotData]
    public ReasoningGraph? CurrentReasoningGraph
    {
        get => Is.Alive(field) ? field : null;
        private set;
    }

    void IDeductionScreen.OpenBoard() => OpenReasoningGraph();

    void IDeductionScreen.ChooseReading(int place) => (CurrentReasoningGraph?.CurrentFocusFactor?.Owner as Clew)?.Choose(place);

    public void OpenReasoningGraph()
    {
        var id = ReasoningDataModule.Instance.GraphArchiveData.CurrentGraphID;
        if (id == 0)
        {
            Debugger.LogError("当前没有可以进行的推理图!");
            return;
        }
        if (ViewObject.Active)
            return;
        // With no board held the left side is null, which also differs from id, so the first
        // opening builds. If board 3 is held, asking for 3 uses it again and asking for 4 replaces
        // it.
        if (CurrentReasoningGraph?.ConfigDataDefine.ID != id)
            Build(id);
        if (CurrentReasoningGraph is not { } board)
            return;
        // The board reads this record while it places its pieces, so it must be loaded before
        // Open.
        ReasoningDataModule.Instance.LoadUnderwayGraphArhiveData();
        ViewObject.Active = true;
        InputControl.TakeKeys<UIInput>(ViewObject);
        board.Open();
    }

    public void CloseReasoningGraph()
    {
        var board = CurrentReasoningGraph!;
        // The next opening counts from 0 and so places the whole record again, lines included.
        board.AcquiredFactorCount = 0;
        Hide();
        if (board.IsPassed)
            OnReasoningSuccess(board);
        PlayerSys.Instance.SaveArchieve(savePosition: true, 0);
    }

    public void LeaveAtOnce()
    {
        if (ViewObject.Active)
            CloseReasoningGraph();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseButton.OnclickAction = CloseReasoningGraph;
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, () =>
    {
        // A reset hides the board without the save and the success events of a normal close.
        if (ViewObject.Active)
            Hide();
        Drop();
    });

    private void OnReasoningSuccess(ReasoningGraph board)
    {
        board.ConfigDataDefine.SuccEventIds.ForEach(NewEventListener.Push);
        Drop();
    }

    private void Build(int id)
    {
        // Dropping first means that a missing row or template leaves no board at all, and the
        // opening then stops.
        Drop();
        if (DataConfigContainer.Tables.GetReasoningGraphByID(id) is not { } row)
            return;
        if (Resources.Load<Template>(Folder + row.TemplateName) is not { } template)
        {
            Debugger.LogError($"ReasoningGraph {id}: there is no template \"{Folder}{row.TemplateName}\"");
            return;
        }
        var made = Templates.Make(template, ViewObject);
        made.SetFirst();
        made.Active = false;
        (CurrentReasoningGraph = made.Add<ReasoningGraph>()).ConfigDataDefine = row;
    }

    private void Hide() => ViewObject.Active = false;

    private void Drop()
    {
        CurrentReasoningGraph?.Object.Destroy();
        CurrentReasoningGraph = null;
    }
}
