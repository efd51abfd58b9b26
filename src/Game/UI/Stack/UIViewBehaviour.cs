namespace Duskwharf;

public interface IUIBase
{
    UIView Id { get; set; }

    UIType type { get; set; }

    bool IsActive { get; set; }

    bool IsPoolOnLoad { get; set; }

    Tweens? Tweens { get; set; }

    void Show(bool isPlayTween = true);

    void Hide(bool isPlayTween = true);

    void UpdateUI();

    void DestroyUI();
}

/// <summary>A view of <see cref="ViewManager"/>. A <see cref="UITween"/> beside it moves it in and out.</summary>
public abstract class UIViewBehaviour : Component, IUIBase
{
    public Signal OnShow { get; } = new();

    public Signal OnHide { get; } = new();

    [NotData]
    public UIView Id { get; set; }

    /// <summary>For views that are known to <see cref="UIManager"/> too.</summary>
    [NotData]
    public UIType type { get; set; }

    [NotData]
    public bool IsActive { get; set; }

    [NotData]
    public bool IsPoolOnLoad { get; set; }

    [NotData]
    public Tweens? Tweens { get => field ?? Object.Get<UITween>()?.TweenData; set; }

    public virtual void Show(bool isPlayTween = true)
    {
        OnShow.Raise();
        Tween.CancelAll(Object);
        Object.Active = IsActive = true;
        if (isPlayTween)
            Tweens?.PerformOnShowTweens(Object);
    }

    public virtual void Hide(bool isPlayTween = true)
    {
        OnHide.Raise();
        IsActive = false;
        if (isPlayTween && Tweens is { IsPosition: true } or { IsScale: true } or { IsRotation: true })
            Tweens.PerformOnHideTweens(Object, () => Object.Active = false);
        else
            Object.Active = false;
    }

    public virtual void UpdateUI() { }

    public virtual void DestroyUI() => Object.Destroy();
}

public abstract class BaseView : UIViewBehaviour
{
    /// <summary>Looks up the view's parts.</summary>
    protected virtual void Bind() { }

    protected override void OnCreate() => Bind();
}

/// <summary>The view of one entry in a list.</summary>
public abstract class BaseItemView : BaseView
{
    /// <summary>The entry's key in its collection.</summary>
    [NotData]
    public object? ItemKey { get; set; }

    public virtual void Bind(BaseModel model) { }
}
