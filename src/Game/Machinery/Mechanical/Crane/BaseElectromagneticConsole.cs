namespace Duskwharf;

/// <summary>A console of the crane. It opens in its level, over the place where she stands.</summary>
public abstract class BaseElectromagneticConsole : GameComponent
{
    public required SceneObject GameView;

    /// <summary>Shown with the view.</summary>
    public SceneObject? LineGroup;

    /// <summary>Shown with the view, wherever the camera is.</summary>
    public SceneObject? GlassUI;

    /// <summary>Said once nothing is left to do on it.</summary>
    [RefersTo<DialogDefine>] public int CompleteDialogID;

    private const float LookSeconds = 0.8f;

    private readonly Slot ending = new();

    protected PlayInPlace play => field ??= PlayInPlace.Of(this);

    protected bool _IsConsoleOpening { get; set; }

    public virtual void OpenConsole()
    {
        _IsConsoleOpening = true;
        OpenOrClose(isOpen: true, isNeedCameraMoveBack: true);
    }

    public virtual void CloseConsole()
    {
        ending.Stop();
        _IsConsoleOpening = false;
        OpenOrClose(isOpen: false, isNeedCameraMoveBack: true);
    }

    public virtual void OpenOrClose(bool isOpen, bool isNeedCameraMoveBack)
    {
        if (isOpen && GlassUI is not null && Camera.Main is { } camera)
            GlassUI.Position = GlassUI.Position.WithXY(camera.Object.Position.XY);
        Cover(isOpen);
        GlassUI?.Active = isOpen;
        LineGroup?.Active = isOpen;
    }

    /// <summary>She sees what she has done, and says so. Then it closes.</summary>
    protected void Complete()
    {
        _IsConsoleOpening = false;
        ending.Routine = Routines.Run(TellAndClose(), this);
    }

    /// <summary>The view, with what it takes from the rest of the game. Nothing of the story.</summary>
    protected void Cover(bool isOpen)
    {
        if (isOpen)
            play.Begin(CloseConsole);
        else
            play.End();
        GameView.Active = isOpen;
    }

    // Without a tick: what comes of it, only the crane can say.
    private IEnumerator TellAndClose()
    {
        yield return Wait.Seconds(LookSeconds);
        yield return Wait.Until(() => InputControl.IsOnTop(GameView));
        yield return LittleGameDialogManager.Instance!.Say(CompleteDialogID);
        CloseConsole();
    }
}
