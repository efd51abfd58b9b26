using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A desk of the level, without a solution: a button steps the cold air through three settings, and the fire follows them.
/// It closes by itself when the danger is over.
/// </summary>
public sealed class MultipleConsoleGame : BaseLittleGame, IObserver
{
    /// <summary>"InActivity" while there is no danger.</summary>
    [RefersTo<EventExDefine>] public int ExplodeStatusEventID = 201374;

    /// <summary>Gets the state of the fire, and that of the cold air; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int FireStatusEventID, ColdAirEventID;

    /// <summary>Pushed as the desk opens, and as it closes.</summary>
    [RefersTo<EventExDefine>] public int OnGameStartEventID, OnGameCloseEventID;

    public AudioSource? AudioChoose, AudioSlide, AudioClick;
    public required IntensityButton ColdAirButton;
    public required IntensityPlate ColdAirPlate;
    public required CustomUIButton CloseButton;

    // The fire listens to the cold air once 201251 has begun.
    private const int ColdAirMovedEvent = 201440, FireEvent = 201251;

    /// <summary>The button that has the focus.</summary>
    [NotData]
    public IntensityButton? SelectButton
    {
        get;
        set => Highlight.Move(ref field, value, static (button, isLit) => button.BtnStatus = isLit ? IntensityButton.Status.Focus : IntensityButton.Status.Normal);
    }

    public void OnButtonClicked()
    {
        AudioClick?.Play();
        if (SelectButton is not { BtnStatus: IntensityButton.Status.Pressed } button)
            return;
        button.BtnStatus = IntensityButton.Status.Focus;
        button.RelatedPlate.OnShaftIntensityUpdate(button.RelatedPlate.Intensity + 1, isInitialisation: false);
    }

    /// <summary>The dial has come to rest.</summary>
    public void OnIntensityUpdate(IntensityPlate plate)
    {
        var events = EventModel.Instance;
        if (ColdAirEventID != 0)
        {
            if (IntensityPlate.StateOf(plate.Intensity) is { } cold)
                events.SetEventState(ColdAirEventID, cold);
            EventSubject.Instance.NotifyEx(ColdAirEventID, events.GetEventState(ColdAirEventID));
            NewEventListener.Push(ColdAirEventID);
            NewEventListener.Push(ColdAirMovedEvent);
        }
        var air = events.GetEventState(ColdAirEventID);
        var fire = air == EventState.state0 || events.GetEventState(FireEvent) == EventState.InActivity ? EventState.state2
            : air == EventState.state1 ? EventState.state1
            : EventState.state0;
        if (events.GetEventState(FireStatusEventID) != fire)
        {
            events.SetEventState(FireStatusEventID, fire);
            EventSubject.Instance.NotifyEx(FireStatusEventID, fire);
            NewEventListener.PushIfAny(FireStatusEventID);
        }
        IsLoseControl = false;
    }

    public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtId == ExplodeStatusEventID && evtState == EventState.InActivity)
            LittleGameViewEx.ClosePuzzle();
    }

    protected override void GameInitialize()
    {
        NewEventListener.PushIfAny(OnGameStartEventID);
        CloseButton.OnclickAction = LittleGameViewEx.ClosePuzzle;
        ColdAirButton.HostGame = ColdAirPlate.HostGame = this;
        ColdAirPlate.Initialize(ColdAirEventID);
    }

    protected override void OnGameStarted() => SelectButton = ColdAirButton;

    protected override void GameInputHandle() { }

    protected override void OnGameReset() { }

    /// <summary>Its close button has that key.</summary>
    protected override void OnBKeyDown() { }

    protected override void OnListen()
    {
        base.OnListen();
        EventSubject.Instance.Attach(this, [ExplodeStatusEventID]);
        UndoWithListening(() => EventSubject.Instance.Detach(this, [ExplodeStatusEventID]));
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        NewEventListener.PushIfAny(OnGameCloseEventID);
    }
}

/// <summary>Steps its dial on, past the last setting to the first.</summary>
public sealed class IntensityButton : ThreeLooks, IPointerDown, IPointerUp
{
    public required Image TargetGraphic;

    /// <summary>Lit while it has the focus.</summary>
    public SceneObject? Light;

    public required IntensityPlate RelatedPlate;

    [NotData]
    public MultipleConsoleGame? HostGame { get; set; }

