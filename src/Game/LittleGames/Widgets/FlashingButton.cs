namespace Duskwharf;

/// <summary>A button that looks different with the focus and while it is pressed. It flashes when a key does its work.</summary>
public abstract class FlashingButton : ThreeLooks
{
    private const float FlashSeconds = 0.0725f;

    private readonly Slot flashing = new();

    [NotData]
    public virtual Status ButtonStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            ShowStatus();
        }
    }

    protected bool IsFlashing => flashing.Running;

    protected abstract void Show(Sprite? sprite);

    /// <summary>Looks pressed for a moment. What it does, it does at once: a moment later something else may be chosen.</summary>
    protected void Flash()
    {
        flashing.Routine = RunNow(ShowPressed());

        IEnumerator ShowPressed()
        {
            Show(PressedSprite);
            yield return Wait.RealSeconds(FlashSeconds);
            ShowStatus();
        }
    }

    protected override void OnDeactivate() => ButtonStatus = Status.Normal;

    protected virtual void ShowStatus() => Show(SpriteOf(ButtonStatus));
}
