using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>
/// A row of shop windows, in the level. One of them at a time runs through its colours, and a confirm at the right one keeps it.
/// The colours of the rainbow, from the first window to the last, put the lights out.
/// </summary>
public sealed class ShopWindowLightsGame : BaseSceneLittleGame
{
    /// <summary>Played with every confirm.</summary>
    public AudioSource? AudioClicked;

    /// <summary>Above 0 the lights move from the start, otherwise from the first confirm on.</summary>
    public float TimeInterval;

    /// <summary>From the first to the last. There are no more than colours.</summary>
    public List<ShopWindow> ShopWindowList = [];

    /// <summary>Closes it without a question.</summary>
    public Button? _closeBtn;

    private const int WindowsAreDark = 201534;
    private const float FirstColorSeconds = 1, DarkeningSeconds = 0.6f, DarkSeconds = 0.3f, StripSeconds = 0.25f;

    private readonly Timer _WindowSwitchTimer = new(), _WindowColorUpdateTimer = new();
    private readonly Slot _activeTask = new();
    private int _CurWindowIndex = -1;
    private bool _IsPlaying;

    private ShopWindow Focused => ShopWindowList[_CurWindowIndex];

    public override void OpenGame()
    {
        InvokeCameraMove();
        ShopWindowList.ForEach(static window => window.OpenLight());
        MoveFocus(0);

        // It may have been left while it was paused.
        Pause(false);
        if (TimeInterval > 0)
            StartTimers(FirstColorSeconds);
        SetOperViewActive(true);
        _IsPlaying = true;
    }

    public override void CloseGame()
    {
        _IsPlaying = false;
        StopTimers();
        foreach (var window in ShopWindowList)
        {
            window.PlayCloseAnim();
            window.CurColorIndex = 0;
            window.IsCorrect = false;
        }
        _CurWindowIndex = -1;
        InvokeCameraMoveBack();
        SetOperViewActive(false);
    }

    public override void OnGamePause()
    {
        LockStrip(true);
        Pause(true);
        _IsPlaying = false;
    }

    public override void OnGameResume()
    {
        LockStrip(false);
        Pause(false);
        _IsPlaying = true;
    }

    /// <summary>The confirm. At a wrong colour it only takes the focus on.</summary>
    public void SwitchWindowLight()
    {
        AudioClicked?.Play();
        if (!_IsPlaying)
            return;
        if (CheckIsGamePass())
        {
            RunNow(OnGamePassed());
            return;
        }
        if (IsRight(_CurWindowIndex))
            Focused.IsCorrect = true;
        MoveFocus(_CurWindowIndex + 1);
        StartTimers(Focused.ColorUpdateInterval);
    }

    /// <summary>By what they show, confirmed or not.</summary>
    public bool CheckIsGamePass() => Enumerable.Range(0, ShopWindowList.Count).All(IsRight);

    protected override void OnCreate()
    {
        base.OnCreate();
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, SwitchWindowLight);
        MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Quit, AskWhetherToLeave);
        _closeBtn?.Clicked.Add(Leave);
        if (EventModel.Instance.GetEventState(WindowsAreDark) == EventState.Activity)
            HideWindows();
    }

    protected override void OnFrame()
    {
        // The windows are large, and whoever has a mouse clicks on them and not on the strip.
        if (!_IsPlaying || (!InputControl.GetAKeyDownInGamePlaySystem() && !Pointers.PressBesideUi))
            return;
        if (MouseOperView is { } strip)
            strip.OnButtonClicked(MouseOperKeyMap.E);
        else
            SwitchWindowLight();
    }

    protected override void OnPhysicsStep()
    {
        if (!_IsPlaying)
            return;
        if (_WindowColorUpdateTimer.TimeOver())
        {
            Focused.CurColorIndex++;
            _WindowColorUpdateTimer.Startup(Focused.ColorUpdateInterval);
        }
        if (_WindowSwitchTimer.TimeOver())
        {
            MoveFocus(_CurWindowIndex + 1);
            _WindowSwitchTimer.Startup(Focused.WindowStayDuration);
        }
    }

    private static void Leave() => SceneLittleGameManager.Instance?.CloseGame();

    // Not while the lights go out.
    private void AskWhetherToLeave()
    {
        if (_IsPlaying)
            SceneLittleGameManager.Instance?.OpenExitView();
    }

    private bool IsRight(int window) => ShopWindowList[window].CurWindowColor == (ShopWindowColor)window;

    /// <summary>To the next window that is not right yet, which may be the same one.</summary>
    private void MoveFocus(int index)
    {
        for (index %= ShopWindowList.Count; ShopWindowList[index].IsCorrect;)
            index = (index + 1) % ShopWindowList.Count;
        if (index == _CurWindowIndex)
            return;
        if (_CurWindowIndex >= 0 && !Focused.IsCorrect)
            Focused.PlayCloseAnim();
        _CurWindowIndex = index;
        Focused.PlayOpenAnim();
    }

    private void StartTimers(float firstColorSeconds)
    {
        _WindowColorUpdateTimer.Startup(firstColorSeconds);
        _WindowSwitchTimer.Startup(Focused.WindowStayDuration);
    }

    private void StopTimers()
    {
        _WindowColorUpdateTimer.Disable();
        _WindowSwitchTimer.Disable();
    }

    private void Pause(bool isPaused)
    {
        foreach (var timer in (ReadOnlySpan<Timer>)[_WindowColorUpdateTimer, _WindowSwitchTimer])
        {
            if (isPaused)
                timer.Pause();
            else
                timer.UnPause();
        }
    }

    private IEnumerator OnGamePassed()
    {
        _IsPlaying = false;
        PlayInPlace.Of(this).Owe([WindowsAreDark, .. SuccEventIds]);
        EventModel.Instance.SetEventState(WindowsAreDark, EventState.Activity);
        StopTimers();
        ShopWindowList.ForEach(static window => window.PlayCloseAnim());
        yield return Wait.Seconds(DarkeningSeconds);
        HideWindows();
        yield return Wait.Seconds(DarkSeconds);
        Leave();
    }

    private void HideWindows() => ShopWindowList.ForEach(static window => window.Object.Active = false);

    private void LockStrip(bool isLocked)
    {
        if (MouseOperView is { } strip)
            strip.IsLoseControl = strip.IsInvalid = isLocked;
    }

    private void SetOperViewActive(bool isShown)
    {
        if (MouseOperView is { } strip)
            _activeTask.Routine = RunNow(ShowStrip(strip.Object, isShown));
    }

    private IEnumerator ShowStrip(SceneObject strip, bool isShown)
    {
        _closeBtn?.Interactable = false;
        LockStrip(true);
        strip.Active |= isShown;
        strip.Need<Animator>().Play(isShown ? "Open" : "Close");
        if (!isShown)
        {
            yield return Wait.Seconds(StripSeconds);
            strip.Active = false;
        }
        _closeBtn?.Interactable = true;
        LockStrip(false);
    }
}

/// <summary>A switch in the level that confirms as the key does.</summary>
public sealed class ShopWindowLightConsole : Component, IPointerClick
{
    public required ShopWindowLightsGame GameController;

    public void OnPointerClick(PointerInfo pointer) => GameController.SwitchWindowLight();
}
