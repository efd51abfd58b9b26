namespace Duskwharf;

/// <summary>
/// The light. It falls all the time; each tap raises it, and so does whoever keeps the key down. A hand on the slider does both, until the
/// light has come up to it.
/// </summary>
public sealed class CollectFingerprintSlider : Component, IPointerDown, IPointerClick
{
    /// <summary>A second; and for each tap.</summary>
    public float FallSpeed = 0.35f, UpValue = 0.12f;

    // A light that is held trembles just below the top: only one that moves brings anything out.
    private const float RiseSpeed = 0.3f, HighestHeld = 0.96f;

    private PointerInfo? hand;

    public event Action<float>? onValueChange;

    /// <summary>A hand is on the slider; and it has clicked above the light.</summary>
    public event Action? onTaken, onClick;

    [NotData]
    public bool IsHeld { get; set; }

    public bool IsPulledUp => hand?.Pressed == Object && IsAbove(hand);

    [NotData]
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Object.Need("Focus").Active = !value;
        }
    }

    private Slider Slider => field ??= Object.Need<Slider>("Slider");

    public void Click() => SetValue(Slider.Value + UpValue);

    public void OnPointerDown(PointerInfo pointer)
    {
        hand = pointer;
        onTaken?.Invoke();
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (IsAbove(pointer))
            onClick?.Invoke();
    }

    protected override void OnFrame() => SetValue(Slider.Value + (IsHeld && Slider.Value < HighestHeld ? RiseSpeed : -FallSpeed) * Clock.Step);

    private bool IsAbove(PointerInfo pointer) => pointer.Position.Y > Slider.Handle!.Bounds.Center.Y;

    private void SetValue(float value)
    {
        var before = Slider.Value;
        Slider.Value = value;
        if (Slider.Value != before)
            onValueChange?.Invoke(Slider.Value);
    }
}

/// <summary>Lifts its object with a value that an animation gives.</summary>
public sealed class CollectFingerprintSliderSlider : Component
{
    public float Length = 10;

    /// <summary>From 0 to 1.</summary>
    public float value;

    protected override void OnFrame() => Object.LocalPosition = new(0, value * Length, 0);
}
