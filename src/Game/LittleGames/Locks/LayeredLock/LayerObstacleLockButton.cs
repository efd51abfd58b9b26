namespace Duskwharf;

/// <summary>A bar, and the button that pulls it.</summary>
[Needs("Choose")]
public sealed class LayerObstacleLockButton : Component, IPointerDown, IPointerClick, IPointerPull
{
    /// <summary>A bar lies over those with a lower number. 0 is the door's bolt.</summary>
    public int Number;

    public Sprite? HighlightSprite, PressSprite, HighlightPressSprite;

    /// <summary>Of the bar: "LineOpen" in place, "LineClose" pulled, "LineHold" jams.</summary>
    public required Animator CylinderAnimator;

    private Sprite? NormalSprite;
    private bool isAnimationPlaying;

    public event Action<LayerObstacleLockButton>? OnClick;

    /// <summary>The bar is out.</summary>
    public bool IsScaled { get; private set; }

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            UpdateButtonState();
        }
    }

    private Image MyImage => field ??= Object.Need<Image>();

    public void OnPointerDown(PointerInfo pointer)
    {
        if (!isAnimationPlaying)
            MyImage.Sprite = PressSprite;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (!isAnimationPlaying)
            OnClick?.Invoke(this);
    }

    /// <summary>The bar comes out on the side of its button.</summary>
    public bool GoesWith(Vector2 pull) => Vector2.Dot(pull, (Object.Position - CylinderAnimator.Object.Parent!.Position).XY) > 0;

    public void ResetCylinder()
    {
        CylinderAnimator.Play("LineOpen");
        IsScaled = false;
        UpdateButtonState();
    }

    /// <summary>Pulls the bar out.</summary>
    public IEnumerator DoScale() => Move("LineClose");

    /// <summary>Lets it jam.</summary>
    public IEnumerator DoFali() => Move("LineHold");

    protected override void OnCreate() => NormalSprite = MyImage.Sprite;

    protected override void OnFrame()
    {
        if (!isAnimationPlaying && Mouse.Up(0))
            UpdateButtonState();
    }

    private IEnumerator Move(string state)
    {
        isAnimationPlaying = IsScaled = true;
        UpdateButtonState();
        yield return AnimatorUtil.WaitForAnimPlayOver(CylinderAnimator, state);
        isAnimationPlaying = false;
    }

    private void UpdateButtonState()
    {
        MyImage.Sprite = IsScaled ? IsSelected ? HighlightPressSprite : PressSprite : IsSelected ? HighlightSprite : NormalSprite;
        Object.Need("Choose").Active = IsSelected;
    }
}
