namespace Duskwharf;

/// <summary>Says why she does not do what was clicked on.</summary>
public sealed class WalkingReminder : SceneSingleton<WalkingReminder>
{
    private const double ShownSeconds = 3.5;

    public required SceneObject Lesson;

    /// <summary>For what she stands below, and for what she cannot get to.</summary>
    [RefersTo<LocalizationDefineDefine>] public int OutOfReach, InTheWay;

    private readonly Slot showing = new();

    public void Show(bool isThere) => showing.Routine = Routines.Run(Steps(isThere ? OutOfReach : InTheWay), this);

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
