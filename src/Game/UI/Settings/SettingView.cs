namespace Duskwharf;

/// <summary>The game scene's way to the settings panel.</summary>
public sealed class SettingView : SceneSingleton<SettingView>
{
    private UISetting? MySettings;

    public void Show()
    {
        MySettings ??= Utility.MakeView("StartSceneUI/Settings_Ui", Object)?.Need<UISetting>();
        if (MySettings is null)
            return;
        MySettings.Show();
        InputControl.StopTime(MySettings);
    }
}