    [NotData]
    public Status BtnStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            TargetGraphic.Sprite = SpriteOf(value);
            if (value == Status.Focus)
                HostGame?.AudioChoose?.Play();
            if (value != Status.Pressed)
                Light?.Active = value == Status.Focus;
        }
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (HostGame is not { IsLoseControl: false })
            return;
        HostGame.SelectButton = this;
        BtnStatus = Status.Pressed;
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false } && BtnStatus == Status.Pressed)
            HostGame.OnButtonClicked();
    }
}

/// <summary>A dial with three settings.</summary>
[NeedsStatesIn(nameof(Indicator), "Zero_Def", "One_Def", "Two_Def", "Zero_One", "One_Two", "Two_Zero")]
public sealed class IntensityPlate : Component
{
    public Type ControlType = Type.ColdAir;
    public required Animator Indicator;

    private static readonly string[] Rests = ["Zero_Def", "One_Def", "Two_Def"], Moves = ["Zero_One", "One_Two", "Two_Zero"];

    private int LastIntensity;

    /// <summary>What the saved states stand for.</summary>
    public enum Type
    {
        TransportTape,
        ColdAir,
    }

    [NotData]
    public MultipleConsoleGame? HostGame { get; set; }

    /// <summary>From 1 to 3; 0 before it has been set.</summary>
    public int Intensity { get; private set; }

    public static EventState? StateOf(int intensity) => intensity is >= 1 and <= 3 ? EventState.state0 + (intensity - 1) : null;

    public void Initialize(int statusEventId)
    {
        var setting = statusEventId == 0 ? -1 : EventModel.Instance.GetEventState(statusEventId) - EventState.state0;
        if (setting is >= 0 and <= 2)
            OnShaftIntensityUpdate(ControlType == Type.ColdAir ? setting + 1 : (setting + 1) % 3 + 1, isInitialisation: true);
    }

    public void OnShaftIntensityUpdate(int intensity, bool isInitialisation)
    {
        if (intensity > Rests.Length)
            intensity = 1;
        if (intensity == Intensity)
            return;
        (LastIntensity, Intensity) = (Intensity, intensity);
        if (isInitialisation)
            Indicator.Play(Rests[intensity - 1]);
        else
            RunNow(OnIntensityUpdated());
    }

    private IEnumerator OnIntensityUpdated()
    {
        HostGame?.IsLoseControl = true;
        for (var at = LastIntensity; at != Intensity; at = at % Moves.Length + 1)
        {
            if (at != 0)
                Indicator.PlayFromStart(Moves[at - 1]);
            yield return AnimatorUtil.WaitForAnimPlayOver(Indicator);
        }
        HostGame?.OnIntensityUpdate(this);
    }
}

/// <summary>A setting on the dial, with its lamp. The hand goes there, on round the dial, without a stop in between.</summary>
public sealed class IntensityMark : Component, IPointerClick
{
    public required IntensityPlate Plate;
    public int Intensity;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (Plate.HostGame is not { IsLoseControl: false } game)
            return;
        game.SelectButton = null;
        game.AudioClick?.Play();
        Plate.OnShaftIntensityUpdate(Intensity, isInitialisation: false);
    }
}

/// <summary>A slide with two sides. It shows which is chosen, and nothing else reads it.</summary>
public sealed class PlateSwitch : Component, IPointerDown
{
    public Sprite? NormalLeftSprite, NormalRightSprite, SelectLeftSprite, SelectRightSprite;

    /// <summary>The lamps of its sides.</summary>
    public SceneObject? LeftLight, RightLight;

    /// <summary>Shown while it has the focus.</summary>
    public SceneObject? SelectTip;

    public MultipleConsoleGame? HostGame;

    [NotData]
    public bool IsOnFocus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            SelectTip?.Active = value;
            Draw();
        }
    }

    [NotData]
    public bool IsSelectRight
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            RightLight?.Active = value;
            LeftLight?.Active = !value;
            Draw();
            HostGame?.AudioSlide?.Play();
        }
    }

    public void OnPointerDown(PointerInfo pointer)
    {
        if (HostGame is { IsLoseControl: false })
            IsSelectRight = !IsSelectRight;
    }

    private void Draw() => Object.Need<Image>().Sprite = IsOnFocus
        ? IsSelectRight ? SelectRightSprite : SelectLeftSprite
        : IsSelectRight ? NormalRightSprite : NormalLeftSprite;
}
