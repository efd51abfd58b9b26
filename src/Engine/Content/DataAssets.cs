/*
 * Turns a parsed data file into an object by its root element: a layer table, an input map, or the
 * class that the asset element names.
 */
namespace Engine2D;

/// <summary>The files in data/: one typed record tree each.</summary>
internal static class DataAssets
{
    public static object Read(Markup file) => file.Name switch
    {
        "layers" => LayerTable.Read(file),
        "input" => InputMap.Read(file),
        _ => ReadAsset(file.Expect("asset")),
    };

    private static object ReadAsset(Markup file)
    {
        if (ContentTypes.Find(file["type"] ?? "", typeof(object), out var why) is not { } type)
            throw new ContentException(file.Problem("type", why));
        var asset = Activator.CreateInstance(type)!;
        // The type attribute is excepted, since it chose the class.
        RecordReader.Fill(asset, file, "type");
        return asset;
    }
}
