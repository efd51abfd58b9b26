namespace Duskwharf;

public abstract class BaseModel;

/// <summary>One model for each type.</summary>
public sealed class ModelManager : PlainSingleton<ModelManager>
{
    private readonly Dictionary<Type, BaseModel> ModelMap = [];

    /// <summary>There is nothing to prepare: models come by <see cref="Register{T}"/>.</summary>
    public void Init() { }

    /// <exception cref="ArgumentException">The type has a model already.</exception>
    public void Register<T>()
        where T : BaseModel, new() => ModelMap.Add(typeof(T), new T());

    public T? Get<T>()
        where T : BaseModel => (T?)ModelMap.GetValueOrDefault(typeof(T));
}
