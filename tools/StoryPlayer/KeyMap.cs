namespace Duskwharf.StoryPlay;

/// <summary>Where keys lead her from each stop, and what they can do there. All processes of a stroll write it into the same file of the current folder.</summary>
internal sealed class KeyMap
{
    private const string Notes = "keys";
    private const char Tab = '\t';

    private enum Entry
    {
        LeadsTo,
        Offers,
        Failed,
    }

    public void Lead(string from, string to) => Write(Entry.LeadsTo, from, to);

    public void Offer(string stop, IEnumerable<string> targets)
    {
        foreach (var target in targets)
            Write(Entry.Offers, stop, target);
    }

    /// <param name="target">What was clicked on.</param>
    /// <param name="how">Tells all about it.</param>
    public void Fail(string stop, string target, string how) => Write(Entry.Failed, stop, target, how);

    /// <summary>Of all failed clicks those whose targets keys reach from the same stop.</summary>
    public List<string> FindFailures()
    {
        var entries = File.Exists(Notes) ? File.ReadLines(Notes).Select(static line => line.Split(Tab)).ToLookup(static cells => Enum.Parse<Entry>(cells[0])) : null;
        if (entries is null)
            return [];
        var (ways, offers) = (entries[Entry.LeadsTo].ToLookup(static way => way[1], static way => way[2]), entries[Entry.Offers].ToLookup(static offer => offer[1], static offer => offer[2]));
        return [.. entries[Entry.Failed].Where(failure => From(failure[1]).Any(stop => offers[stop].Contains(failure[2]))).Select(static failure => failure[3])];

        HashSet<string> From(string stop)
        {
            var (known, open) = (new HashSet<string> { stop }, new Queue<string>([stop]));
            while (open.TryDequeue(out var next))
            {
                foreach (var one in ways[next].Where(known.Add))
                    open.Enqueue(one);
            }
            return known;
        }
    }

    private void Write(Entry entry, params string[] cells) => File.AppendAllText(Notes, $"{entry}{Tab}{string.Join(Tab, cells).ReplaceLineEndings(" ")}\n");
}
