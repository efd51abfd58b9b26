namespace Engine2D;

/// <summary>The name of a state or parameter, given as a text or as its <see cref="Animator.Hash"/>.</summary>
public readonly record struct AnimName(int Hash, string? Text)
{
    public static implicit operator AnimName(string? name) => new(Animator.Hash(name ?? ""), name ?? "");

    public static implicit operator AnimName(int hash) => new(hash, null);

    public override string ToString() => Text ?? $"#{Hash}";
}
