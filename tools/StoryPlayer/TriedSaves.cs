using System.Security.Cryptography;

namespace Duskwharf.StoryPlay;

/// <summary>Many moments lead to the same save, and going on from it once is enough. All processes know of it by an empty file for each.</summary>
internal sealed class TriedSaves
{
    private readonly string folder = Directory.CreateDirectory("tried").FullName;

    /// <summary>Gives whether it is the first of its kind.</summary>
    public bool Add(byte[] save)
    {
        try
        {
            new FileStream(Path.Combine(folder, Convert.ToHexString(SHA256.HashData(save))), FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
