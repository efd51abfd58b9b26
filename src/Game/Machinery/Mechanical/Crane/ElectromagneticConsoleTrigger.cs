namespace Duskwharf;

/// <summary>Where she stands to work one of the crane's consoles.</summary>
public sealed class ElectromagneticConsoleTrigger : MachineEntrance
{
    public required BaseElectromagneticConsole BindingConsole;

    protected override bool ShowsAtOnce => false;

    protected override void Open() => BindingConsole.OpenConsole();
}
