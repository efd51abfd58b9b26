/*
 * Shows and hides the achievement window, switches its tabs and enters new achievements in the
 * save file's records. Open picks the default tab, the CurSelectCategory setter closes one page
 * and fills the next, and Close starts a routine that ends by setting the tab to null.
 * AchievementManager grants through OnAchievementAcquired, whether the window is visible or not.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>The window of achievements, with a tab for each category. Game time stands while it is open.</summary>
public sealed class GameAchievementSystem : SceneSingleton<GameAchievementSystem>
{
    private const float CloseSeconds = 0.25f;

    /// <summary>Its object is the window, and it has a state "Close".</summary>
    public required Animator ViewAnimator;

    public required AchievementCategory DefSelectCategory;
    public required CustomUIButton CloseButton;
    public AudioSource? AudioFocusSwitch;

    private readonly Slot closing = new();

    public bool IsLoseControl => closing.Running;

    public bool HaveNewAchievement => AchievementManager.Records.Exists(static record => !record.IsRead);

    [NotData]
    public AchievementCategory? CurSelectCategory
    {
        get;
        set
        {
            if (field == value)
                return;
            (var before, field) = (field, value);
            // The field already holds the new tab here, because both calls choose their sprites by
            // comparing with it.
            before?.Close();
            value?.Open();
            if (before is not null && value is not null)
                AudioFocusSwitch?.Play();
        }
    }

    private List<AchivementCommonCategory> _Categories => Object.AllBelow<AchivementCommonCategory>(inactiveToo: true);

    public void Open()
    {
        // A closing routine left running would hide the window again after it has been reopened.
        closing.Stop();
        (ViewAnimator.Object.Active, CurSelectCategory) = (true, DefSelectCategory);
        InputControl.StopTime(ViewAnimator);
    }

    public void Close()
    {
        if (ViewAnimator.Object.Active && !IsLoseControl)
            closing.Routine = RunNow(Closing());
    }

    /// <summary>Makes the record and asks for the notice. False for one that is held, or that no category lists.</summary>
    public bool OnAchievementAcquired(int achievementID)
    {
        if (AchievementManager.Instance.IsGetAchieve(achievementID) || !_Categories.Exists(category => category.Rows.Any(row => row.ID == achievementID)))
            return false;
        // Appending keeps the order of granting, by which the tabs sort.
        AchievementManager.Records.Add(new() { ID = achievementID, AcquiredTime = Clock.Local.ToFileTimeUtc() });
        TipsManager.Instance.AddAchievementInfo(achievementID);
        return true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CloseButton.OnclickAction = Close;
    }

    protected override void OnListen() => Listen(GameEvent.GameSystem.OnResetGameManager, Close);

    private IEnumerator Closing()
    {
        ViewAnimator.Play("Close");
        yield return Wait.RealSeconds(CloseSeconds);
        // This covers the tabs that were not visited, too. Clearing the tab next matters for the
        // following Open: the setter ignores an unchanged value and would not refill the default
        // page.
        AchievementManager.Records.ForEach(record => record.IsRead = true);
        (CurSelectCategory, ViewAnimator.Object.Active) = (null, false);
    }
}
