namespace Duskwharf;

/// <summary>A component that a scene places once.</summary>
public abstract class SceneSingleton<T> : GameComponent
    where T : SceneSingleton<T>
{
    private static readonly Latest<T> instance = new();

    /// <summary>The one created last; none before that, and none once it has been destroyed.</summary>
    public static T? Instance => instance.Value;

    protected override void OnCreate() => instance.Value = (T)this;
}
