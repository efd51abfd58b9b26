/*
 * Lets the player of a phone pick a control scheme and then loads the current level. Show opens
 * the view or skips straight to the level, a click on either mode stores that scheme at once, and
 * Confirm closes the view and goes on.
 */
namespace Duskwharf;

/// <summary>The choice of a touch screen's control scheme, before the first chapter. A desktop has none to make.</summary>
[Needs(In = $"templates/{TemplatePath}.xml")]
public sealed class OperationMode : SceneSingleton<OperationMode>
{
    public const string TemplatePath = "StartSceneUI/OperationMode";

    /// <summary>Drag gestures, and on-screen buttons.</summary>
    public required Button _mode1, _mode2;

    public required SceneObject _modeTutorial1, _modeTutorial2;

    public static void Show(SceneObject parent)
    {
        // Uses the view that is already there before making one. If none can be made, the level
        // loads, so the game does not stop here.
        if (Device.IsPhone && (Instance?.Object ?? Utility.MakeView(TemplatePath, parent)) is { } chooser)
            chooser.Active = true;
        else
            Main.Instance!.LoadCurrentLevel();
    }

    public static void Close() => Instance?.Object.Destroy();

    public void Confirm()
    {
        Close();
        Main.Instance!.LoadCurrentLevel();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _mode1.Clicked.Add(() => Save(GameSettingManager.DragGestures, _modeTutorial1));
        _mode2.Clicked.Add(() => Save(GameSettingManager.OnScreenButtons, _modeTutorial2));
    }

    private static void Save(int scheme, SceneObject tutorial)
    {
        tutorial.Active = true;
        // Changes a copy, so the other settings reach DoSetting as they were. SaveArchive comes
        // last, after the new scheme has been applied.
        var wanted = RecordCopier<Settings>.Copy(GameSettingManager.Instance.Settings, forWriting: false)!;
        wanted.MobileDeviceInputType = scheme;
        GameSettingManager.Instance.DoSetting(wanted);
        ArchiveManager.Instance.SaveArchive();
    }
}
