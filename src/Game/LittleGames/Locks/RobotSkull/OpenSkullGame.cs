namespace Duskwharf;

/// <summary>A thing that stands open: one spot in it has to be found. Others may build on it.</summary>
public class OpenSkullGame : BaseLittleGame
{
    /// <summary>Its object is what is seen when the spot has been found.</summary>
    public required Animator VFXAniamtor;

    public required SkullOpenTip SearchTip;

    /// <summary>A hint that goes with the spot.</summary>
    public SceneObject? TextTip;

    private const float EffectSeconds = 2.633f, FarewellSeconds = 0.85f;

    /// <summary>Refused while anything lies over it, and when it has been found already.</summary>
    public void OnSearchCompleted()
    {
        if (!IsLoseControl)
            Run(HandleSearchCompleted());
    }

    protected override void GameInitialize() => SearchTip.HostGame = this;

    protected override void OnGameStarted() => SearchTip.Object.Active = true;

    protected override void GameInputHandle()
    {
        if (InputControl.GetAKeyDownInGamePlaySystem())
            OnSearchCompleted();
    }

    protected override void OnGameReset() { }

    private IEnumerator HandleSearchCompleted()
    {
        IsLoseControl = true;
        TextTip?.Active = false;
        SearchTip.Object.Active = false;
        _MouseOperView?.Object.Active = false;
        VFXAniamtor.Object.Active = true;
        yield return Wait.Seconds(EffectSeconds);
        Config.SuccTriggerEvent.ForEach(NewEventListener.PushIfAny);
        yield return Wait.Seconds(FarewellSeconds);
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnComplateLittleGame);
    }
}
