using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>The keys in a lift's car. Each does what it does at once; its line, if it has one, stands in the row at its place.</summary>
public sealed class ElevatorKeyPanel : BaseLittleGameView
{
    /// <summary>Shows the floor.</summary>
    public required Image Printer;

    public AudioSource? ButtonPressAudio, RingAudio;

    /// <summary>As they stand in the panel. The second rings the alarm.</summary>
    public List<ElevatorButton> Keys = [];

    private const int Alarm = 1;
    private const float PressSeconds = 0.12f;

    private int _FocusIndex = 2;

    protected override IEnumerator? GamePassEffectTask => null;

    // No line before it, and no reward: those are matters of the keys.
    public override void StartLittleGame(LittleGameDefine def, int templateId) => _CurrentGameDefine = def;

    protected override void Initialize() { }

    protected override bool IsCorrect() => true;

    protected override void OnGamePassed() { }

    protected override void OnGameFailure() { }

    protected override void InputHandle() { }

    protected override void OnGameControlModify(bool isLost) { }

    protected override void WidgetEnterHandle<T>(T widget) => _FocusIndex = Keys.IndexOf((widget as ElevatorButton)!);

    protected override void WidgetClickHandle<T>(T widget)
    {
        if (widget is ElevatorButton key && Keys.IndexOf(key) == _FocusIndex)
            RunNow(ClickHandleTask(key));
    }

    private IEnumerator ClickHandleTask(ElevatorButton key)
    {
        IsLoseControl = true;
        if (key.IsActive)
        {
            (_FocusIndex == Alarm ? RingAudio : ButtonPressAudio)?.Play();
            yield return Wait.Seconds(PressSeconds);
            if (key.PrintSprite is not null)
                Printer.Sprite = key.PrintSprite;
        }
        var action = ActionOf(key);
        _DialogCallbacks[_FocusIndex] = action ?? (() => { });
        if (_CurrentGameDefine.DialogTextList.ElementAtOrDefault(_FocusIndex) != 0)
            DisplayDialog(_FocusIndex);
        else if (action is not null)
            action();
        else
            IsLoseControl = false;
    }

    private Action? ActionOf(ElevatorButton key)
    {
        if (key.ButtonType == ElevatorButton.Type.Exit)
        {
            return () =>
            {
                Printer.Sprite = key.PrintSprite;
                LittleGameViewEx.ClosePuzzle();
            };
        }
        if (key is not { ButtonType: ElevatorButton.Type.Normal, IsActive: true, OnClickEventId: not 0 })
            return null;
        return () =>
        {
            NewEventListener.Push(key.OnClickEventId);
            LittleGameViewEx.ClosePuzzle();
        };
    }
}
