namespace Duskwharf;

/// <summary>Says for a moment which achievement has been earned. In play, <see cref="TipsView"/> does that among its other notices.</summary>
[NeedsStatesIn(nameof(ViewAnimator), "TipNewOpen")]
public sealed class AchievementAcquireTips : Component
{
    public required Animator ViewAnimator;
    public required Text TextAchievementTitle;

    private const float PlayedOut = 0.99f;

    public void OnAchievementAcquire(int id)
    {
        TextAchievementTitle.Content = LocalizationManager.Instance.GetCurLocal(DataConfigContainer.Tables.GetAchievementAPIByID(id)?.Title ?? 0);
        ViewAnimator.Object.Active = true;
        ViewAnimator.PlayFromStart("TipNewOpen");
    }

    protected override void OnFrame()
    {
        if (ViewAnimator.Object.Active && ViewAnimator.Time > PlayedOut)
            ViewAnimator.Object.Active = false;
    }
}
