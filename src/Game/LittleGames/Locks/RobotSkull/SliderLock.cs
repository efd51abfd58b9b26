/*
 * Turns presses and clicks on one catch into selection and opening, and leaves it to the host
 * stage to pick the next catch or finish.
 */
namespace Duskwharf;

/// <summary>A catch of the helmet.</summary>
[NeedsStates("", "Button_Def", "Button_P1", "Button_P2")]
public sealed class SliderLock : Component, IPointerDown, IPointerClick
{
    public enum Status
    {
        Normal,
        Focus,
    }

    [NotData]
    public OutermostLayerStage? HostStage { get; set; }

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            // Pressing the selected catch again must not restart its animation.
            if (value == field)
                return;
            field = value;
            // An open catch that loses the focus plays nothing and so keeps the look of Button_P2.
            if (value == Status.Focus)
                Play("Button_P1");
            else if (!IsUnlocked)
                Play("Button_Def");
        }
    }

    public bool IsUnlocked { get; private set; }

    private bool CanBeUsed => HostStage is { GameManager.IsLoseControl: false };

    /// <summary>It never shuts again.</summary>
    public void OnClicked()
    {
        if (IsUnlocked)
            return;
        IsUnlocked = true;
        Play("Button_P2");
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (!IsUnlocked && CanBeUsed)
            HostStage!.SelectedSliderLock = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (!CanBeUsed)
            return;
        // Opening comes before the check, which would otherwise still count this catch as shut.
        OnClicked();
        HostStage!.CheckIsStageCompleted();
    }

    private void Play(string state) => Object.Need<Animator>().Play(state);
}
