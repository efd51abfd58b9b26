namespace Duskwharf.StoryPlay;

/// <summary>How things go if nobody disturbs them: where the game stands before each errand.</summary>
internal sealed class Course
{
    private readonly List<string> places = [];
    private readonly List<Standing> standings = [];

    public void Note(string place)
    {
        places.Add(place);
        standings.Add(Standing.Now);
    }

    public bool Has(string place) => places.Contains(place);

    public string After(string place) => places[Math.Min(places.IndexOf(place) + 1, places.Count - 1)];

    /// <summary>What the current game lacks or has too much, if it has come to that place. Empty if it is all right.</summary>
    public string DifferenceAt(string place) => DifferenceTo(standings[places.IndexOf(place)]);

    /// <inheritdoc cref="DifferenceAt"/>
    public string DifferenceTo(Standing due)
    {
        var now = Standing.Now;
        return string.Join("; ", now.DifferenceTo(due).Order().Select(what => $"{what} is {now[what]} and not {due[what]}"));
    }
}
