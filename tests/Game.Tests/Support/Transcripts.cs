/*
 * Reads a stored transcript as lines from the folder beside the built tests.
 */
namespace Duskwharf.Tests.Support;

internal static class Transcripts
{
    public static string[] Read(string name) => File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Story", "Transcripts", name + ".txt"));
}
