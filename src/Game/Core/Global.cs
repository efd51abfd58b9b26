using Duskwharf.ChapterProcessUI;

namespace Duskwharf;

/// <summary>Changes levels behind a fade, and reads the keys that work anywhere in play.</summary>
public sealed class Global : SceneSingleton<Global>
{
    /// <summary>Alpha a second, both ways.</summary>
    private const float _ChangeCoefficient = 2;

    private readonly Slot _ChangeSceneTask = new();
    private Image _Image = null!;
    private bool isChanging = true;
    private ControlRequest? leaving;

    /// <summary>The instance, by its customary name.</summary>
    public static Global? Init => Instance;

    /// <summary>One lower for each open dialogue or level movie. QTE prompts hide while it is below 0.</summary>
    public int _QTEShowTime { get; private set; }

    /// <summary>A change of level has been asked for, and the old one is still there.</summary>
    public bool IsFadingOut { get; private set; }

    /// <summary>False from the fade before a level until the one after it, and under a chapter's card.</summary>
    public bool IsLevelShown => !isChanging && !ChapterManager.Instance.IsNewChapter;

    /// <summary>Like <see cref="ChangeScene"/>, but shows the level's prologue first if it has one.</summary>
    public void ChangeLevel(int levelId, bool autoLoadRole, Vector3 startPosition)
    {
        if (levelId == 0)
            return;
        if (DataConfigContainer.Tables.GetLevelByID(levelId) is { PrologueResource: not "" })
            ChapterProcessViewManager.Instance!.OpenLevelPrologueView(levelId, () => ChangeScene(levelId, autoLoadRole, startPosition));
        else
            ChangeScene(levelId, autoLoadRole, startPosition);
    }

    /// <param name="autoLoadRole">The level manager places the player; at the level's start point when x or y is 9999.</param>
    public void ChangeScene(int levelId, bool autoLoadRole, Vector3 startPosition)
    {
        _ChangeSceneTask.Stop();
        IsFadingOut = isChanging = true;
        leaving?.Release();
        leaving = InputControl.TakeControl(this);
        EventDispatcher.TriggerEvent(GameEvent.ItemSystem.OnItemSystemSetEnable, false);
        _ChangeSceneTask.Routine = Routines.Run(ChangeSceneTask(levelId, autoLoadRole, startPosition), this);
    }

    /// <summary>Fades back in. The level manager calls it when the level is in place; a change that has been asked for since goes first.</summary>
    public void ShowScene()
    {
        if (IsFadingOut)
            return;
        leaving?.Release();
        _ChangeSceneTask.Routine = Routines.Run(ShowSceneTask(), this);
    }

    /// <summary>For whoever leaves the game: the level stands still, so that nothing more comes of it, and fades with her in it.</summary>
    public IEnumerator FadeForGood()
    {
        InputControl.TakeControl(this);
        InputControl.StopTime(this);
        while (_Image.Color.A < 1)
        {
            _Image.Color = _Image.Color with { A = Mathx.MoveTowards(_Image.Color.A, 1, _ChangeCoefficient * Clock.RealStep) };
            yield return null;
        }
    }

    /// <summary>Dialogues and level movies call it in pairs: true as they open, false as they close.</summary>
    public void OnUIStatus(bool active)
    {
        _QTEShowTime += active ? -1 : 1;
        EventDispatcher.TriggerEvent(GameEvent.Player.QTETimeChanged);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _Image = Object.Need<Image>("Image");
    }

    protected override void OnFrame()
    {
        if (IsLevelShown && !InputControl.ForceLoseControl && !InputControl.HasJustChangedPlan)
            ReadHotKeys();
        IsTouchScrenn();
    }

    protected override void OnLateFrame() => InputControl.DropOrphanedRequests();

    protected override void OnTeardown() => AudioListenerDestroyer.DestroySelf();

    private static void ReadHotKeys()
    {
        if (InputControl.GetItemWinOpenKeyDown() || InputControl.GetExitGameWinOpenKeyDown())
            ItemManager.Instance.OpenItemView();
        if (InputControl.GetGearSystemOpenKeyDown())
            CaseReductionManager.Instance?.OpenUnderwayGraph();
    }

    // With drag gestures there are no buttons to show that a tap has been felt.
    private static void IsTouchScrenn()
    {
        if (Touches.All is not [var touch] || Camera.Main is not { } camera || Clock.TimeScale == 0
            || VituralInputManager.Instance is not { CurDragDir: 0 } controls
            || VituralInputManager.UsesButtons || Pointers.OverUi())
            return;
        if (controls.IsSplitScreenMode ? touch.Phase == TouchPhase.Began && touch.Position.X > Screen.Width / 2 : touch.IsOver)
            TouchEFManager.Instance.GenerateEF(new Vector3(camera.ToWorld(touch.Position), -1));
    }

    private IEnumerator ChangeSceneTask(int levelId, bool autoLoadRole, Vector3 startPosition)
    {
        if (!MovieScenesManager.IsInMovie)
            yield return FadeTo(1);
        IsFadingOut = false;
        CaseReductionManager.Instance?.HideGraphMark();
        LevelManager.Instance.Show(levelId, autoLoadRole, startPosition);
    }

    private IEnumerator ShowSceneTask()
    {
        yield return null;
        yield return FadeTo(0);
        isChanging = false;
        EventDispatcher.TriggerEvent(GameEvent.Level.LevelShowedOver);
        VituralInputManager.Instance?.OnSceneLoaded();
        CaseReductionManager.Instance?.ShowGraphMark();
    }

    private IEnumerator FadeTo(float alpha)
    {
        while (_Image.Color.A != alpha)
        {
            _Image.Color = _Image.Color with { A = Mathx.MoveTowards(_Image.Color.A, alpha, _ChangeCoefficient * Clock.Step) };
            yield return null;
        }
    }
}
