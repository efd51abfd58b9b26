namespace Duskwharf;

public enum UIType
{
    UI_UNKONOW,
    UI_MISSION,
    UI_NPCHISTORY,
    UI_IMAGETEXTHISTORY,
    UI_DIALOG,
    UI_TABLE,
    UI_OPTIONGROUP,
    UI_OPTIONGROUP_TALK,
    UI_LITTLEGAME,
    UI_MOVIE,
    UI_IMAGEFONTNEWVIEW,
    UI_USEROPERVIEW,
    UI_LOCKELEVATOR,
}

/// <summary>A view as <see cref="UIManager"/> sees it. It chooses its own input plan when it shows.</summary>
public interface IUIBaseEx
{
    UIType type { get; set; }

    /// <summary>True on the top view only.</summary>
    bool IsActive { get; set; }

    /// <summary>It wants the background mask behind it.</summary>
    bool IsUIMask { get; }

    float OpenAnimaDelay { get; }

    /// <summary>Seconds for which the next view waits.</summary>
    float CloseAnimaDelay { get; }

    /// <param name="isPlayTween">False, and no parameters, when it comes back to the top.</param>
    void Show(bool isPlayTween, object[] param);

    void Hide(bool isPlayTween);

    void UpdateUI(object? data, object[] param);
}

/// <summary>A view that belongs to the scene, and announces itself with "OnRegisterResidentUI".</summary>
public interface IResidentUIBase : IUIBaseEx
{
    bool IsForceClosed { get; set; }

    void ShowHideDirectly(bool show);
}

/// <summary>A view that is shown by activating its object. Inactive, it goes back to the pool.</summary>
public abstract class ManagedView : GameComponent, IUIBaseEx
{
    public float SetOpenAnimaDelay, SetCloseAnimaDelay;
    public bool MyIsUIMask;

    [NotData]
    public UIType type { get; set; }

    [NotData]
    public virtual bool IsActive { get; set; }

    public bool IsUIMask => MyIsUIMask;

    public float OpenAnimaDelay => SetOpenAnimaDelay;

    public float CloseAnimaDelay => SetCloseAnimaDelay;

    public virtual void Show(bool isPlayTween, object[] param) => Object.Active = true;

    public virtual void Hide(bool isPlayTween) => Object.Active = false;

    public virtual void UpdateUI(object? data, object[] param) { }
}
