namespace Duskwharf.LevelEdit;

/// <summary>Turns the hands of a clock that is right.</summary>
public sealed class ClockHands : HourObserver
{
    private const float DegreesAnHour = 30, DegreesAMinute = 6;

    public required SceneObject HourHand, MinuteHand;

    public override void Show(TimeOfDay now)
    {
        HourHand.LocalAngle = -DegreesAnHour * (now.Hour + now.Minute / 60f);
        MinuteHand.LocalAngle = -DegreesAMinute * now.Minute;
    }
}
