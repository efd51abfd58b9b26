/*
 * Lays out the choices that OptionView labels, focuses and answers. Each ShowOption adds toggles
 * to CurrentToggles in the order of the entries, because the base pairs the two by index. The
 * trigger's menu makes its toggles anew and places itself on the screen, while the dialogue
 * switches on slots that already exist and blocks the interaction button while it is active.
 */
namespace Duskwharf.LevelEdit;

/// <summary>The menu of a trigger, above the place where she stands. It can be left without a choice.</summary>
public sealed class OptionGroup : OptionView
{
    private const float AboveHerFeet = 400;

    public required Button closeBtn;

    /// <summary>Its object holds the entries.</summary>
    public required GridLayout TargetGridLayout;

    public required Template TipToggleTemplate;

    protected override int FirstFocus => 0;

    public static void OpenAt(SceneObject trigger, List<OptionInfo> entries) => Open(
        UIType.UI_OPTIONGROUP, entries, new(trigger.Position.X, RoleManager.Instance!.GetRole()!.GetPosition().Y),
        index => NewEventListener.PushIfAny(entries[index].EventID));

    protected override void OnCreate() => closeBtn.Clicked.Add(() => UIManager.Instance!.HideCurUI());

    protected override bool IsCancelled() => InputControl.GetBKeyDown_Option() || Mouse.Down(1);

    protected override void ShowOption(List<OptionInfo> entries, Vector2 position)
    {
        var grid = TargetGridLayout;
        Array.ForEach(grid.Object.Children, entry => entry.DestroyNow());
        CurrentToggles.AddRange(entries.Select(_ => Templates.Make(TipToggleTemplate, grid.Object).Need<OptionToggle>()));
        // The last row has no spacing after it: 3 entries with cells of 40, spacing 10 and padding
        // 20 give 50 * 3 - 10 + 20 = 160.
        Object.Rect.Height = (grid.CellSize.Y + grid.Spacing.Y) * entries.Count - grid.Spacing.Y + grid.Padding.Size.Y;

        var wanted = (Camera.Main?.ToScreen(position) ?? Screen.Size / 2) + new Vector2(0, AboveHerFeet);
        // Uses the height set above, so that half the view fits on each side of its position and
        // no edge leaves the screen.
        Object.Position = new(Vector2.Clamp(wanted, Object.Rect.Size / 2, Screen.Size - Object.Rect.Size / 2), 0);
    }
}

/// <summary>The choice in a dialogue: five slots at most, and no way out but an answer.</summary>
[Needs("Content/TalkTip1", "Content/TalkTip2", "Content/TalkTip3", "Content/TalkTip4", "Content/TalkTip5")]
public sealed class OptionGroup_Talk : OptionView
{
    public const int Slots = 5;

    protected override int FirstFocus => -1;

    protected override void ShowOption(List<OptionInfo> entries, Vector2 position)
    {
        for (var i = 0; i < Slots; i++)
        {
            var slot = Object.Need($"Content/TalkTip{i + 1}");
            // Assigns and tests at once: with 2 entries, slots 0 and 1 show and the rest are
            // hidden.
            if (slot.Active = i < entries.Count)
                CurrentToggles.Add(slot.Need<OptionToggle>());
        }
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        VituralInputManager.Instance?.InteractionButton.IsCanClicked = false;
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        VituralInputManager.Instance?.InteractionButton.IsCanClicked = true;
    }
}
