namespace Duskwharf;

/// <summary>A hand on the clock's face. Whoever turns it presses its arrows.</summary>
public sealed class ClockHand : Grip
{
    public required ClockAdjustButton Arrows;

    protected override void Press(LittleGameMouseOperView strip, Direction way) => (way == Direction.Left ? Arrows.DownPointer : Arrows.UpPointer)?.OnClicked();
}
