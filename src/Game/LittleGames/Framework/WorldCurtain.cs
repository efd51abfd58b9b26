using static Duskwharf.GameEvent.Audio;

namespace Duskwharf;

/// <summary>Clears the walking world out of the way of whatever takes the whole screen, and gives it back: HUD, touch buttons, sound, autosave.</summary>
public sealed class WorldCurtain
{
    private static readonly PerWorld<int> drawn = new();

    public bool IsDrawn { get; private set; }

    public void Draw()
    {
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, true);
        UIManager.Instance!.HideResidentUI();
        EventDispatcher.TriggerEvent(ReduceListenAudioVolume);
        CaseReductionManager.Instance?.HideGraphMark();

        // Counted, so once for each opening however often it is restarted.
        if (IsDrawn)
            return;
        IsDrawn = true;
        drawn.Value++;
        VituralInputManager.Instance?.IsViewHide = true;
    }

    public void Open()
    {
        if (!IsDrawn)
            return;
        IsDrawn = false;
        VituralInputManager.Instance?.IsViewHide = false;

        // Another may lie over it, or under it.
        if (--drawn.Value > 0)
            return;
        AutoSaveArchive.SetCurOper(AutoSaveArchive.OperType.LittleGame, false);
        UIManager.Instance!.ShowResidentUI();
        EventDispatcher.TriggerEvent(RestoreListenAudioVolume);
        CaseReductionManager.Instance?.ShowGraphMark();
    }
}
