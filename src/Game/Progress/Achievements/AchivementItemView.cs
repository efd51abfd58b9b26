/*
 * Fills two kinds of row in the achievement window: a single achievement when its page makes the
 * item and calls Show, and a total each time its object is activated. Neither follows later
 * changes of the records by itself.
 */
namespace Duskwharf;

public sealed class AchivementItemView : Component
{
    public required Image IconGraphic;
    public required Text TextTitle, TextDescription;
    public required SceneObject NewTag;

    /// <param name="record">None for one that is not held.</param>
    public void Show(AchievementAPIDefine row, AchievementDataStruct? record)
    {
        IconGraphic.Sprite = SpriteAltasManager.Find(record is null ? row.Icon + AchievementAPIDefine.NotYetSuffix : row.Icon);
        TextTitle.Content = LocalizationManager.Instance.GetCurLocal(row.Title);
        TextDescription.Content = LocalizationManager.Instance.GetCurLocal(row.Description);
        NewTag.Active = record is { IsRead: false };
    }
}

/// <summary>A row of the overview: how many of some categories' achievements are held.</summary>
public sealed class AchievementPandectItemView : Component
{
    public required Image ProgressGrapchic;
    public required Text AcquiredNum, TotalNum;
    public List<AchivementCommonCategory> RelatedCategory = [];

    protected override void OnActivate()
    {
        // Max turns a group without rows into 0 / 1 = 0, where 0 / 0 would give NaN; 3 held of 12
        // fill 0.25.
        var (held, total) = (RelatedCategory.Sum(category => category.AcquiredNum), RelatedCategory.Sum(category => category.TotalNum));
        (AcquiredNum.Content, TotalNum.Content, ProgressGrapchic.Fill) = ($"{held}", $"{total}", (float)held / Math.Max(1, total));
    }
}
