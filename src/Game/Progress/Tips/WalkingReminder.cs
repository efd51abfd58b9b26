namespace Duskwharf;

public enum Obstacle
{
    OutOfReach,

    /// <summary>Something to stand on would do.</summary>
    TooHigh,

    InTheWay,
    CratesHangElsewhere,

    /// <summary>She is there, and shouldn't stay.</summary>
    CrateGoesOnSoon,
}

/// <summary>Says why she does not do what was clicked on.</summary>
public sealed class WalkingReminder : SceneSingleton<WalkingReminder>
{
    private const double ShownSeconds = 3.5;

    public required SceneObject Lesson;

    /// <summary>In the order of <see cref="Obstacle"/>.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> Words = [];

    private readonly Slot showing = new();

    public void Show(Obstacle obstacle) => showing.Routine = Routines.Run(Steps(Words[(int)obstacle]), this);

    protected override void OnDeactivate() => Lesson.Active = false;

    private IEnumerator Steps(int textId)
    {
        Lesson.Need<UILocalizer>("Text").Apply(textId);
        for (var end = Clock.RealNow + ShownSeconds; Clock.RealNow < end && InputControl.IsNormalInput() && LevelObjectTipManager.Instance.IsListening && LevelPress.LeadsTo is null;)
        {
            Lesson.Active = true;
            yield return null;
        }
        Lesson.Active = false;
    }
}
