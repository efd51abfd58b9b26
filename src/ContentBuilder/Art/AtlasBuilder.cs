/*
 * Packs each folder below art/ into pages of pixels and an XML list of sprites that says where
 * each lies. BuildAll runs Build for the folders in parallel; Build renders the files, has
 * Page.Pack lay them out, and writes pages and list. A folder whose stamp matches its fingerprint
 * is kept as it is. A file that cannot be drawn is left out and reported, and its folder gets no
 * new stamp.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;

namespace Duskwharf.Building;

/// <summary>Draws the SVG files of each folder of art into one atlas.</summary>
internal static class AtlasBuilder
{
    /// <summary>Raise this when the same sources are to give other atlases.</summary>
    private const int Edition = 8;

    /// <summary>
    /// The numbers are fractions of the picture, so at 1000 pixels rounding moves a corner by at
    /// most 0.05 pixels.
    /// </summary>
    private const int SilhouetteDigits = 4;

    public static List<ContentProblem> BuildAll(SourceFolder source, OutputFolder output) =>
    [
        .. source.Files("art/", ".svg").GroupBy(file => file[..file.LastIndexOf('/')]).Where(folder => folder.Key != "art").AsParallel().AsOrdered()
            .SelectMany(folder => Build(folder.Key, [.. folder.Select(file => new ArtFile(file, source.PathOf(file)))], output)),
    ];

    private static IEnumerable<ContentProblem> Build(string folder, ArtFile[] sources, OutputFolder output)
    {
        var fingerprint = Fingerprint(sources);
        if (output.TryKeep(folder + ".stamp", fingerprint))
            return [];

        var problems = new ConcurrentBag<ContentProblem>();
        // Keeps the order of the sources, as Page.Pack leaves artworks of equal height in the
        // order they come.
        var artworks = sources.AsParallel().AsOrdered().Select(file => TryRender(file, problems)).OfType<Artwork>().ToList();
        var pages = Page.Pack(artworks).Select((page, number) => (Page: page, File: $"{folder}.{number}{PackedPixels.Extension}")).ToList();
        Parallel.ForEach(pages, page => output.Write(page.File, page.Page.ToPixels()));
        // Lazy: the entries read the artworks' pixels only when the XElement below is built, so
        // the artworks must not be disposed before that.
        var entries = pages.SelectMany(page => page.Page.Placed, (page, one) => Entry(one.Artwork, one.Place, Path.GetFileName(page.File)));
        output.Write(folder + ".xml", Encoding.UTF8.GetBytes(new XElement("atlas", entries).ToString()));
        artworks.ForEach(artwork => artwork.Dispose());

        if (problems.IsEmpty)
            output.Stamp(folder + ".stamp", fingerprint, [folder + ".xml", .. pages.Select(page => page.File)]);
        // The bag has no order of its own, so sorting by file makes the report the same each time.
        return problems.OrderBy(problem => problem.File, StringComparer.Ordinal);
    }

    /// <summary>
    /// Returns null instead of throwing, so one broken file does not end the parallel run over the
    /// others.
    /// </summary>
    public static Artwork? TryRender(ArtFile file, ConcurrentBag<ContentProblem> problems)
    {
        try
        {
            return Artwork.Render(file);
        }
        catch (ContentException broken)
        {
            problems.Add(broken.Problem);
            return null;
        }
    }

    private static XElement Entry(Artwork artwork, SkiaSharp.SKRectI place, string image)
    {
        var (frame, filled, solid) = (artwork.Frame, artwork.Filled, artwork.SolidRows());
        // The pivot is the point 0,0 in fractions from the lower left corner, while the frame has
        // y down. A viewBox of "-50 -80 100 100" gives 50 / 100 = 0.5 and 20 / 100 = 0.2.
        return new XElement(
            "sprite",
            new XAttribute("name", artwork.Name),
            new XAttribute("image", image),
            Numbers("rect", place.Left, place.Top, place.Width, place.Height),
            Numbers("size", frame.Width, frame.Height),
            Numbers("pivot", -frame.Min.X / frame.Width, frame.Max.Y / frame.Height),
            Numbers("filled", filled.Min.X, filled.Min.Y, filled.Width, filled.Height),
            Numbers("solid", solid.From, solid.To),
            Numbers("silhouette", Array.ConvertAll(artwork.Silhouette().Numbers, static number => MathF.Round(number, SilhouetteDigits))),
            artwork.Border is null ? null : new XAttribute("border", artwork.Border));
    }

    private static XAttribute Numbers(string name, params float[] numbers) => new(name, string.Join(' ', numbers.Select(System.Xml.XmlConvert.ToString)));

    /// <summary>
    /// Covers names, bytes and linked pictures, so a change in any of them, or in Edition, makes
    /// the old stamps fail.
    /// </summary>
    public static string Fingerprint(params ArtFile[] sources) =>
        $"{Edition} " + Convert.ToHexString(SHA256.HashData([.. sources.SelectMany(static file => file.Fingerprint)]));
}
