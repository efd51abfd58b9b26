namespace Duskwharf.LevelEdit;

/// <summary>Gives what a window throws into a room the colour that the sky has left it.</summary>
public sealed class Daylight : HourObserver
{
    public required Color Dusk, Overcast, Night, Morning;

    public override void Show(TimeOfDay now) => Object.Need<SpriteRenderer>().Color = now.Sky switch
    {
        Sky.Overcast => Overcast,
        Sky.Night => Night,
        Sky.Morning => Morning,
        _ => Dusk,
    };
}
