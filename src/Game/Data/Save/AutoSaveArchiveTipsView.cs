using Duskwharf.Brask;
using Duskwharf.GameBase;

namespace Duskwharf;

/// <summary>
/// The notice that the game saves by itself. Being the first thing of the first scene, it also asks the host platform
/// which variant of the game this is.
/// </summary>
[NeedsStates("SaveNotice/View", "Close", In = "scenes/Start.xml")]
public sealed class AutoSaveArchiveTipsView : SceneSingleton<AutoSaveArchiveTipsView>
{
    public required SceneObject ViewObject;

    /// <summary>Has a state "Close".</summary>
    public required Animator ViewAnimator;

    /// <summary>Seconds for which the notice stays, unless a key or button is pressed.</summary>
    public float ViewTime = 2;

    private readonly Timer _ViewTimer = new();
    private Action? _CloseCallback;

    public void Open(Action? closeCallback = null)
    {
        InputControl.ForceLoseControl = true;
        ViewObject.Active = true;
        _ViewTimer.Startup(ViewTime);
        _CloseCallback = closeCallback;
    }

    public void Close() => Routines.Run(Closing(), this);

    protected override void OnCreate()
    {
        base.OnCreate();
        var platform = PlatformHelper.instance;
        (AppInfo.iAgentID, AppInfo.bindName) = (platform.GetAgentId(), platform.GetBindName());

        // In the form of a hardware address, which the back end expects, but random: it says nothing about the machine.
        AppInfo.mac = Device.Id[..Math.Min(12, Device.Id.Length)].ToUpperInvariant();

        var isDomestic = PlatformHelper.IsUsingOtherFunc();
        Stored.SetText(AppInfo.VariantKey, isDomestic ? "Domestic" : "Foreign");

        // On a return to the title the player's own language is in force already, and must not flicker.
        if (!GlobalGameDataManager.Instance.IsAlreadyInit)
            LocalizationManager.Instance.CurLanguage = isDomestic ? GameLanguage.ChineseSimplified : GameLanguage.English;
    }

    protected override void OnFrame()
    {
        if (_ViewTimer.TimeOver())
        {
            Close();
        }
        else if (_ViewTimer.IsEnable() && InputControl.AnyKeyDown())
        {
            _ViewTimer.Disable();
            Finish();
        }
    }

    private IEnumerator Closing()
    {
        ViewAnimator.Play("Close");
        yield return AnimatorUtil.WaitForAnimPlayOver(ViewAnimator);
        Finish();
    }

    private void Finish()
    {
        ViewObject.Active = false;
        InputControl.ForceLoseControl = false;
        var callback = _CloseCallback;
        _CloseCallback = null;
        callback?.Invoke();
    }
}
