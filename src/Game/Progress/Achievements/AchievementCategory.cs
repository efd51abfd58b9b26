/*
 * Tabs of the achievement window, which react to the pointer and show their page. A press and
 * release on a tab assigns the window's CurSelectCategory, and its setter calls Close on the old
 * tab and Open on the new one; the pointer handlers call neither. What is held is worked out
 * afresh from the save file's records at each query, while the item views exist only from Open to
 * Close.
 */
namespace Duskwharf;

/// <summary>A tab of the achievement window, and its page.</summary>
public abstract class AchievementCategory : Component, IPointerDown, IPointerUp, IPointerExit
{
    public required Image TargetGraphic;
    public Sprite? UnselectSprite, SelectSprite, PressedSprite;
    public required SceneObject RelatedView;

    private static GameAchievementSystem Window => GameAchievementSystem.Instance!;

    private bool _IsPressed
    {
        get;
        // The sprite depends on the window's current tab, so CurSelectCategory must already hold
        // its new value when Open or Close sets this to false.
        set => TargetGraphic.Sprite = (field = value) ? PressedSprite : Window.CurSelectCategory == this ? SelectSprite : UnselectSprite;
    }

    public virtual void Open() => (_IsPressed, RelatedView.Active) = (false, true);

    public virtual void Close() => (_IsPressed, RelatedView.Active) = (false, false);

    public void OnPointerDown(PointerInfo pointer) => _IsPressed = !Window.IsLoseControl;

    public void OnPointerUp(PointerInfo pointer)
    {
        // A press during the closing animation, or one that has left the tab, is no longer set
        // here and selects nothing.
        if (_IsPressed)
            Window.CurSelectCategory = this;
        _IsPressed = false;
    }

    public void OnPointerExit(PointerInfo pointer) => _IsPressed = false;
}

/// <summary>The overview.</summary>
public sealed class AchievementPandectCategory : AchievementCategory;

/// <summary>Lists the achievements of one type: those that are held first, the latest on top. Leaving it marks them read.</summary>
public sealed class AchivementCommonCategory : AchievementCategory
{
    public AchievementType Type;
    public required SceneObject NewTag, ContentTransform;
    public required Template AchievementItemTemplate;

    public IEnumerable<AchievementAPIDefine> Rows => AchievementManager.Rows.Where(row => row.Type == Type);

    public int AcquiredNum => Held.Count();

    public int TotalNum => Rows.Count();

    public bool IsHaveNewAchievement => Held.Any(record => !record.IsRead);

    private IEnumerable<AchievementDataStruct> Held => AchievementManager.Records.Where(record => Rows.Any(row => row.ID == record.ID));

    public override void Open()
    {
        base.Open();
        var held = Held.ToList();
        // A later grant has a higher index, and a row that is not held gets -1: with A and then B
        // held and C not, the indexes 0, 1 and -1 give B, A, C.
        foreach (var row in Rows.OrderByDescending(row => held.FindIndex(record => record.ID == row.ID)))
            Templates.Make(AchievementItemTemplate, ContentTransform).Need<AchivementItemView>().Show(row, held.Find(record => record.ID == row.ID));
    }

    public override void Close()
    {
        base.Close();
        Array.ForEach(ContentTransform.Children, item => item.DestroyNow());
        SetAllRead();
    }

    public void SetAllRead()
    {
        foreach (var record in Held)
            record.IsRead = true;
        NewTag.Active = false;
    }

    protected override void OnActivate() => NewTag.Active = IsHaveNewAchievement;
}
