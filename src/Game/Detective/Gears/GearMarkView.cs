namespace Duskwharf;

/// <summary>Tells the player on the HUD that a board is waiting, and opens it. With all its gears it stays unfolded.</summary>
[NeedsStates("", "Open", "Close")]
public sealed class GearMarkView : Component, IPointerEnter, IPointerExit, IPointerClick
{
    private bool _IsAllGearAcquire;

    public void OnGearAllGetted()
    {
        _IsAllGearAcquire = true;
        Play("Open");
    }

    public void Reset() => _IsAllGearAcquire = false;

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (!_IsAllGearAcquire)
            Play("Open");
    }

    public void OnPointerExit(PointerInfo pointer)
    {
        if (!_IsAllGearAcquire)
            Play("Close");
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (!InputControl.ForceLoseControl)
            CaseReductionManager.Instance?.OpenUnderwayGraph();
    }

    private void Play(string state) => Object.Need<Animator>().Play(state);
}
