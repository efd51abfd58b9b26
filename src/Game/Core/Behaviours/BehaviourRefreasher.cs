namespace Duskwharf;

/// <summary>Switches a layout off for one frame when its view opens, which makes it measure its content anew.</summary>
public sealed class BehaviourRefreasher : Component
{
    public required Component Target;

    private readonly Slot _RefreashTask = new();

    protected override void OnActivate() => _RefreashTask.Routine = Routines.Run(Refreash(), this);

    protected override void OnDeactivate() => _RefreashTask.Stop();

    private IEnumerator Refreash()
    {
        Target.Enabled = false;
        yield return null;
        Target.Enabled = true;
    }
}
