using System.Security.Cryptography;
using System.Text;

namespace Duskwharf.StoryPlay;

/// <summary>Many ways lead to the same, and to go on from there once is enough. All processes know of it by an empty file for each.</summary>
internal sealed class Tried(string name = "tried")
{
    private readonly string folder = Directory.CreateDirectory(name).FullName;

    public int Count => Directory.GetFiles(folder).Length;

    public bool Has(string what) => File.Exists(FileFor(Encoding.UTF8.GetBytes(what)));

    /// <summary>Gives whether it is the first of its kind.</summary>
    public bool Add(byte[] what)
    {
        try
        {
            new FileStream(FileFor(what), FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    /// <inheritdoc cref="Add(byte[])"/>
    public bool Add(string what) => Add(Encoding.UTF8.GetBytes(what));

    private string FileFor(byte[] what) => Path.Combine(folder, Convert.ToHexString(SHA256.HashData(what)));
}
