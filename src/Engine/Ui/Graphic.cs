namespace Engine2D;

/// <summary>A drawable that fills its object's rectangle.</summary>
public abstract class Graphic : Drawable, IUiElement
{
    private ColorFade color = new(Color.White);
    private ColorFade tint = new(Color.White);

    /// <summary>Setting it ends a fade.</summary>
    public override Color Color
    {
        get => color.Now;
        set => color = new(value);
    }

    /// <summary>See <see cref="FadeTint"/>.</summary>
    public Color Tint => tint.Now;

    /// <summary>Catches the pointer and hides what lies below from it: all of its rectangle, or of a picture what is seen of that.</summary>
    public bool PointerTarget { get; set; } = true;

    /// <summary>In real time, so that it also runs in a pause.</summary>
    public void FadeColor(Color to, float seconds) => color = color.Towards(to, seconds);

    /// <inheritdoc cref="FadeColor"/>
    public void FadeAlpha(float to, float seconds) => FadeColor(Color with { A = to }, seconds);

    /// <summary>Fades what a control multiplies into the colour to show its state.</summary>
    public void FadeTint(Color to, float seconds) => tint = tint.Towards(to, seconds);

    /// <summary>The pointer would be on it there, and not on what lies below.</summary>
    public virtual bool Covers(Vector2 worldPoint) => Object.Rect.Contains(worldPoint);

    private protected Color ShownColor(float alpha) => Color * Tint * new Color(1, 1, 1, alpha);

    // Worked out from the clock when it is read, so a fade needs nobody to drive it.
    private readonly record struct ColorFade(Color To, Color From = default, double Start = 0, float Seconds = 0)
    {
        public Color Now => Seconds <= 0 ? To : Color.Lerp(From, To, (float)((Clock.RealNow - Start) / Seconds));

        public ColorFade Towards(Color to, float seconds) => new(to, Now, Clock.RealNow, seconds);
    }
}
