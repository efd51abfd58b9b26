namespace Duskwharf;

/// <summary>Where she stands to work a <see cref="NumberAdjustmentConsole"/>.</summary>
public sealed class AdjustmentConsoleTrigger : MachineEntrance
{
    public required NumberAdjustmentConsole GameContent;

    /// <summary>Never for a console that has taken its number, whatever the events say.</summary>
    public override bool IsActive => base.IsActive && !GameContent.IsPassed;

    protected override void Open() => GameContent.Open();

    protected override void OnStartup()
    {
        GameContent.BindedTrigger = this;
        base.OnStartup();
    }
}
