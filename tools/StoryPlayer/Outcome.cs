namespace Duskwharf.StoryPlay;

/// <summary>What has come of what a hand has done.</summary>
/// <param name="Changes">Each thing that looks as no pointer alone makes it look.</param>
/// <param name="Keys">Who has them now.</param>
internal sealed record Outcome(SortedDictionary<string, Change> Changes, string Words, string Marked, List<string> Sounds, string Keys, bool IsOpen)
{
    private const int MostNamed = 2;

    /// <summary>Without those that only accompany the pointer.</summary>
    public int CountSounds() => Sounds.Count(static sound => sound != "ui_focus");

    /// <summary>Whatever has been said and heard meanwhile.</summary>
    public bool IsSame(Outcome other) => IsOpen == other.IsOpen && (!IsOpen || (Keys == other.Keys && Changes.Keys.SequenceEqual(other.Changes.Keys) && Changes.Values.Zip(other.Changes.Values).All(static both => both.First.Now.IsLike(both.Second.Now))));

    /// <summary>All that has come of the other has come of this one, too.</summary>
    public bool Includes(Outcome other) => IsOpen == other.IsOpen && Keys == other.Keys && other.Changes.All(one => Changes.TryGetValue(one.Key, out var own) && own.Now.IsLike(one.Value.Now));

    /// <summary>What was there is there no more, or elsewhere.</summary>
    public bool Takes(Vector2 place) => Changes.Values.Any(one => one.WasAt(place) && !one.IsAt(place));

    /// <summary>What was there still is, and looks otherwise.</summary>
    public bool Marks(Vector2 place)
    {
        const float Near = 40;
        return Changes.Values.Any(one => one.WasAt(place) && !one.IsGone && !one.IsTurned && Vector2.Distance(one.Before.Place, one.Now.Place) < Near);
    }

    public bool Turns(Vector2 place) => Changes.Values.Any(one => one.WasAt(place) && one.IsTurned);

    public override string ToString() => !IsOpen ? "the board closes"
        : Changes.Count > 0 ? string.Join("; ", Changes.OrderBy(static one => one.Key.Length).Take(MostNamed).Select(static one => $"{string.Join('/', one.Key.Split('/').TakeLast(2))} {one.Value.Now}")) + (Changes.Count > MostNamed ? $"; {Changes.Count - MostNamed} more" : "")
        : Words != "" ? $"\"{Words.ReplaceLineEndings(" ")}\""
        : Sounds is [] ? "nothing" : $"a sound ({string.Join(' ', Sounds)})";
}

/// <summary>What a spot has to say to one gesture.</summary>
internal sealed record Reply(Spot Spot, Outcome Outcome);
