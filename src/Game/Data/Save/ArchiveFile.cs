using System.Security.Cryptography;

namespace Duskwharf;

/// <summary>
/// The save file and its backup, the file before it. A crash at any moment leaves one complete state, and a file that
/// could not be decoded is set aside before anything is written in its place. Used by one worker at a time.
/// </summary>
internal sealed class ArchiveFile(string path)
{
    // The file begins with a field of its own, which a reader that does not know it passes over: its tag, and the check
    // value of all that follows. A file without it comes from an earlier version.
    private static readonly byte[] checkTag = [0x85, 0x7D];
    internal const int CheckedFrom = 6;

    // The second chapter had another number in the first version of the game, and files from then still say so.
    private const int OldSecondChapter = 2, SecondChapter = 2104;

    private const int Tries = 10;
    private static readonly TimeSpan betweenTries = TimeSpan.FromMilliseconds(100);

    private readonly string backup = path + ".bak";
    private readonly List<string> undecodable = [];

    public bool Exists => File.Exists(path) || File.Exists(backup);

    /// <summary>Gives none when neither file can be decoded. Each that cannot is logged.</summary>
    /// <exception cref="IOException">The disk, or another program, keeps a file from being read. Nothing is known to be lost.</exception>
    /// <exception cref="UnauthorizedAccessException">Likewise.</exception>
    public ArchiveEventArgs? Read()
    {
        undecodable.Clear();
        if (TryRead(path) is { } latest)
            return new(latest, FromBackup: false);
        return TryRead(backup) is { } older ? new(older, FromBackup: true) : null;
    }

    public void Write(Archive root)
    {
        var bytes = Seal(ProtobufUtility.Encode(root));
        // If this fails, so does the write: better to lose the new state than to destroy the only copy of the old one.
        foreach (var file in undecodable.FindAll(File.Exists))
            Log.Warning($"{file} has been kept as {SafeFile.SetAside(file)}.");
        undecodable.Clear();
        SafeFile.Write(path, bytes, backup);
    }

    internal static byte[] Seal(byte[] root)
    {
        var file = new byte[CheckedFrom + root.Length];
        checkTag.CopyTo(file, 0);
        root.CopyTo(file, CheckedFrom);
        CheckOf(root).CopyTo(file.AsSpan(checkTag.Length));
        return file;
    }

    internal static Archive Open(byte[] file)
    {
        // No bytes are a valid root to the decoder, but ours always holds something: this is what a full disk leaves.
        if (file is [])
            throw new InvalidDataException("it is empty");
        if (file.AsSpan().StartsWith(checkTag) && file.Length >= CheckedFrom)
        {
            if (!file.AsSpan(checkTag.Length..CheckedFrom).SequenceEqual(CheckOf(file.AsSpan(CheckedFrom))))
                throw new InvalidDataException("it is damaged");
            file = file[CheckedFrom..];
        }
        var root = ProtobufUtility.Decode<Archive>(file);
        ArchiveData?[] states = [root.DefaultArchive, .. root.NodeArchiveList.Select(point => point.Data), .. root.FastArchiveDataList.Select(save => save.Data)];
        foreach (var state in states.OfType<ArchiveData>().Where(state => state.CurrentChapterID == OldSecondChapter))
            state.CurrentChapterID = SecondChapter;
        return root;
    }

    private static ReadOnlySpan<byte> CheckOf(ReadOnlySpan<byte> bytes) => SHA256.HashData(bytes).AsSpan(..(CheckedFrom - checkTag.Length));

    // Another program may hold the file for a moment: one that backs it up, or looks for viruses.
    private static byte[] ReadPatiently(string file)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                return File.ReadAllBytes(file);
            }
            catch (Exception refused) when (SafeFile.IsFileError(refused) && tries < Tries)
            {
                Thread.Sleep(betweenTries);
            }
        }
    }

    private Archive? TryRead(string file)
    {
        if (!File.Exists(file))
            return null;
        var bytes = ReadPatiently(file);
        try
        {
            return Open(bytes);
        }
        catch (Exception broken)
        {
            // The decoder has no one type for damaged input.
            Log.Error($"{file} cannot be read: {broken.Message}");
            undecodable.Add(file);
            return null;
        }
    }
}
