namespace Duskwharf;

public enum Obstacle
{
    OutOfReach,

    /// <summary>Something to stand on would do.</summary>
    TooHigh,

    InTheWay,
    CratesHangElsewhere,

    /// <summary>The crates hang right, for as long as the line lets them.</summary>
    NoBreak,

    /// <summary>She is there, and shouldn't stay.</summary>
    CrateGoesOnSoon,
}

/// <summary>Says why she does not do what was clicked on.</summary>
public sealed class WalkingReminder : SceneSingleton<WalkingReminder>
{
    private const double ShownSeconds = 5;

    public required SceneObject Lesson;

    /// <summary>In the order of <see cref="Obstacle"/>.</summary>
    [RefersTo<LocalizationDefineDefine>] public List<int> Words = [];

    private readonly Slot showing = new();

    /// <param name="obstacle">It may change while she reads.</param>
    public void Show(Func<Obstacle> obstacle) => showing.Routine = Routines.Run(Steps(obstacle), this);

    protected override void OnDeactivate() => Lesson.Active = false;

    private IEnumerator Steps(Func<Obstacle> obstacle)
    {
        Obstacle? shown = null;
        for (var end = Clock.RealNow + ShownSeconds; Clock.RealNow < end && InputControl.IsNormalInput() && LevelObjectTipManager.Instance.IsListening && LevelPress.LeadsTo is null;)
        {
            if (obstacle() is var now && now != shown)
                Lesson.Need<UILocalizer>("Text").Apply(Words[(int)(shown = now)]);
            Lesson.Active = true;
            yield return null;
        }
        Lesson.Active = false;
    }
}
