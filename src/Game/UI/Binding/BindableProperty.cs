namespace Duskwharf;

public abstract class BindablePropertyBase
{
    private readonly List<IBinder> _BinderList = [];

    public IReadOnlyList<IBinder> Binders => _BinderList;

    /// <summary>The binder at once gets the present value.</summary>
    public void AddBinder(IBinder binder)
    {
        _BinderList.Add(binder);
        Tell(binder);
    }

    protected abstract void Tell(IBinder binder);

    protected void TellAll() => _BinderList.ForEach(Tell);
}

/// <summary>A value that the controls bound to it follow.</summary>
public sealed class BindableProperty<T> : BindablePropertyBase
{
    private T? _Value;

    public BindableProperty()
    {
    }

    public BindableProperty(T value) => _Value = value;

    /// <summary>Nobody hears of a value that was there already.</summary>
    public T? Value
    {
        get => _Value;
        set
        {
            if (_Value is not null && _Value.Equals(value))
                return;
            _Value = value;
            TellAll();
        }
    }

    public static implicit operator T?(BindableProperty<T> property) => property.Value;

    protected override void Tell(IBinder binder) => binder.OnValueChange(_Value);
}
