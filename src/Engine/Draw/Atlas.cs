/*
 * Turns an atlas's markup into sprites that are looked up by name. LoadSprite splits a sprite's
 * path, loads the atlas through Resources and searches it. Read builds the atlas from one Entry
 * per child element, and sprites cut from the same picture share one Texture.
 */
namespace Engine2D;

/// <summary>The sprites of one folder of art. The content builder writes its file.</summary>
public sealed class Atlas : Resource
{
    private readonly Dictionary<string, Sprite> sprites = [];

    private Atlas(string path)
        : base(path)
    {
    }

    /// <summary>By exact name; none, and no message, when it is not here.</summary>
    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    /// <summary>The first atlas that has the name wins.</summary>
    public static Sprite? Find(IEnumerable<Atlas?> atlases, string name) =>
        atlases.Select(atlas => atlas?.Find(name)).FirstOrDefault(sprite => sprite is not null);

    /// <summary>
    /// "ui/icons/star" loads the atlas "ui/icons" and looks for "star" in it. A path without a
    /// slash, or with its only one in front, gives null.
    /// </summary>
    internal static Sprite? LoadSprite(string path) =>
        path.LastIndexOf('/') is > 0 and var slash ? Resources.Load<Atlas>(path[..slash])?.Find(path[(slash + 1)..]) : null;

    internal static Atlas Read(string path, Markup file)
    {
        var atlas = new Atlas(path);
        // Keeps the closing slash, so that picture names can be appended. A file name without a
        // slash gives an empty folder.
        var folder = file.Expect("atlas").File[..(file.File.LastIndexOf('/') + 1)];
        var textures = new Dictionary<string, Texture>();
        foreach (var element in file.Children)
        {
            var entry = RecordReader.Read<Entry>(element);
            var image = folder + (entry.Image ?? file["image"]);
            if (!ContentFiles.Current.Has(image))
                element.Report("image", $"there is no picture \"{image}\"");
            // Runs from the second sprite of a picture on; a texture met once keeps its initial
            // setting.
            if (textures.TryGetValue(image, out var texture))
                texture.HoldsOneSprite = false;
            else
                textures[image] = texture = Texture.FromFile(image);
            // A repeated name replaces the earlier sprite.
            atlas.sprites[entry.Name] = new Sprite($"{path}/{entry.Name}", texture, entry.Rect, entry.Pivot, entry.Size ?? entry.Rect.Size)
            {
                Atlas = atlas,
                Border = entry.Border,
                Silhouette = entry.Silhouette,
                Filled = entry.Filled,
                SolidRows = entry.Solid,
            };
        }
        return atlas;
    }

    /// <summary>
    /// Image and Size are nullable so that Read can tell when they are missing, and fall back on
    /// the file's image and the rectangle's size.
    /// </summary>
    private sealed class Entry
    {
        public string Name { get; set; } = "";
        public string? Image { get; set; }
        public Bounds Rect { get; set; }
        public Vector2 Pivot { get; set; } = new(0.5f);
        public Vector2? Size { get; set; }
        public Bounds Filled { get; set; } = Sprite.Whole;
        public Vector2 Solid { get; set; }
        public Edges Border { get; set; }
        public Silhouette Silhouette { get; set; } = Silhouette.Frame;
    }
}
