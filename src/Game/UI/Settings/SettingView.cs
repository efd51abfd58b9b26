namespace Duskwharf;

/// <summary>The game scene's way to the settings panel.</summary>
public sealed class SettingView : SceneSingleton<SettingView>
{
    private UISetting? MySettings;

    public void Show()
    {
        if (MySettings is null)
        {
            MySettings = Utility.MakeView("StartSceneUI/Settings_Ui", Object)?.Need<UISetting>();
            MySettings?.onClose += OnUISettingHide;
        }
        if (MySettings is null)
            OnUISettingHide();
        MySettings?.Show();
    }

    /// <summary>Whoever opened the panel has stopped time.</summary>
    public void OnUISettingHide() => Clock.TimeScale = 1;
}
