namespace Duskwharf.StoryPlay;

/// <summary>How things go if nobody disturbs them: where the game stands before each errand.</summary>
internal sealed class Course
{
    private readonly OrderedDictionary<string, Standing> standings = [];

    public void Note(string place) => standings.Add(place, Standing.Now);

    public bool Has(string place) => standings.ContainsKey(place);

    public Standing At(string place) => standings[place];

    public Standing After(string place) => standings.GetAt(Math.Min(standings.IndexOf(place) + 1, standings.Count - 1)).Value;
}
