namespace Engine2D;

/// <summary>Holds the one routine that may do a job: putting a new one in stops the one before.</summary>
public sealed class Slot
{
    [NotData]
    public Routine? Routine
    {
        get;
        set
        {
            // It has ended within its first step, and may have put the next one in here before it could come in itself.
            if (value is { Done: true } && field?.Number > value.Number)
                return;
            if (field != value)
                field?.Stop();
            field = value;
        }
    }

    public bool Running => Routine is { Running: true };

    public void Stop() => Routine = null;
}
