/*
 * Keeps the prints that have been obtained and one record per frame in the game state, so that a
 * board can be rebuilt from them.
 */
namespace Duskwharf;

/// <summary>The prints that she has, and where they have been laid.</summary>
public sealed class FingerprintDataModule : PlainSingleton<FingerprintDataModule>
{
    /// <summary>
    /// Without a loaded game, each read makes a fresh, empty record, and nothing written to it is
    /// kept.
    /// </summary>
    public FingerprintGameData ArchiveData => PlayerSys.Instance.Archive is { } state ? state.FingerprintGameData ??= new() : new();

    public void OnPrintObtain(int printId)
    {
        if (printId != 0 && !ArchiveData.AcquiredList.Contains(printId))
            ArchiveData.AcquiredList.Add(printId);
    }

    public GearInfoDefine? GetPrintInfoById(int printId) => DataConfigContainer.Tables.GetGearInfoByID(printId);

    /// <summary>Made at the first look.</summary>
    public FingerprintVerifyStruct GetVerifyViewArchiveData(int slotId)
    {
        if (ArchiveData.VerifyViewList.Find(slot => slot.ID == slotId) is { } known)
            return known;
        var slot = new FingerprintVerifyStruct { ID = slotId };
        ArchiveData.VerifyViewList.Add(slot);
        return slot;
    }
}
