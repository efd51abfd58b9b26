/*
 * Decides which line is spoken for the chips that are in, and whether the tuning view's first line
 * is due. RegulatorGame calls both methods.
 */
namespace Duskwharf.OscillogramGame;

/// <summary>Pim's set in the sound room. It says which chip it still lacks.</summary>
public sealed class GameController : RegulatorGame
{
    private const int ProcessorOnlyDialog = 110061005, DecoderOnlyDialog = 110061006;

    /// <summary>
    /// Reading the flag before setting it gives true once per record.
    /// </summary>
    protected override bool TakeFirstLook()
    {
        var isFirst = !ArchiveData.IsOscillogramViewEntered;
        ArchiveData.IsOscillogramViewEntered = true;
        return isFirst;
    }

    /// <summary>
    /// A pair with JustGet matches no case: (JustGet, NotGet) stays silent, and after the chip's
    /// animation the call comes again as (LoadAlready, NotGet).
    /// </summary>
    protected override void OnChipsLoaded(ChipLoadStatu processor, ChipLoadStatu decoder)
    {
        switch (processor, decoder)
        {
            case (ChipLoadStatu.LoadAlready, ChipLoadStatu.NotGet):
                ShowLine(ProcessorOnlyDialog);
                break;
            case (ChipLoadStatu.NotGet, ChipLoadStatu.LoadAlready):
                ShowLine(DecoderOnlyDialog);
                break;
            case (ChipLoadStatu.NotGet, ChipLoadStatu.NotGet):
                DisplayDialog(GameDialogState.FIRST_INTO_REPAIRE_VIEW, null);
                break;
        }
    }
}
