/*
 * Checks art in two passes: first where each file lies and how its name ends, then, in the SVG
 * files, the skies, the frame, linked pictures and text elements.
 */
namespace Duskwharf.Building;

/// <summary>Art is SVG in a folder, with a frame and without lettering, which a machine without fonts would silently leave out.</summary>
internal static class CheckArt
{
    public static void Run(SourceFolder source)
    {
        // "art/crate.svg" has one slash and is reported, since AtlasBuilder passes over files
        // directly in art/.
        foreach (var stray in source.Files("art/").Where(file => !file.EndsWith(".svg", StringComparison.Ordinal) || file.Count('/') < 2))
            ContentProblems.Report(new(stray, "art is an .svg file in a folder below art/"));
        var pictures = source.Markups("art/", ".svg").ToList();
        CheckSkies.Run(pictures);
        foreach (var svg in pictures)
        {
            ContentProblems.Catch<object>(svg.File, () => Artwork.FrameOf(svg));
            var art = new ArtFile(svg.File, source.PathOf(svg.File));
            // An image without href gives the path of the folder, which is no file, so it is
            // reported too.
            foreach (var image in svg.AndAllBelow().Where(element => element.Name == "image" && !File.Exists(art.PathTo(element["href"] ?? ""))))
                image.Report("href", "shows a picture that is not there");
            foreach (var text in svg.AndAllBelow().Where(element => element.Name == "text"))
                text.Report("", "pictures hold no text: use a text object over the picture, or a path");
        }
    }
}
