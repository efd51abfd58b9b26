/*
 * Shows a wire as whole or cut and passes presses and clicks on to its subscribers. It doesn't cut
 * itself: BombDisposal hears the click, decides, and sets IsBroken and IsFocus in return.
 */
namespace Duskwharf;

/// <summary>A wire. Its child "Focus" lights up around it while it is pressed.</summary>
[Needs("Focus")]
public sealed class BombDisposalLine : Component, IPointerDown, IPointerClick
{
    /// <summary>From 1, in the order of the panel.</summary>
    public int LineID;

    public Sprite? NormalSprite, BrokenSprite;

    /// <summary>The light around it once it is cut.</summary>
    public Sprite? BrokenFocusSprite;

    private Sprite? wholeFocusSprite;

    public event Action<BombDisposalLine>? onLineClick, onLineFocus;

    [NotData]
    public bool IsFocus
    {
        get;
        set => Light.Object.Active = field = value;
    }

    [NotData]
    public bool IsBroken
    {
        get;
        set
        {
            field = value;
            // The whole looks are taken from the images before these are overwritten, so the first
            // assignment must come while the wire still looks whole.
            NormalSprite ??= Wire.Sprite;
            wholeFocusSprite ??= Light.Sprite;
            Wire.Sprite = value ? BrokenSprite : NormalSprite;
            Light.Sprite = value ? BrokenFocusSprite : wholeFocusSprite;
        }
    }

    private Image Wire => field ??= Object.Need<Image>();
    private Image Light => field ??= Object.Need<Image>("Focus");

    public void OnPointerDown(PointerInfo pointer)
    {
        Debugger.Log("on select " + Object.Name);
        if (!IsBroken)
            onLineFocus?.Invoke(this);
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        if (IsBroken)
            PuzzleSounds.Wrong();
        else
            onLineClick?.Invoke(this);
    }

    protected override void OnFrame()
    {
        // Letting go anywhere puts the light out, even when the pointer has left the wire.
        if (Mouse.Up(0))
            IsFocus = false;
    }
}
