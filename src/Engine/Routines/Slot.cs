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
            if (field != value)
                field?.Stop();
            field = value;
        }
    }

    public bool Running => Routine is { Running: true };

    public void Stop() => Routine = null;
}
