namespace Duskwharf;

/// <summary>Lets an event of an animation deactivate its object.</summary>
public sealed class SwitchOff : Component
{
    public void Deactivate() => Object.Active = false;
}
