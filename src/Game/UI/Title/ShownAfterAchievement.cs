namespace Duskwharf;

/// <summary>What the title has only for those who have earned an achievement.</summary>
public sealed class ShownAfterAchievement : Component
{
    [RefersTo<AchievementAPIDefine>] public int AchievementID;
    public required SceneObject Target;

    /// <summary>What the others have in its place.</summary>
    public SceneObject? Instead;

    protected override void OnStartup() => Routines.Run(ShowWhenKnown(), this);

    // The save file is read while the title is shown already.
    private IEnumerator ShowWhenKnown()
    {
        yield return Wait.Until(static () => Login.Instance is not null);
        Target.Active = AchievementManager.Instance.IsGetAchieve(AchievementID);
        if (Instead is not null)
            Instead.Active = !Target.Active;
    }
}
