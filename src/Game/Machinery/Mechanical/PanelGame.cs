namespace Duskwharf;

/// <summary>A game on a panel that is played where it stands in its level, for as long as its event is active.</summary>
public abstract class PanelGame : EventObserver, IPlayed
{
    /// <summary>Shown while it is played.</summary>
    public required SceneObject GameView;

    public AudioSource? AudioBtnChoose, AudioBtnClicked;

    /// <summary>Active opens it, inactive closes it.</summary>
    [RefersTo<EventExDefine>] public int GameStartEventID;

    /// <summary>Pushed when it opens and closes; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int GameLaunchPushEventID, GameClosePushEventID;

    /// <summary>What a button has moved has not come to rest. She may have left it meanwhile.</summary>
    public abstract bool IsAtAMove { get; }

    protected PlayInPlace Play => field ??= PlayInPlace.Of(this);

    public sealed override void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.Activity)
            OpenGame();
        else if (evtState == EventState.InActivity)
            CloseGame();
    }

    public void OpenGame()
    {
        if (GameView.Active)
            return;
        OnOpening();
        NewEventListener.PushIfAny(GameLaunchPushEventID);
        GameView.Active = true;
        Play.Begin(CloseGame);
    }

    public void CloseGame()
    {
        if (!GameView.Active)
            return;

        // Hidden first: the event may close it too.
        GameView.Active = false;
        Play.End();
        NewEventListener.PushIfAny(GameClosePushEventID);
    }

    protected abstract void OnOpening();

    protected override void OnListen() => Observe(GameStartEventID);
}
