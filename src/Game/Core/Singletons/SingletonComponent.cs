/*
 * Reading instance returns the one component of its class, first finding or making it if there is
 * none, and runs Initialize once.
 */
namespace Duskwharf.GameBase.Utilities;

/// <summary>Like <see cref="ComponentSingleton{T}"/>, but it takes one that a scene has placed, and later copies go at once.</summary>
public abstract class SingletonComponent<T> : Component
    where T : SingletonComponent<T>, new()
{
    private static readonly Latest<T> _instance = new();

    private bool initialized;

    public static T instance
    {
        get
        {
            CreateInstance();
            return _instance.Value!;
        }
    }

    public static void CreateInstance()
    {
        if (_instance.Value is not null)
            return;
        var taken = _instance.Value = Scene.FindComponent<T>() ?? new SceneObject(typeof(T).Name).Add<T>();
        // The field is already set here, so an Initialize that reads instance gets this object and
        // does not make a second.
        if (!taken.initialized)
            taken.Initialize();
        taken.initialized = true;
    }

    protected virtual void Initialize() { }

    protected override void OnCreate()
    {
        Object.KeepAcrossScenes();
        // CreateInstance sets the field only after Add returns, so a component created inside Add
        // finds it empty and stays.
        if (_instance.Value is not null)
            Object.DestroyNow();
    }
}
