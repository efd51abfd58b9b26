namespace Duskwharf;

/// <summary>A hand on the clock's face. Whoever pulls it round presses its arrows; a click chooses it.</summary>
public sealed class ClockHand : Grip
{
    public required ClockAdjustButton Arrows;
    public required ClockFace Face;

    protected override void Press(LittleGameMouseOperView strip, Direction way) => (way == Direction.Left ? Arrows.DownPointer : Arrows.UpPointer)?.OnClicked();

    protected override void Click(LittleGameMouseOperView strip)
    {
        if (!Face.Press(Pressed))
            Arrows.Choose();
    }
}

/// <summary>The numbers. The hand that is chosen goes to the one that is clicked, whatever lies over it.</summary>
public sealed class ClockFace : Component, IPointerClick
{
    public required ClockAdjustGame Clock;

    /// <summary>Where they begin, seen from the middle.</summary>
    public float FirstNumber = 1.1f;

    private const int HoursRound = 12;

    public void OnPointerClick(PointerInfo pointer) => Press(pointer.World);

    /// <returns>False where there is none.</returns>
    public bool Press(Vector2 place)
    {
        var way = place - Object.Position.XY;
        if (way.Length() < FirstNumber)
            return false;
        Clock.TurnTo((int)MathF.Round(MathF.Atan2(way.X, way.Y) / MathF.Tau * HoursRound));
        return true;
    }
}
