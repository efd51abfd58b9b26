namespace Engine2D;

/// <summary>A resource on its way. It is never done in the frame in which it was asked for.</summary>
public sealed class LoadHandle<T> : IWaitable
    where T : class
{
    private readonly int askedInFrame = Clock.FrameCount;
    private readonly Task parsing;
    private readonly Lazy<T?> result;

    internal LoadHandle(Task parsing, Func<T?> finish)
    {
        this.parsing = parsing;
        result = new(finish, LazyThreadSafetyMode.None);
    }

    public bool Done => parsing.IsCompleted && Clock.FrameCount > askedInFrame;
    public float Progress => Done ? 1 : 0;

    /// <summary>None until done, and none for a missing file.</summary>
    public T? Result => Done ? result.Value : null;
}
