namespace Duskwharf;

/// <summary>A message on a phone's screen. It scrolls while one of its two buttons is held.</summary>
public abstract class ScrollingPage : Component
{
    public AdaptableUIButton? UpSlideButton, DownSlideButton;
    public required AdaptableUIButton BackButton;

    /// <summary>What is written, and the window through which it is seen.</summary>
    public required Rect ContentRT, ViewRT;

    /// <summary>Units a second.</summary>
    public float MoveSpeed = 150;

    /// <inheritdoc cref="MoveSpeed"/>
    public float ScrollWheelSpeed = 300;

    private const int Up = -1, Down = 1;

    private int sliding;

    /// <summary>What every way back does.</summary>
    public Action OnBack
    {
        set => Object.Need<Page>().OnBack = BackButton.OnPointerClickAction = value;
    }

    protected override void OnCreate()
    {
        Bind(UpSlideButton, Up);
        Bind(DownSlideButton, Down);
    }

    protected override void OnFrame()
    {
        ContentRT.SlideIn(ViewRT, sliding * MoveSpeed * Clock.Step);
        ContentRT.PullIn(ViewRT);

        // On a short page there is nothing to press but the way back.
        var isLong = ContentRT.Height > ViewRT.Height;
        UpSlideButton?.Object.Active = isLong;
        DownSlideButton?.Object.Active = isLong;
    }

    protected override void OnDeactivate() => sliding = 0;

    // Whichever was pressed first has its way.
    private void Bind(AdaptableUIButton? button, int way)
    {
        button?.OnPointerDownAction = () => sliding = sliding == 0 ? way : sliding;
        button?.OnPointerClickAction = () => sliding = sliding == way ? 0 : sliding;
    }
}
