namespace Duskwharf;

/// <summary>Says why she does not do what was clicked on.</summary>
public sealed class WalkingReminder : SceneSingleton<WalkingReminder>
{
    private const double ShownSeconds = 3.5;

    public required SceneObject Lesson;

    /// <summary>For what she stands below, also where something to stand on would do, and for what she cannot get to.</summary>
    [RefersTo<LocalizationDefineDefine>] public int OutOfReach, TooHigh, InTheWay;

    private readonly Slot showing = new();

    public void Show(bool isThere, bool isBoxMissing) => showing.Routine = Routines.Run(Steps(!isThere ? InTheWay : isBoxMissing ? TooHigh : OutOfReach), this);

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
