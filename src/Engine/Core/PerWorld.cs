using System.Runtime.CompilerServices;

namespace Engine2D;

/// <summary>
/// Static state that exists once in each world, made at its first use:
/// <c>private static readonly PerWorld&lt;Inventory&gt; instance = new(() => new());</c>
/// </summary>
/// <param name="make">
/// Gives the first value; without it that is <c>default</c>. What it gives is disposed with the world, if it can be.
/// </param>
public sealed class PerWorld<T>(Func<T>? make = null)
{
    private readonly int index = WorldSlots.Reserve();

    public ref T Value => ref Unsafe.As<StrongBox<T>>(World.Current.Slot(index) ?? Fill()).Value!;

    private object Fill()
    {
        var value = make is null ? default! : make();
        var cell = new StrongBox<T>(value);
        World.Current.FillSlot(index, cell, value as IDisposable);
        return cell;
    }
}

file static class WorldSlots
{
    private static int count;

    public static int Reserve() => Interlocked.Increment(ref count);
}
