using static Duskwharf.InputBase;

namespace Duskwharf;

/// <summary>
/// The key to hold, as the device in use has it. Each picture has the states "P1", at rest, and "P2", being pressed; the bar
/// shows with "Wrong" that it was let go.
/// </summary>
internal sealed class DevicePrompt(Animator pc, Animator ps4, Animator xbox, Animator bar)
{
    private Animator? shown;

    public bool IsClicking { get; set; }

    public void Show(bool pressing, InputDeviceType device)
    {
        var tips = device switch { InputDeviceType.Xbos => xbox, InputDeviceType.PS4 => ps4, _ => pc };
        if (tips != shown)
            shown?.Object.Active = false;
        (shown, tips.Object.Active) = (tips, true);
        if (pressing == IsClicking)
            return;
        if (!(IsClicking = pressing))
            bar.PlayFromStart("Wrong");
        tips.Play(pressing ? "P2" : "P1");
    }
}
