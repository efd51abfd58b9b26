namespace Duskwharf;

/// <summary>
/// Hands a click to the thing that it is on. Whoever clicks on a person or thing further away expects her to go there, and she walks only while
/// the button is held, or a finger is dragged: a click that nothing has answered is answered by this.
/// </summary>
public sealed class WalkingReminder : Component
{
    private const double TimeToAnswer = 0.15, ShownSeconds = 3.5;

    public required SceneObject Lesson;

    /// <summary>What it says to whoever has a mouse, or drags a finger, or has buttons on the screen.</summary>
    [RefersTo<LocalizationDefineDefine>] public int ByMouse, ByGestures, ByButtons;

    private readonly Slot showing = new();

    protected override void OnFrame()
    {
        if (LevelPress.Last is not { IsClick: true } press || !Mouse.Up(0))
            return;
        if (press.Thing is { } thing)
            LevelObjectTipManager.Instance.Use(thing);
        else if (Device.IsPhone ? InputControl.IsNormalInput() : Touches.Count == 0 && NormalInput.CanFollowMouse)
            showing.Routine = Routines.Run(Answer(press.Place), this);
    }

    protected override void OnDeactivate() => Lesson.Active = false;

    private IEnumerator Answer(Vector2 place)
    {
        yield return Wait.Seconds((float)TimeToAnswer);

        // The half step that she has taken may have brought it into reach.
        if (LevelObjectTipManager.Instance.ThingAt(place) is { } thing)
        {
            LevelObjectTipManager.Instance.Use(thing);
            yield break;
        }
        Lesson.Need<UILocalizer>("Text").Apply(!Device.IsPhone ? ByMouse : VituralInputManager.UsesButtons ? ByButtons : ByGestures);
        for (var end = Clock.RealNow + ShownSeconds; Clock.RealNow < end && InputControl.IsNormalInput() && LevelObjectTipManager.Instance.IsListening;)
        {
            Lesson.Active = true;
            yield return null;
        }
        Lesson.Active = false;
    }
}
