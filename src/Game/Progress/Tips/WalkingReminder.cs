namespace Duskwharf;

/// <summary>
/// Whoever clicks on a person or thing expects her to go there. She walks only while the button is held, so a click that
/// nothing has answered is answered by this. Where she stands beside it already, the click is meant for its prompt.
/// </summary>
public sealed class WalkingReminder : Component
{
    private const double LongestClick = 0.25, TimeToAnswer = 0.15, ShownSeconds = 3.5;

    public required SceneObject Lesson;

    private readonly Slot showing = new();
    private double? pressedAt;

    protected override void OnFrame()
    {
        // The tap of a finger is the act key already.
        if (Mouse.Down(0))
            pressedAt = InputBase.IsClick(0) && IsOnTheLevel ? Clock.Now : null;
        if (!Mouse.Up(0) || pressedAt is not { } since)
            return;
        pressedAt = null;
        if (Clock.Now - since >= LongestClick)
            return;
        if (Camera.Main is { } camera && LevelObjectTipManager.Instance.At(camera.ToWorld(Mouse.Position)) is { } tip)
            tip.SendResult();
        else
            showing.Routine = Routines.Run(Show(), this);
    }

    protected override void OnDeactivate() => Lesson.Active = false;

    // The press that has just closed a view was meant for that.
    private static bool IsOnTheLevel => InputControl.SecondsOfWalking > LongestClick && !InputControl.ForceLoseControl && !Pointers.OverUi();

    private IEnumerator Show()
    {
        yield return Wait.Seconds((float)TimeToAnswer);
        for (var end = Clock.Now + ShownSeconds; Clock.Now < end && InputControl.IsNormalInput();)
        {
            Lesson.Active = true;
            yield return null;
        }
        Lesson.Active = false;
    }
}
