namespace Duskwharf;

/// <summary>A thing that stands open: one spot in it has to be found. Others may build on it.</summary>
public class OpenSkullGame : FinaleGame
{
    public required SkullOpenTip SearchTip;

    /// <summary>A hint that goes with the spot.</summary>
    public SceneObject? TextTip;

    /// <summary>Refused while anything lies over it, and when it has been found already.</summary>
    public void OnSearchCompleted()
    {
        if (IsLoseControl)
            return;
        TextTip?.Active = false;
        SearchTip.Object.Active = false;
        Solve(PlayFinale());
    }

    protected override void GameInitialize() => SearchTip.HostGame = this;

    protected override void OnGameStarted() => SearchTip.Object.Active = true;

    protected override void GameInputHandle()
    {
        if (InputControl.GetAKeyDownInGamePlaySystem())
            OnSearchCompleted();
    }

    protected override void OnGameReset() { }
}
