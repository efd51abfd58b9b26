namespace Duskwharf;

/// <summary>A lower pin, the upper pin on it, and a spring that fills the room above.</summary>
[Needs("UpModule", "DownModule", "Spring")]
[NeedsStates("UpModule", "Hold", "P1")]
public sealed class SpringLockSlot : Component, IPointerDown, IPointerUp
{
    /// <summary>Where the pick gives no support.</summary>
    public const float MINYVALUE = -9999;

    /// <summary>Units a second at which a pin sinks.</summary>
    public float MoveSpeed = 10;

    /// <summary>Where the foot of the lower pin rests.</summary>
    public float MinYSlot = -30;

    /// <summary>Seconds for which the upper pin must be held at the line.</summary>
    public float SuccessNeedTime = 1;

    private const float Touch = 0.01f, PopDepth = 20, Rumble = 0.4f, Tremble = 6;

    private PointerInfo? hand;
    private Vector2 taken;
    private float MinYHandler = MINYVALUE, held;
    private bool isRumbling;

    public event Action? onFail, onLock;

    /// <summary>The mouse puts the pick under it.</summary>
    public event Action<PointerInfo>? onTake;

    /// <summary>The mouse pushes the pick up, as long as it is held on the pins. Once it moves, they follow it.</summary>
    public bool IsHeldUp => hand is not null;

    /// <summary>The upper pin is set.</summary>
    [NotData]
    public bool IsLock { get; set; }

    [NotData]
    public float SuccessYPos { get; set; }

    [NotData]
    public float SuccessRange { get; set; } = 11.25f;

    public float LowerPinHeight => DownModuleRect.Height;

    public float PinsHeight => UpModuleRect.Height + DownModuleRect.Height;

    /// <summary>Where the foot of the lower pin stands, or sinks to.</summary>
    public float MinY => Math.Max(MinYSlot, MinYHandler);

    private Rect UpModuleRect => field ??= Object.Need<Rect>("UpModule");

    private Rect DownModuleRect => field ??= Object.Need<Rect>("DownModule");

    private Rect SpringRect => field ??= Object.Need<Rect>("Spring");

    private Animator UpAnimator => field ??= Object.Need<Animator>("UpModule");

    public bool IsInSuccessRect() => Math.Abs(HeightOf(UpModuleRect) - SuccessYPos) < SuccessRange;

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button != PointerButton.Left)
            return;
        (hand, taken) = (pointer, pointer.Position);
        onTake?.Invoke(pointer);
    }

    public void OnPointerUp(PointerInfo pointer) => hand = null;

    public void SetMinY(float height) => MinYHandler = height;

    public void Pop()
    {
        SetHeight(UpModuleRect, Math.Min(HeightOf(UpModuleRect), SuccessYPos - PopDepth));
        SetHeight(DownModuleRect, Math.Min(HeightOf(DownModuleRect), SuccessYPos - PopDepth));
    }

    protected override void OnFrame()
    {
        if (hand is not null && Vector2.Distance(hand.Position, taken) > Tremble)
            hand = null;

        // A pin is where its top is below and its foot above, so the two heights meet where the pins do.
        Settle(DownModuleRect, MinY + DownModuleRect.Height);
        Settle(UpModuleRect, IsLock ? Math.Max(SuccessYPos, HeightOf(DownModuleRect)) : HeightOf(DownModuleRect));
        StretchSpring();
        if (!IsLock)
            Hold();
        else if (!IsInSuccessRect())
            onFail?.Invoke();
    }

    private static float HeightOf(Rect pin) => pin.Object.LocalPosition.Y;

    private static void SetHeight(Rect pin, float height) => pin.Object.LocalPosition = pin.Object.LocalPosition with { Y = height };

    // Pushed up at once, it sinks in its own time.
    private void Settle(Rect pin, float target) => SetHeight(pin, Math.Max(target, HeightOf(pin) - MoveSpeed * Clock.Step));

    private void Hold()
    {
        if (IsInSuccessRect())
        {
            held += Clock.Step;
            if (held > SuccessNeedTime)
            {
                (IsLock, held) = (true, 0);
                onLock?.Invoke();
            }
        }
        else if (held > Touch)
        {
            held = 0;
            if (HeightOf(UpModuleRect) > SuccessYPos)
                onFail?.Invoke();
        }
        else
        {
            held = 0;
        }
        var isHeld = held > Touch;
        UpAnimator.Play(isHeld ? "P1" : "Hold");

        // Only the slot that has made the pad rumble ends it, not the others beside it.
        if (isHeld || isRumbling)
            InquiryCursorVibrator.DoVibration(isHeld ? Rumble : 0);
        isRumbling = isHeld;
    }

    private void StretchSpring() =>
        SpringRect.SizeDelta = SpringRect.SizeDelta with { Y = HeightOf(SpringRect) - HeightOf(UpModuleRect) - UpModuleRect.Height };
}
