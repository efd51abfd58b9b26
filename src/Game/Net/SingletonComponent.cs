namespace Duskwharf.Brask.Utilities;

/// <summary>The network layer's name for the same base.</summary>
public abstract class SingletonComponent<T> : GameBase.Utilities.SingletonComponent<T>
    where T : SingletonComponent<T>, new();
