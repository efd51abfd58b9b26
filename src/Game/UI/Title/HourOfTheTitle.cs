using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>No story runs in the title. It is evening there, as when that begins, and once she has told it all, the last morning.</summary>
public sealed class HourOfTheTitle : Component
{
    [RefersTo<AchievementAPIDefine>] public int AchievementID;

    public required Text Motto;

    /// <summary>Of the motto, before a bright sky.</summary>
    public Color InkByDay;

    protected override void OnStartup() => Routines.Run(ShowWhenKnown(), this);

    // The save file is read while the title is shown already.
    private IEnumerator ShowWhenKnown()
    {
        yield return Wait.Until(static () => Login.Instance is not null);
        if (!AchievementManager.Instance.IsGetAchieve(AchievementID))
            yield break;
        Object.AllBelow<HourObserver>(inactiveToo: true).ForEach(static it => it.Show(Hours.OfTheStory.Times[^1]));
        Motto.Color = InkByDay with { A = Motto.Color.A };
    }
}
