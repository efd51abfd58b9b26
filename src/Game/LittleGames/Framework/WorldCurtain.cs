using static Duskwharf.GameEvent.Audio;

namespace Duskwharf;

/// <summary>Clears the walking world out of the way of whatever takes the whole screen, and gives it back: HUD, touch buttons, sound, autosave.</summary>
public sealed class WorldCurtain
{
    public bool IsDrawn { get; private set; }

    public void Draw()
    {
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, true);
        UIManager.Instance!.HideResidentUI();
        EventDispatcher.TriggerEvent(ReduceListenAudioVolume);
        CaseReductionManager.Instance?.HideGraphMark();

        // Counted, so once for each opening however often it is restarted.
        if (!IsDrawn)
            VituralInputManager.Instance?.IsViewHide = true;
        IsDrawn = true;
    }

    public void Open()
    {
        if (!IsDrawn)
            return;
        IsDrawn = false;
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, false);
        UIManager.Instance!.ShowResidentUI();
        EventDispatcher.TriggerEvent(RestoreListenAudioVolume);
        CaseReductionManager.Instance?.ShowGraphMark();
        VituralInputManager.Instance?.IsViewHide = false;
    }
}
