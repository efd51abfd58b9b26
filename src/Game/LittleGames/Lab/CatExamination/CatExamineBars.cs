/*
 * Draws the feedback of an examination: a bar that eases towards its value, a row of result marks
 * and a bubble that closes itself. The bars turn a value into a position in the same way, as a
 * start plus a fixed offset for each point. The three components share no state and are driven
 * from outside.
 */
namespace Duskwharf;

/// <summary>How the cat takes it, from 0 to 100. He can go beyond either end.</summary>
public sealed class CatExamineValueBar : Component
{
    public required Image BarIndicator;

    /// <summary>Has a state "CatExamine01".</summary>
    public required Animator IndicatorAnimator;

    /// <summary>Units for each point.</summary>
    public float IndicatrixOffset = 3.722f;

    private const float Start_Pos_X = -187.6f, Share = 0.2f, NearEnough = 0.005f;

    private Vector2 TargetPosition;

    [NotData]
    public int CurExamineValue
    {
        get;
        set
        {
            // Setting the same value moves nothing, so the notice animation is played to show that
            // it was received.
            if (value == field)
            {
                PlayNotice();
                return;
            }
            field = value;
            // Only the target is set here and OnFrame does the moving. With the default offset, 50
            // gives 3.722 * 50 - 187.6 = -1.5, and values outside 0 to 100 are not clamped.
            TargetPosition = new(IndicatrixOffset * value + Start_Pos_X, Indicator.LocalPosition.Y);
        }
    }

    private SceneObject Indicator => BarIndicator.Object;

    public void PlayNotice() => IndicatorAnimator.PlayFromStart("CatExamine01");

    public void SetValueImmediately(int value)
    {
        CurExamineValue = value;
        // The setter has worked out the target; jumping onto it leaves OnFrame nothing to ease.
        Indicator.LocalPosition = new(TargetPosition.X, TargetPosition.Y, 0);
    }

    protected override void OnFrame()
    {
        if (Indicator.LocalPosition.X == TargetPosition.X)
            return;
        var next = Vector2.Lerp(Indicator.LocalPosition.XY, TargetPosition, Clock.Share(Share));
        // Easing covers only a share of the remaining way, so the last bit is closed by a jump.
        // That makes the exact comparison above succeed and ends the movement.
        if (Math.Abs(next.X - TargetPosition.X) <= NearEnough)
            next = TargetPosition;
        Indicator.LocalPosition = new(next.X, next.Y, 0);
    }
}

/// <summary>Marks of earlier examinations. No examination sets one by itself.</summary>
public sealed class CatExamineResultBar : Component
{
    public required SceneObject BarIndicator;
    public float IndicatrixOffset = 0.0406f;
    public List<Image> IndicatorList = [];

    private const float Start_Pos_X = -2.03f;

    private int resultNum;

    /// <summary>Takes the next free mark.</summary>
    public void SetResult(Sprite? catIndicatorSprite, int examineResultValue)
    {
        // resultNum only counts up, so each call needs a mark left in IndicatorList; past its end
        // the indexer throws.
        var mark = IndicatorList[resultNum++];
        mark.Sprite = catIndicatorSprite;
        // With the default offset, 50 lands in the middle: 0.0406 * 50 - 2.03 = 0.
        BarIndicator.LocalPosition = new(IndicatrixOffset * examineResultValue + Start_Pos_X, BarIndicator.LocalPosition.Y, 0);
        mark.Object.Active = Object.Active = true;
    }
}

/// <summary>What the cat thinks, for a moment.</summary>
public sealed class CatExamineEmojiView : Component
{
    public required Image ImageBubble, ImageSymbol;
    public Sprite? LargeBubble, SmallBubble;

    /// <summary>The one that needs the large bubble.</summary>
    public Sprite? LargeBubbleSymbol;

    private const float ShowSeconds = 1.935f;

    public void Open(Sprite symbol)
    {
        // Cancels the pending close of an earlier symbol, which would otherwise hide this one too
        // soon.
        Close();
        (ImageBubble.Sprite, ImageSymbol.Sprite) = (symbol == LargeBubbleSymbol ? LargeBubble : SmallBubble, symbol);
        Object.Active = true;
        Later(ShowSeconds, Close, nameof(Close));
    }

    public void Close()
    {
        CancelLater(nameof(Close));
        Object.Active = false;
    }
}
