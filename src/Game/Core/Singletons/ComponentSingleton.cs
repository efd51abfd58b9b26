namespace Duskwharf;

/// <summary>A component that outlasts scene changes and makes itself when it is asked for. A later copy destroys itself.</summary>
public abstract class ComponentSingleton<T> : GameComponent
    where T : ComponentSingleton<T>, new()
{
    private static readonly Latest<T> _Instance = new();

    public static T Instance => _Instance.Value ?? new SceneObject("@" + typeof(T).Name).Add<T>();

    protected virtual void Init() { }

    protected override void OnCreate()
    {
        if (_Instance.Value is not null)
        {
            Object.Destroy();
            return;
        }
        _Instance.Value = (T)this;
        Object.KeepAcrossScenes();
        Init();
    }
}
