namespace Duskwharf.Building;

/// <summary>The album's pictures once more, each a file of its own, for players to share.</summary>
internal static class SharedPictures
{
    private const string Ending = "album.svg";

    public static void BuildAll(SourceFolder source, OutputFolder output)
    {
        source.Files("art/Album/", Ending).AsParallel().ForAll(file =>
        {
            var art = new ArtFile(file, source.PathOf(file));
            var (fingerprint, picture) = (AtlasBuilder.Fingerprint(art), $"Moments/{Path.GetFileName(file)[..^Ending.Length]}moments");

            // What is wrong with a broken one has been reported with its atlas.
            if (output.TryKeep(picture + ".stamp", fingerprint) || AtlasBuilder.TryRender(art, []) is not { } artwork)
                return;
            output.Write(picture + ".png", Page.Pack([artwork])[0].ToPng());
            output.Stamp(picture + ".stamp", fingerprint, [picture + ".png"]);
            artwork.Dispose();
        });
    }
}
