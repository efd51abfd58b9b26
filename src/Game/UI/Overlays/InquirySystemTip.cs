namespace Duskwharf;

/// <summary>Shows a short refusal or hint, and hides itself. Each view that wants one has its own.</summary>
[NeedsStates("", "TipNewOpen")]
public sealed class InquirySystemTip : Component
{
    public required Text TipText;

    private const float ShownSeconds = 1.667f;

    private readonly Slot ShowTipTask = new();

    public void Show(int localId) => Show(LocalizationManager.Instance.GetCurLocal(localId));

    /// <summary>Takes the place of one that is still shown. It goes on time even while the game stands.</summary>
    public void Show(string tip)
    {
        TipText.Content = tip;
        Object.Active = false;
        ShowTipTask.Routine = Routines.Run(ShowTip(), this);
    }

    protected override void OnDeactivate() => ShowTipTask.Stop();

    // The things of its view may have been added after it.
    private IEnumerator ShowTip()
    {
        Object.SetLast();
        Object.Active = true;
        Object.Need<Animator>().PlayFromStart("TipNewOpen");
        yield return Wait.RealSeconds(ShownSeconds);
        Object.Active = false;
    }
}
