/*
 * Runs the terminal's screens and their menus, with one current panel and one lit button. Setting
 * CurrentPanel swaps screens, while buttons enter and leave ButtonList as they are activated and
 * deactivated. Each frame the confirm key goes either to the typing panel or to the lit button,
 * and a direction moves the light.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>An old terminal: panels that type themselves out, each followed by its menu.</summary>
public sealed class OldUIGame : BaseHelpGame
{
    public required OldUIPanel StartPanel;

    private static readonly Latest<OldUIGame> current = new();

    private readonly List<OldUIButtoon> ButtonList = [];
    private Vector2 heldBefore;

    /// <summary>The one that was made last.</summary>
    public static OldUIGame? CurrentGame => current.Value;

    /// <summary>Played when another button is chosen, and when one is pressed.</summary>
    public AudioSource? SelectAudio => field ??= Object.Find("Root/BG/AudioKey")?.Get<AudioSource>();

    /// <inheritdoc cref="SelectAudio"/>
    public AudioSource? ClickAudio => field ??= Object.Find("Root/Audio_Press")?.Get<AudioSource>();

    /// <summary>None leaves the screen empty.</summary>
    [NotData]
    public OldUIPanel? CurrentPanel
    {
        get;
        set
        {
            // Hiding comes first, so assigning the panel that is already shown stops its typing
            // and starts it afresh.
            field?.Hide();
            (field = value)?.Show();
        }
    }

    [NotData]
    public OldUIButtoon? CurrentButton
    {
        get;
        set => Highlight.Move(ref field, value, static (button, isLit) => button.IsSelected = isLit);
    }

    public void AddActiveButton(OldUIButtoon button)
    {
        // The first button to register is lit, so the order of activation decides where a menu
        // starts.
        CurrentButton ??= button;
        ButtonList.Add(button);
    }

    public void RemoveActiveButton(OldUIButtoon button)
    {
        if (CurrentButton == button)
            CurrentButton = null;
        ButtonList.Remove(button);
    }

    public void OnButtonSelect(OldUIButtoon button)
    {
        if (!ButtonList.Contains(button))
            return;
        CurrentButton = button;
        SelectAudio?.Play();
    }

    public void Exit() => LittleGameViewEx.ClosePuzzle();

    protected override void OnAwake()
    {
        base.OnAwake();
        // Buttons register through CurrentGame, so this has to be set before a panel can bring up
        // its menu.
        current.Value = this;
        CurrentPanel = StartPanel;
    }

    protected override void OnFrame()
    {
        (var before, heldBefore) = (heldBefore, SteeringKeys.Held);
        if (CurrentPanel is not { } panel || !InputControl.HasKeys(panel.Object))
            return;
        // One confirm never does both: while typing it finishes the text, and only a later one
        // clicks. A direction counts when it differs from the last frame's, so holding it moves
        // one step.
        if (SteeringKeys.IsConfirmDown && panel.IsTyping)
            panel.ShowAll();
        else if (SteeringKeys.IsConfirmDown)
            CurrentButton?.Click();
        else if (ButtonList is [_, ..] && heldBefore != Vector2.Zero && heldBefore != before
            && (CurrentButton is { } from ? ButtonList.Towards(from, heldBefore) : ButtonList[0]) is { } next)
            OnButtonSelect(next);
    }
}
