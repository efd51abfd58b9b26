using System.Security.Cryptography;

namespace Duskwharf;

/// <summary>The file is there, and may be whole, but cannot be read now.</summary>
public sealed class SaveRefusedException(string file, SaveTrouble trouble, Exception reason) : IOException($"{file} cannot be read now: {reason.Message}", reason)
{
    public string File { get; } = file;
    public SaveTrouble Trouble { get; } = trouble;
}

/// <summary>
/// The save file and its backup, the file before it. A crash at any moment leaves one complete state, and what has not
/// been read is set aside before anything is written in its place. Used by one worker at a time.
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

    // What stands there without having been read.
    private string[] unread = [];
    private SaveRefusedException? refused;

    public bool Exists => Path.Exists(path) || Path.Exists(backup);

    /// <summary>Gives none when neither file can be decoded. Each that cannot is logged.</summary>
    /// <exception cref="SaveRefusedException">Nothing is known to be lost.</exception>
    public ArchiveEventArgs? Read()
    {
        (unread, refused) = ([path, backup], null);
        if (TryRead(path) is { } latest)
        {
            unread = [];
            return new(latest, FromBackup: false);
        }

        // What she can put right herself must not cost her the latest state. A failing disk gets no better.
        if (refused is null or { Trouble: SaveTrouble.DiskFails } && TryRead(backup) is { } older)
        {
            unread = [path];
            return new(older, FromBackup: true);
        }
        return refused is null ? null : throw refused;
    }

    public void Write(Archive root)
    {
        SafeFile.Write(path, Seal(ProtobufUtility.Encode(root)), backup, unread);
        unread = [];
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

    private static SaveTrouble TroubleWith(string file, Exception refusal) =>
        refusal is UnauthorizedAccessException ? SaveTrouble.MayNotBeRead
        : SafeFile.IsHeld(refusal) ? SaveTrouble.IsHeld
        : new FileInfo(file).LinkTarget is not null ? SaveTrouble.LeadsNowhere
        : SaveTrouble.DiskFails;

    private Archive? TryRead(string file)
    {
        if (!Path.Exists(file))
            return null;
        byte[]? bytes;
        try
        {
            bytes = Directory.Exists(file) ? null : ReadPatiently(file);
        }
        catch (Exception refusal) when (SafeFile.IsFileError(refusal))
        {
            refused ??= new(file, TroubleWith(file, refusal), refusal);
            return null;
        }
        try
        {
            return Open(bytes ?? throw new InvalidDataException("it is a folder"));
        }
        catch (Exception broken)
        {
            // The decoder has no one type for damaged input.
            Log.Error($"{file} cannot be read: {broken.Message}");
            return null;
        }
    }
}
