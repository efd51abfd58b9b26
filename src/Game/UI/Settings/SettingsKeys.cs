/*
 * Moves a focus through the lines of the settings panel and presses the buttons of the focused
 * one. Lines also report through onFocus, so both ways of choosing end in Focus, which keeps a
 * single line lit.
 */
namespace Duskwharf;

/// <summary>Lets keys and pads work the settings panel: up and down choose a line, left, right and confirm work it, back closes.</summary>
public sealed class SettingsKeys : Component
{
    public required UISetting Panel;
    public required Button Back;
    public AudioSource? AudioChoose;

    private List<UISettingFocus> lines = [];
    private UISettingFocus? current;

    protected override void OnCreate() => Object.AllBelow<UISettingFocus>(inactiveToo: true).ForEach(line => line.onFocus += Focus);

    protected override void OnActivate()
    {
        // Gathered at each activation, as the active lines can differ by then; at least one is
        // needed, or lines[0] throws.
        lines = Object.AllBelow<UISettingFocus>();
        Focus(lines[0]);
    }

    protected override void OnFrame()
    {
        if (!Panel.TakesKeys)
            return;
        var step = InputControl.ReadStepInUIStartScene();
        Focus(lines.Step(current, step));
        // Back goes before confirm, and confirm before left or right, so a frame submits at most
        // one button.
        var worked = InputControl.GetBKeyDownInUIStartScene() ? Back
            : InputControl.GetAKeyDownInUIStartScene() ? current!.Confirm
            : step.X < -Menus.Push ? current!.Left
            : step.X > Menus.Push ? current!.Right
            : null;
        worked?.OnSubmit();
    }

    private void Focus(UISettingFocus line)
    {
        if (line == current)
            return;
        current?.IsFocus = false;
        (current = line).IsFocus = true;
        AudioChoose?.Play();
    }
}
