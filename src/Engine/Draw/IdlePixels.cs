namespace Engine2D;

/// <summary>Pixels that can be made again from the content.</summary>
internal interface IPixels
{
    /// <summary>In <see cref="Clock.RealNow"/>.</summary>
    double LastDrawn { get; }

    void LetGo();
}

/// <summary>
/// Pictures that nobody has looked at for a while give their pixels back: those of a closed window, of the level before,
/// and those that are only drawn through a copy. They come back by themselves.
/// </summary>
internal sealed class IdlePixels
{
    private const double Patience = 20;
    private const double JustNow = 0.3;
    private const double BetweenSearches = 2;

    // By then whatever the closed view had hidden has been drawn again.
    private const double AMoment = 1;

    private static readonly PerWorld<IdlePixels> current = new(() => new());

    private readonly List<WeakReference<IPixels>> filled = [];
    private double nextSearch, hurriedSearch = double.MaxValue;

    /// <summary>To be called each time that pixels have been made.</summary>
    public static void Watch(IPixels pixels) => current.Value.filled.Add(new(pixels));

    public static void Free()
    {
        var (idle, now) = (current.Value, Clock.RealNow);
        if (now >= idle.hurriedSearch)
            idle.Free(now, AMoment / 2);
        else if (now >= idle.nextSearch)
            idle.Free(now, Patience);
    }

    public static void FreeInAMoment() => current.Value.hurriedSearch = Clock.RealNow + AMoment;

    /// <summary>For a moment in which a decoding more or less is not noticed.</summary>
    public static void FreeAtOnce() => current.Value.Free(Clock.RealNow, JustNow);

    private void Free(double now, double patience)
    {
        (nextSearch, hurriedSearch) = (now + BetweenSearches, double.MaxValue);
        for (var i = filled.Count - 1; i >= 0; i--)
        {
            var isAlive = filled[i].TryGetTarget(out var pixels);
            if (isAlive && now - pixels!.LastDrawn < patience)
                continue;
            filled.RemoveAt(i);
            pixels?.LetGo();
        }
    }
}
