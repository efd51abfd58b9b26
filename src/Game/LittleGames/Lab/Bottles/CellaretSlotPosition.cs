using static Duskwharf.SwapWinebottleGame;

namespace Duskwharf;

/// <summary>A slot of the row. Its place among its siblings is its place in the row.</summary>
public sealed class CellaretSlotPosition : Component, IPointerDown, IPointerUp, IPointerClick
{
    public required Animator BottleAnimator;
    public required SpriteRenderer SlotSpriteRenderer, WineSpriteRenderer;
    public Sprite? NormalSprite, FocusSprite, GreenBottleSprite, RedBottleSprite;
    public BottleCategory InitialBottleCategory;

    private SwapWinebottleGame? GameController;

    public enum Status
    {
        Normal,
        Focus,
    }

    /// <summary>An empty slot keeps its picture: the bottle that leaves it is still fading.</summary>
    [NotData]
    public BottleCategory BottleCategory
    {
        get;
        set
        {
            field = value;
            if (value != BottleCategory.None)
                WineSpriteRenderer.Sprite = value == BottleCategory.Red ? RedBottleSprite : GreenBottleSprite;
        }
    }

    [NotData]
    public Status CurStatus
    {
        get;
        set
        {
            field = value;
            SlotSpriteRenderer.Sprite = value == Status.Focus ? FocusSprite : NormalSprite;
        }
    }

    public void Initialize(SwapWinebottleGame game)
    {
        GameController = game;
        DoReset();
    }

    public void DoReset()
    {
        BottleCategory = InitialBottleCategory;
        BottleAnimator.Play(BottleCategory == BottleCategory.None ? "Out_Def" : "In_Def");
    }

    // Both are named after where the bottle is when they begin.

    /// <summary>From in the slot: the bottle is taken out.</summary>
    public void PlayInAnim() => BottleAnimator.Play("In");

    /// <summary>From out of the slot: the bottle is put in.</summary>
    public void PlayOutAnim() => BottleAnimator.Play("Out");

    public void OnPointerDown(PointerInfo pointer) => GameController?.OnPosistionSelect(Object.SiblingIndex);

    public void OnPointerUp(PointerInfo pointer) => GameController?.OnPointerReleased();

    public void OnPointerClick(PointerInfo pointer) => GameController?.OnPosistionClicked(Object.SiblingIndex);
}
