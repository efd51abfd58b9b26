namespace Duskwharf;

/// <summary>One open puzzle of the older family: it stands between the puzzle's record and what is shown of it.</summary>
public interface ILittleGameLogic
{
    ILittleGameModel? GameModel { get; set; }

    /// <summary>Makes the puzzle, still hidden.</summary>
    void IInit(int gameId);

    void IOpenGame();

    /// <summary>Whether an entry solves it.</summary>
    bool IConditionLogic(List<int> conditionPassword);

    void ICloseGame();

    /// <summary>Another puzzle has been opened over it.</summary>
    void IHideGame();

    void IShowGame();

    /// <summary>Takes the entry as it is now. True when that solves the puzzle.</summary>
    bool IOperation(List<int> curPassword);

    void IPassHandle();

    void IOpenOtherGame(int gameId);

    /// <summary>None if the puzzle could not be made.</summary>
    SceneObject? IGetGameRoot();
}

/// <summary>What a puzzle of the older family knows of its row and its record.</summary>
public interface ILittleGameModel
{
    void IInit(LittleGameDefine row);

    /// <summary>The solution.</summary>
    List<int> IGetNormalPassword();

    void ISetPassword(List<int> password);

    List<int> IGetPassword();

    void ISetPassGame(bool isPass);

    bool IGetPassGame();
}
