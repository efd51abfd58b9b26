/*
 * Gives a test a folder for its save file and deletes it with all its contents on disposal, even
 * one handed in by path.
 */
namespace Duskwharf.Tests.Support;

internal sealed class TempFolder(string? path = null) : IDisposable
{
    public string Path { get; } = path ?? Directory.CreateTempSubdirectory("duskwharf-").FullName;

    public string SaveFile => System.IO.Path.Combine(Path, "Duskwharf.sav");

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
