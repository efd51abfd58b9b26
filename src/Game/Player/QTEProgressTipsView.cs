using static Duskwharf.InputBase;

namespace Duskwharf;

/// <summary>The prompt of a QTE: the key of the device in use, and a bar. It gives way to dialogues and movies.</summary>
[NeedsStates("Panel/Bar", "Right", "Wrong", In = "templates/hud/qte.xml")]
[NeedsStates("Panel/Computer", "P1", "P2", In = "templates/hud/qte.xml")]
public sealed class QTEProgressTipsView : SceneSingleton<QTEProgressTipsView>
{
    public required SceneObject ViewObject;

    /// <summary>Shown where a tap anywhere counts.</summary>
    public SceneObject? HandIcon;

    /// <summary>One for each device.</summary>
    public required Animator PCTipsAnimPlayer, PS4TipsAnimPlayer, XboxTipsAnimPlayer;

    /// <summary>Has the states "Right" and "Wrong".</summary>
    public required Animator ProgressBarAnimPlayer;

    public required Image QTEProgressGraphic;

    private bool IsSuccess;

    // Kept apart from whether the view is shown: a dialogue hides that, and the touch controls must hear of one start and one end.
    private bool? startedWithQuit;

    private DevicePrompt prompt => field ??= new(PCTipsAnimPlayer, PS4TipsAnimPlayer, XboxTipsAnimPlayer, ProgressBarAnimPlayer);

    private static bool IsCovered => Global.Init is { _QTEShowTime: < 0 };

    public void OnQTEStart(bool canQuit)
    {
        if (IsCovered || ViewObject.Active)
            return;
        (IsSuccess, ViewObject.Active) = (false, true);
        HandIcon?.Active = VituralInputManager.IsPlayedByFinger && !VituralInputManager.UsesButtons;
        if (startedWithQuit is null)
            VituralInputManager.Instance?.OnQTEStateIntoOrQuit(true, canQuit);
        startedWithQuit ??= canQuit;
    }

    public void OnQTEEnd()
    {
        if (startedWithQuit is { } canQuit)
            VituralInputManager.Instance?.OnQTEStateIntoOrQuit(false, canQuit);
        (ViewObject.Active, startedWithQuit, prompt.IsClicking) = (false, null, false);
    }

    public void ShowSuccess()
    {
        IsSuccess = true;
        ProgressBarAnimPlayer.Play("Right");
    }

    public void SetIsClicking(bool pressing, InputDeviceType device)
    {
        if (!IsSuccess)
            prompt.Show(pressing, device);
    }

    protected override void OnListen() => Listen(GameEvent.Player.QTETimeChanged, () => ViewObject.Active &= !IsCovered);
}
