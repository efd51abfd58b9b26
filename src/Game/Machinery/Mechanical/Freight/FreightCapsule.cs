namespace Duskwharf;

/// <summary>One way out of a junction of the freight pipes.</summary>
public sealed class FreightWay
{
    public required FreightDirectionArrow From;
    public Direction Out;

    /// <summary>The corners on the way; the last lies in a basket if no junction follows.</summary>
    public List<Vector2> Corners = [];

    public FreightDirectionArrow? To;
}

/// <summary>A letter that runs where the arrows point, so that whoever sent it wrongly sees where it went wrong.</summary>
public sealed class FreightCapsule : Component
{
    private const float UnitsPerSecond = 4.5f, SecondsInView = 0.9f;

    /// <summary>The arrows may lead in a circle.</summary>
    private const int MostJunctions = 7;

    /// <summary>Moved and shown while it runs, from where it stands in its template.</summary>
    public required SceneObject Picture;

    public required FreightDirectionArrow FirstJunction;
    public List<FreightWay> Ways = [];

    /// <summary>When it has come to where nobody waits for it.</summary>
    public AudioSource? AudioLost;

    private readonly Slot run = new();
    private Vector2 letterBox;

    /// <summary>From the letter box, as the arrows stand now.</summary>
    public void Send() => run.Routine = Routines.Run(RunAlong(Route()), this);

    public void PutAway()
    {
        run.Stop();
        Picture.Active = false;
    }

    protected override void OnCreate() => letterBox = Picture.LocalPosition.XY;

    protected override void OnDeactivate() => PutAway();

    private List<Vector2> Route()
    {
        var route = new List<Vector2>();
        var junction = FirstJunction;
        for (var passed = 0; junction is not null && passed < MostJunctions; passed++)
        {
            route.Add(junction.Object.LocalPosition.XY);
            var way = Ways.Find(way => way.From == junction && way.Out == junction.CurDirection);
            route.AddRange(way?.Corners ?? []);
            junction = way?.To;
        }
        return route;
    }

    private IEnumerator RunAlong(List<Vector2> route)
    {
        var place = letterBox;
        Picture.Active = true;
        foreach (var corner in route)
        {
            Picture.LocalAngle = Math.Abs(corner.Y - place.Y) > Math.Abs(corner.X - place.X) ? 90 : 0;
            while (place != corner)
            {
                place = Mathx.MoveTowards(place, corner, UnitsPerSecond * Clock.Step);
                Picture.LocalPosition = new(place, 0);
                yield return null;
            }
        }
        AudioLost?.Play();
        yield return Wait.Seconds(SecondsInView);
        Picture.Active = false;
    }
}
