namespace Engine2D;

/// <summary>Reads a "file://" address on a worker. The rest of the address is a plain path: nothing in it is unescaped.</summary>
public sealed class FileRequest : IWaitable
{
    private const string Scheme = "file://";

    private Task<byte[]>? reading;

    public FileRequest(string address) => reading = Worker.Run(() => address.StartsWith(Scheme, StringComparison.Ordinal)
        ? File.ReadAllBytes(address[Scheme.Length..])
        : throw new IOException($"\"{address}\" is no {Scheme} address."));

    public bool Done => reading?.IsCompleted ?? true;

    /// <summary>Why the file could not be read; none while all is well.</summary>
    public string? Error => reading?.Exception?.InnerException?.Message;

    public byte[]? Bytes => reading is { IsCompletedSuccessfully: true } ? reading.Result : null;

    public void Release() => reading = null;
}
