namespace Duskwharf;

/// <summary>
/// Moves the selection by keys and pad in views that leave this to a <see cref="ISteered"/>. All others read the keys
/// themselves, and would hear each one twice.
/// </summary>
public sealed class CustomStandaloneInputModule : StandardInput
{
    protected override bool Navigates => Selection.Current?.GetAbove<ISteered>(enabledOnly: true) is not null;
}

/// <summary>Switches on what turns the keys of this machine into events of the controls. All modules are off before.</summary>
public sealed class InputModuleSelector : Component
{
    public required StandardInput StandaloneInput;

    /// <summary>Off on every machine that the game runs on.</summary>
    public StandardInput? PS4Input, SwitchInput;

    /// <inheritdoc cref="PS4Input"/>
    public MenuInputNavigation? MenuInputNav;

    protected override void OnCreate() => StandaloneInput.Enabled = true;
}
