namespace Duskwharf;

/// <summary>Tells the player on the HUD that a board is waiting, and opens it. With all its gears it stays unfolded.</summary>
[NeedsStates("", "Open", "Close")]
public sealed class GearMarkView : GameComponent, IPointerEnter, IPointerExit, IPointerClick
{
    private bool _IsAllGearAcquire;

    // While the pointer rests on the mark, she must not walk towards it.
    private ControlRequest? resting;

    public void OnGearAllGetted()
    {
        _IsAllGearAcquire = true;
        Play("Open");
    }

    public void Reset() => _IsAllGearAcquire = false;

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (InputControl.ForceLoseControl)
            return;
        resting = InputControl.TakeControl(this);
        if (!_IsAllGearAcquire)
            Play("Open");
    }

    public void OnPointerExit(PointerInfo pointer)
    {
        if (LetGo() && !_IsAllGearAcquire)
            Play("Close");
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (LetGo() && !InputControl.ForceLoseControl)
            CaseReductionManager.Instance?.OpenUnderwayGraph();
    }

    protected override void OnListen() => Listen<bool>(GameEvent.DialogSystem.OnDialogShow, isShown =>
    {
        if (isShown)
            LetGo();
    });

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        LetGo();
    }

    private bool LetGo()
    {
        var wasResting = resting is not null;
        resting?.Release();
        resting = null;
        return wasResting;
    }

    private void Play(string state) => Object.Need<Animator>().Play(state);
}
