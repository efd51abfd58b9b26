/*
 * Carries the common course of a puzzle from its row to its view. IInit finds the row and gives it
 * to the model that the subclass has set; InitView then builds the object from the row's template
 * under the host, and the subclass takes its view from that. IOpenGame prepares and shows the view
 * later. Where no object could be made, GameView stays null and the calls on it do nothing.
 */
namespace Duskwharf;

public abstract class LittleGameBaseLogic : ILittleGameLogic
{
    protected const string TemplatesUrl = LittleGameConfig.Folder;

    public ILittleGameModel? GameModel { get; set; }

    protected LittleGameDefine? GameDef { get; private set; }
    protected SceneObject? GameViewGo { get; private set; }
    protected ILittleGameView? GameView { get; set; }

    public virtual SceneObject? IGetGameRoot() => GameViewGo;

    /// <summary>
    /// Does not call InitView: the subclass does so afterwards, because the template's name comes
    /// from the row found here.
    /// </summary>
    public virtual void IInit(int gameId)
    {
        GameDef = LittleGameModel.Instance.GetNormalLittleGameDef(gameId);
        if (GameDef is null)
            Debugger.LogError("CElectronicLockLogic ； IInit => _GameDef Is Null");
        else if (GameModel is null)
            Debugger.LogError($"LittleGameBaseLogic : Game Model Is Null => Game Id : {gameId}");
        else
            GameModel.IInit(GameDef);
    }

    public virtual void IOpenGame()
    {
        GameView?.IInit();
        // The saved entry goes in after the view is prepared and before it is seen.
        if (GameDef is { IsSaveProgress: true })
            GameView?.IUpdateView(GameModel!.IGetPassword());
        GameView?.IShow();
    }

    /// <summary>
    /// Stores wrong entries too, so that progress survives, and leaves the verdict to the override.
    /// </summary>
    public virtual bool IOperation(List<int> curPassword)
    {
        if (GameDef is { IsSaveProgress: true })
            GameModel?.ISetPassword(curPassword);
        return false;
    }

    public virtual bool IConditionLogic(List<int> conditionPassword) => false;

    public virtual void IPassHandle() => GameModel?.ISetPassGame(true);

    public virtual void ICloseGame() => GameView?.IClose();

    public virtual void IHideGame() => GameView?.IHide();

    public virtual void IShowGame() => GameView?.IShow();

    public virtual void IOpenOtherGame(int gameId) { }

    protected virtual void InitView()
    {
        if (GameDef is null || LittleGameView.Instance is not { } host)
            return;
        if (Resources.Load<Template>(TemplatesUrl + GameDef.TemplateName) is not { } template)
        {
            Debugger.LogError($"LittleGame {GameDef.ID}: there is no template \"{TemplatesUrl}{GameDef.TemplateName}\"");
            return;
        }
        GameViewGo = Templates.Make(template, host.Object);
        GameViewGo.LocalPosition = Vector3.Zero;
        GameViewGo.SetLast();
        var canvas = GameViewGo.Need("Canvas").Need<Canvas>();
        (canvas.Mode, canvas.Camera) = (CanvasMode.Camera, host.GetLittleCamera);
        // The host's Show reads this to decide on the cursor, so it has to be set before that.
        host.IsCtrl = GameDef.IsCtrl;
    }
}
