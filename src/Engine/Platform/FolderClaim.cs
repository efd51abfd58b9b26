namespace Engine2D;

/// <summary>Keeps a second start of the game off the same data folder: each would write over what the other has saved.</summary>
public sealed class FolderClaim : IDisposable
{
    private readonly FileStream? file;

    private FolderClaim(FileStream? file) => this.file = file;

    /// <summary>Gives none while another process, or another claim, has the folder. It ends with the process, however that ends.</summary>
    public static FolderClaim? Take(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new(new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception locked) when (SafeFile.IsHeld(locked))
        {
            return null;
        }
        catch (Exception refused) when (SafeFile.IsFileError(refused))
        {
            // Where nothing can be written, nothing can be written over.
            return new(null);
        }
    }

    public void Dispose() => file?.Dispose();
}
