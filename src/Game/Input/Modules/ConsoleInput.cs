namespace Duskwharf;

// What a console would need. The desktop's module and input fields do all of this here.

/// <summary>Slower than the desktop's, and moved by the lightest push.</summary>
public sealed class PS4InputModule : StandardInput
{
    public PS4InputModule() => (DeadZone, RepeatDelay, MovesPerSecond) = (0, 0.25f, 4);
}

public sealed class SwitchInputModule : StandardInput;

public sealed class MenuInputNavigation : Component
{
    public float timeBetweenInputs = 0.15f, deadZone = 0.15f;
}

public sealed class PS4InputField : Component, ISelected
{
    public void OnSelected() { }
}

public sealed class SwitchInputField : Component, ISelected
{
    public void OnSelected() { }
}

public sealed class ImeDialogManager : ComponentSingleton<ImeDialogManager>;
