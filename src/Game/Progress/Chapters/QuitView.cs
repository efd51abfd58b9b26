/*
 * Stops time and sets the role to idle when shown, then waits for one of its buttons. Load,
 * settings and title each hide this view first and then open what comes next, while the first
 * button only hides it.
 */
namespace Duskwharf.ChapterProcessUI;

/// <summary>A pause with four buttons: back to the game, load, settings, title.</summary>
public sealed class QuitView : ChapterProcessCtrlView
{
    public override ViewType ViewType => ViewType.Quit;

    public override void Show(int configDataID)
    {
        base.Show(configDataID);
        InputControl.StopTime(this);
        EventDispatcher.TriggerEvent(GameEvent.Player.ChangeIdleMoveMode, RoleStateMachine.ParallelState.Idle);
    }

    protected override void SetConfigData(int configDataID) { }

    protected override void SetButtonOnclickAction()
    {
        // Paired by position, so the order of _ButtonList decides what each button does; Zip
        // leaves out whatever has no partner.
        foreach (var (button, action) in _ButtonList.Zip<CustomButton, Action>([Hide, OpenLoadView, OpenOptionView, QuitToTitle]))
            button.SetOnClickAction(action);
    }

    protected override bool IsQuitPressed() => base.IsQuitPressed() || Keys.Down("joystick button 7");

    private void OpenLoadView()
    {
        // Checked before Hide, so that without a LoadView the pause stays open.
        if (LoadView.Instance is not { } quickSaves)
            return;
        Hide();
        quickSaves.Show();
    }

    private void OpenOptionView()
    {
        Debugger.Log("QuitView ==> OpenOptionView");
        Hide();
        SettingView.Instance!.Show();
    }

    private void QuitToTitle()
    {
        Hide();
        Main.Instance!.LeaveForStartScene();
    }
}
