namespace Duskwharf.LevelEdit;

/// <summary>What falls into a room through its windows. At night there is little left of it.</summary>
public sealed class Daylight : HourObserver
{
    private const float AtNight = 0.3f;

    // No colours: a large picture that is tinted takes the processor ten times as long.
    public override void Show(TimeOfDay now) => Object.Need<SpriteRenderer>().Color = Color.White with { A = now.Sky == Sky.Night ? AtNight : 1 };
}
