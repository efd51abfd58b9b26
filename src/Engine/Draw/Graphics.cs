using SkiaSharp;

namespace Engine2D;

/// <summary>
/// The owner of everything that lies on the graphics card. Such things crash the process when the garbage collector
/// frees them on its own thread, so they are held here until they are released, or their user is found to be gone.
/// </summary>
internal sealed class Graphics : IDisposable
{
    private static readonly PerWorld<Graphics> current = new(() => new());

    private readonly GRContext? gpu = World.Current.Host.Gpu;
    private readonly Dictionary<SKObject, WeakReference> held = new(ReferenceEqualityComparer.Instance);

    public static Graphics Current => current.Value;

    /// <summary>The processor fills the pixels, so each one saved counts for more than the last bit of smoothness.</summary>
    public bool IsSoftware => gpu is null;

    public SKSurface NewSurface(int width, int height, object user)
    {
        var info = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        return Hold((gpu is null ? null : SKSurface.Create(gpu, budgeted: false, info)) ?? SKSurface.Create(info), user);
    }

    /// <summary>A plain image would be dropped from the library's cache now and then, and uploaded anew in mid-play.</summary>
    public SKImage Upload(SKImage image, object user) =>
        gpu is not null && image.ToTextureImage(gpu, mipmapped: false, budgeted: false) is { } uploaded ? Hold(uploaded, user) : image;

    public T Hold<T>(T thing, object user)
        where T : SKObject
    {
        held[thing] = new WeakReference(user);
        return thing;
    }

    public void Release(SKObject? thing)
    {
        if (thing is not null && held.Remove(thing))
            thing.Dispose();
    }

    public void FreeOrphans()
    {
        foreach (var (thing, _) in held.Where(entry => !entry.Value.IsAlive).ToList())
            Release(thing);
    }

    public void Dispose()
    {
        foreach (var thing in held.Keys.ToList())
            Release(thing);
    }
}
