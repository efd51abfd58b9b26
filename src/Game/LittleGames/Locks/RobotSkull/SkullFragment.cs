namespace Duskwharf;

/// <summary>A plate of the shell.</summary>
[NeedsStates("", "Out", "In", "Wrong")]
public sealed class SkullFragment : Component, IPointerDown, IPointerClick
{
    /// <summary>The light around it, and its number.</summary>
    public required SpriteRenderer SelectedSprite, MarkTip;

    public enum Status
    {
        Normal,
        Focus,
    }

    [NotData]
    public OpenShellStage? BelongStage { get; set; }

    public Animator SkullAnimator => field ??= Object.Need<Animator>();

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            field = value;
            SelectedSprite.Color = SelectedSprite.Color with { A = value == Status.Focus ? 1 : 0 };
        }
    }

    /// <summary>Its place in the order, from 1. 0 while it has none.</summary>
    [NotData]
    public int MarkIndex
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            MarkTip.Object.Active = value != 0;
            if (value != 0)
                MarkTip.Sprite = BelongStage?.NumMarkTip.ElementAtOrDefault(value - 1);
        }
    }

    private bool CanBeUsed => BelongStage is { GameManager.IsLoseControl: false };

    public void PlayCorrectAnim() => SkullAnimator.Play("Out");

    public void PlayResetAnim() => SkullAnimator.Play("In");

    public void PlayWrongAnim() => SkullAnimator.Play("Wrong");

    public void SetColliderEnable(bool value) => Object.Get<PolygonShape>()?.Enabled = value;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (CanBeUsed)
            BelongStage!.SelectedSkullFragment = this;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        // The second click of a double click would take back what the first has done.
        if (CanBeUsed && ViewStatus == Status.Focus && pointer.ClickCount < 2)
            BelongStage!.OnFragmentClicked(this);
    }
}
