namespace Duskwharf;

public sealed class CaseReductionDataModule : PlainSingleton<CaseReductionDataModule>
{
    /// <summary>The record of the board in progress, once it has been looked up.</summary>
    public GearReasoningGraphStruct? UnderwayGraphArchiveData { get; set; }

    public void OnGearObtain(int gearId) => Unbuilt.Skip("gear", gearId);
}
