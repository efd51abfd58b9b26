/*
 * Judges a puzzle by comparing the entered numbers with the solution in its row. IInit makes the
 * model, lets the base load the row into it, then builds the view and gives it callbacks. After
 * that the view drives: its entry goes to IOperation, which stores it if progress is kept, tests
 * it, and on success records the pass, pushes the row's events and closes the view.
 */
namespace Duskwharf;

/// <summary>A puzzle that is solved by an entry, number for number: a code, or the parts of a thing.</summary>
public sealed class CObtainLogic : LittleGameBaseLogic
{
    public override void IInit(int gameId)
    {
        // Must come before the base call, which hands the row to the model set here.
        GameModel = new CObtainModel();
        base.IInit(gameId);
        InitView();
    }

    /// <summary>What is entered beyond the solution does not count.</summary>
    public override bool IConditionLogic(List<int> conditionPassword)
    {
        var answer = GameModel!.IGetNormalPassword();
        // Zip stops at the shorter list, hence the count test: for 3, 1 the entry 3 fails and 3,
        // 1, 7 passes. An empty solution accepts any entry.
        return answer.Count <= conditionPassword.Count && answer.Zip(conditionPassword).All(static pair => pair.First == pair.Second);
    }

    public override bool IOperation(List<int> curPassword)
    {
        base.IOperation(curPassword);
        if (!IConditionLogic(curPassword))
            return false;
        IPassHandle();
        return true;
    }

    public override void IPassHandle()
    {
        base.IPassHandle();
        GameDef!.SuccTriggerEvent.ForEach(NewEventListener.Push);
        GameView?.IClose();
    }

    protected override void InitView()
    {
        base.InitView();
        GameView = GameViewGo?.Need<ILittleGameView>();
        GameView?.IHide();
        GameView?.CallBack_SetPassword = IOperation;
        GameView?.CallBack_Close = ICloseGame;
        GameView?.CallBack_GetPassPwd = GameModel!.IGetNormalPassword;
    }
}

public sealed class CObtainModel : ILittleGameModel
{
    private LittleGameDefine GameDef = new();

    public void IInit(LittleGameDefine row) => GameDef = row;

    public List<int> IGetNormalPassword() => GameDef.Password;

    public void ISetPassword(List<int> password) => LittleGameModel.Instance.SetLittleGamePassword(GameDef.ID, password);

    public List<int> IGetPassword() => LittleGameModel.Instance.GetLittleGameCurPassword(GameDef.ID);

    public void ISetPassGame(bool isPass) => LittleGameModel.Instance.SetPass(GameDef.ID, isPass);

    public bool IGetPassGame() => LittleGameModel.Instance.IsPass(GameDef.ID);
}
