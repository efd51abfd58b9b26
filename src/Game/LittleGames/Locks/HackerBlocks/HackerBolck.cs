/*
 * Draws and moves one block of a sliding puzzle and hands pointer events to the HackerLevel above
 * it, which decides what they mean. The rules go by BlockPos and BlockSize, in cells; the place on
 * the screen follows through SlideTo and Refuse, which share one slot. NumberField stands apart
 * and shows a count in digit pictures.
 */
namespace Duskwharf;

public enum HackerBlockState
{
    None,
    IsFocus,
    IsSelected,
}

/// <summary>A block of a level, or one of the two marks outside its grid.</summary>
public sealed class HackerBolck : Component, IPointerEnter, IPointerDown
{
    /// <summary>In cells.</summary>
    public Vector2 BlockSize = Vector2.One;

    /// <summary>The cell of its lower left corner.</summary>
    public Vector2 BlockPos;

    public Sprite? NormalSprite, FocusSprite, SelectedSprite;

    private const float SlideSeconds = 0.1f, NudgeSeconds = 0.12f, Nudge = 9;

    private readonly Slot moving = new();

    [NotData]
    public HackerBlockState MyState
    {
        get;
        set
        {
            field = value;
            Object.Need<Image>().Sprite = value == HackerBlockState.IsSelected ? SelectedSprite : value == HackerBlockState.IsFocus ? FocusSprite : NormalSprite;
        }
    }

    private HackerLevel ParentLevel => field ??= Object.GetAbove<HackerLevel>()!;

    public void OnPointerEnter(PointerInfo pointer) => ParentLevel.PointAt(this);

    public void OnPointerDown(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            ParentLevel.Grab(this);
    }

    /// <summary>
    /// The far edges are left out: a block at (1, 2) of size (2, 1) covers (1, 2) and (2, 2), but
    /// not (3, 2).
    /// </summary>
    public bool Covers(int x, int y) => x >= BlockPos.X && y >= BlockPos.Y && x < BlockPos.X + BlockSize.X && y < BlockPos.Y + BlockSize.Y;

    public void SlideTo(Vector2 place) => moving.Routine = RunNow(Move(place, Vector2.Zero, SlideSeconds));

    /// <summary>It pushes against what is in its way.</summary>
    public void Refuse(Vector2 way)
    {
        // A nudge ends where it began, so one begun during a slide would leave the block between
        // two cells.
        if (!moving.Running)
            moving.Routine = RunNow(Move(Object.LocalPosition.XY, way * Nudge, NudgeSeconds));
    }

    private IEnumerator Move(Vector2 to, Vector2 detour, float seconds)
    {
        var from = Object.LocalPosition.XY;
        for (var passed = Clock.Step; passed < seconds; passed += Clock.Step)
        {
            var way = passed / seconds;
            // The sine is 0 at both ends and 1 halfway, so a nudge goes out by 9 and comes back,
            // while a slide has no detour.
            Object.LocalPosition = Object.LocalPosition.WithXY(Vector2.Lerp(from, to, way) + detour * MathF.Sin(MathF.PI * way));
            yield return null;
        }
        // The loop ends before the whole way is done; this sets the exact place.
        Object.LocalPosition = Object.LocalPosition.WithXY(to);
    }
}

/// <summary>Shows a number with a picture for each of its digits.</summary>
public sealed class NumberField : Component
{
    /// <summary>From 0 to 9.</summary>
    public List<Sprite> NumberSprites = [];

    /// <summary>The units first.</summary>
    public List<Image> NumberImages = [];

    public void SetNumber(int number)
    {
        foreach (var image in NumberImages)
        {
            // With three images 12 gives 2, 1, 0, and digits beyond the last image are dropped.
            // The number must not be negative, as its remainder is the index.
            image.Sprite = NumberSprites[number % 10];
            number /= 10;
        }
    }
}
