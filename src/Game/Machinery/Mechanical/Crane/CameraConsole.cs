namespace Duskwharf;

/// <summary>A console from which the crane itself is seen: the story sends the camera there and calls it back.</summary>
public abstract class CameraConsole : BaseElectromagneticConsole
{
    private const int MayWatchEvent = 700017;

    /// <summary>The first must lead to a camera move, or the console stays dead. 0 for none.</summary>
    [RefersTo<EventExDefine>] public int OnOpenPushEventID, OnClosePushEventID;

    /// <summary>Comes to watch, once the story lets it.</summary>
    public SceneObject? Role;

    public override void OpenOrClose(bool isOpen, bool isNeedCameraMoveBack)
    {
        if (isOpen)
        {
            if (Role is { Active: false } && EventModel.Instance.GetEventState(MayWatchEvent) == EventState.state2)
                Role.Active = true;
            NewEventListener.PushIfAny(OnOpenPushEventID);
        }
        Cover(isOpen);
        if (!isOpen)
            NewEventListener.PushIfAny(OnClosePushEventID);
    }

    /// <summary>The second stage is passed, and the story goes on.</summary>
    public void OnGameEnd()
    {
        play.End();
        GameView.Active = false;
    }
}
