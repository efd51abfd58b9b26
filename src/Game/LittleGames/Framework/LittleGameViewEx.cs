using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// Hosts one puzzle at a time. It clears the walking world out of the way while one is open, and gives it back on every way
/// out: solved, left, failed to start, or cut off by a reload.
/// </summary>
[Needs("2DLittleGame/Cameras/UICamera")]
public sealed class LittleGameViewEx : ManagedView, IResidentUIBase, IPlayed
{
    public required SceneObject SpriteGameBg, UIGameBg;
    public required SpriteGroup GameSpriteGroup;

    /// <summary>On the roots of the two layers. Both have a state "Close"; that of the 2D layer also has "Open".</summary>
    public required Animator Game2DAnimator, GameUIAnimator;

    private static readonly Latest<LittleGameViewEx> _instance = new();

    private readonly Slot animating = new();
    private readonly WorldCurtain world = new();
    private readonly MovesMade moves = new();
    private LittleGameConfig? _CurLittleGameConfig;
    private SceneObject? game;

    // It has backdrops of its own: the common mask would lie over a puzzle of the 2D layer.
    public LittleGameViewEx() => (type, MyIsUIMask) = (UIType.UI_LITTLEGAME, false);

    public static LittleGameViewEx? Instance => _instance.Value;

    [NotData]
    public bool IsForceClosed { get; set; }

    /// <summary>For puzzles that turn a place on the screen into one of theirs.</summary>
    public Camera? Camera2D => Is.Alive(field) ? field : field = Object.Find("2DLittleGame/Cameras/UICamera")?.Get<Camera>();

    /// <summary>Where the mouse is in the open puzzle. Nowhere, while its press is the second one of a double click that has put a page away.</summary>
    public static Vector2? MousePlace => Pointers.PressIsForNobody ? null : Instance?.Camera2D?.ToWorld(Mouse.Position);

    public PuzzlePatience Patience => field ??= new(this);

    /// <summary>The row of the puzzle that is open.</summary>
    public LittleGameDefine? Playing { get; private set; }

    /// <summary>The puzzle that is open.</summary>
    public IStartLittleGame? Entry => game?.Get<IStartLittleGame>();

    /// <summary>Not while somebody speaks over it.</summary>
    public bool IsAtAMove => IsMoving && Entry is Component { Object: var puzzle } && InputControl.IsOnTop(puzzle);

    /// <summary>It is solved, and ends by itself in a moment.</summary>
    public bool IsEnding => Entry is { Owed: not null };

    // Whoever leaves now waits for that: it may be the move that solves it.
    private bool IsMoving => Entry is { IsMoving: true } && !IsEnding;

    private Animator LayerAnimator => _CurLittleGameConfig is { IsUI: true } ? GameUIAnimator : Game2DAnimator;

    /// <summary>Ends the open puzzle, solved or not. When this returns, its view is gone and the world goes on.</summary>
    public static void ClosePuzzle() => EventDispatcher.TriggerEvent(OnComplateLittleGame);

    /// <summary>The player wants to leave the open puzzle. It asks her first if what she has done in it may be lost.</summary>
    public static void AskToLeave() => EventDispatcher.TriggerEvent(OnCloseLittleGame);

    public void LeaveAtOnce()
    {
        if (game is not { } left)
            return;
        ClosePuzzle();
        left.DestroyNow();
    }

    /// <summary>What the host shows behind the puzzle.</summary>
    public SceneObject? BackdropOf(LittleGameDefine def, Template template) =>
        def.IsHideGlassBg ? null : template.IsOnCanvas ? UIGameBg : SpriteGameBg;

    /// <param name="param">The row and the template id; without them, it has come back to the top.</param>
    public override void Show(bool isPlayTween, object[] param)
    {
        if (param is [LittleGameDefine, int])
            UpdateUI(null, param);
        else if (game is null)
            UIManager.Instance!.HideCurUI();
    }

    public override void UpdateUI(object? data, object[] param)
    {
        if (param is [LittleGameDefine def, int templateId])
            StartLittleGame(def, templateId);
    }

    public override void Hide(bool isPlayTween)
    {
        animating.Stop();
        DropGame();
        Object.Active = false;
        GameSpriteGroup.Alpha = 0;
        world.Open();
        Resources.FreeHiddenPictures();
    }

    public void ShowHideDirectly(bool show) { }

    protected override void OnCreate()
    {
        _instance.Value = this;
        Presses.Taker = Patience;
        GameUIAnimator.Object.Active = Game2DAnimator.Object.Active = false;
    }

    protected override void OnStartup()
    {
        EventDispatcher.TriggerEvent<IResidentUIBase>(GameEvent.UIManager.OnRegisterResidentUI, this);
        Object.Active = false;
    }

    protected override void OnFrame()
    {
        game?.IsHeld = Entry is { StandsStill: true };
        if (game is not null)
            moves.Follow(game);
        if (Pointers.PressBesideAll)
            PutsBack(Entry as IHolder);
        InputControl.ForgetSteps();
    }

    protected override void OnListen()
    {
        Listen<LittleGameDefine, int>(OnOpenLittleGame, StartLittleGame);
        Listen<LittleGameDefine, int>(OnResetLittleGame, StartLittleGame);
        Listen(OnCloseLittleGame, CloseLittleGame);
        Listen(OnComplateLittleGame, LittleGameComplate);
    }

    private void StartLittleGame(LittleGameDefine def, int templateId)
    {
        // One that has been left may still be closing, and would take this one with it.
        animating.Stop();
        DropGame();
        GameUIAnimator.Object.Active = Game2DAnimator.Object.Active = false;
        Object.Active = true;
        InputControl.TakeKeys<UIInput>(this);
        if (Make(def) is not var (made, entry))
        {
            // Nobody could leave an empty host.
            UIManager.Instance!.HideCurUI();
            return;
        }

        (game, Playing) = (made, def);
        moves.Forget();
        ShowGlassBg(!def.IsHideGlassBg);

        // The layer first: some puzzles end as soon as they are switched off.
        GameUIAnimator.Object.Active = _CurLittleGameConfig!.IsUI;
        made.SetParent(LayerAnimator.Object, keepWorld: false);
        if (_CurLittleGameConfig.IsUI)
        {
            EventDispatcher.TriggerEvent(Refresh2DChildren);
        }
        else
        {
            animating.Routine = Routines.Run(PlayOpenAnim(), this);
        }
        Debugger.Log($"启动小游戏 : {templateId}");
        world.Draw();
        try
        {
            entry.StartLittleGame(def, templateId);
        }
        catch (Exception broken)
        {
            // Half of a puzzle may lack even the way out.
            Debugger.LogError($"LittleGame {def.ID} cannot start with template id {templateId}: {broken}");
            UIManager.Instance!.HideCurUI();
        }
    }

    private (SceneObject Game, IStartLittleGame Entry)? Make(LittleGameDefine def)
    {
        _CurLittleGameConfig = LittleGameConfig.Of(def);
        var path = LittleGameConfig.TemplateOf(def);
        var template = Resources.Load<Template>(path);
        if (_CurLittleGameConfig is null)
            Debugger.LogError($"没有找到对应类型的小游戏: LittleGame {def.ID}, {def.Type}");
        else if (template is null)
            Debugger.LogError($"LittleGame {def.ID}: there is no template \"{path}\"");
        if (_CurLittleGameConfig is null || template is null)
            return null;

        _CurLittleGameConfig.IsUI = template.IsOnCanvas;
        var made = Templates.Make(template);
        if (made.Get<IStartLittleGame>() is { } entry)
            return (made, entry);
        made.DestroyNow();
        Debugger.LogError($"没有找到启动小游戏接口: LittleGame {def.ID}, \"{path}\"");
        return null;
    }

    private void ShowGlassBg(bool isShown)
    {
        (UIGameBg.Active, SpriteGameBg.Active) = (isShown && _CurLittleGameConfig!.IsUI, isShown && !_CurLittleGameConfig!.IsUI);

        // Nothing behind a backdrop needs to be drawn.
        Camera2D?.Clear = isShown ? Color.Black : null;
    }

    private IEnumerator PlayOpenAnim()
    {
        // Else the first picture shows all of what is to fade in.
        GameSpriteGroup.Alpha = 0;
        Game2DAnimator.Object.Active = true;
        yield return PlayOnLayer("Open");
        Game2DAnimator.Enabled = false;
    }

    private IEnumerator PlayOnLayer(string state)
    {
        EventDispatcher.TriggerEvent(Refresh2DChildren);
        EventDispatcher.TriggerEvent(DisableAnimator);
        LayerAnimator.Enabled = true;
        yield return AnimatorUtil.WaitForAnimPlayOver(LayerAnimator, state);
        EventDispatcher.TriggerEvent(EnableAnimator);
    }

    private void CloseLittleGame()
    {
        if (IsEnding)
            return;

        // Whoever has clicked the way out goes as well.
        if (PutsBack(game?.GetBelow<IHolder>()) && (Pointers.IsKey || !Mouse.Up(0)))
            return;
        EventDispatcher.TriggerEvent(LoseGameControl);
        if (!moves.Any || Entry is { AsksBeforeLeaving: false })
            EnsureQuitLittleGame();
        else if (CommonlyUseExitView.Instance is { } question)
            question.Open(Entry is { KeepsWhatIsDone: true }, EnsureQuitLittleGame, MinimumExitUI);
    }

    /// <summary>A click has taken something before, which lies where it was now.</summary>
    private static bool PutsBack(IHolder? board)
    {
        var hasHeld = board?.LetGo() == true;
        if (hasHeld)
            PuzzleSounds.Focus();
        return hasHeld;
    }

    private void EnsureQuitLittleGame()
    {
        CommonlyUseExitView.Instance?.Hide();
        animating.Routine = Routines.Run(PlayCloseAnim(), this);
    }

    private IEnumerator PlayCloseAnim()
    {
        while (IsMoving)
            yield return null;

        // Her last move may have solved it while she was being asked.
        if (Entry is null || IsEnding)
        {
            EventDispatcher.TriggerEvent(RecoverGameControl);
            yield break;
        }
        yield return PlayOnLayer("Close");
        LittleGameComplate();
    }

    private static void MinimumExitUI() => CommonlyUseExitView.Instance?.Hide(() => EventDispatcher.TriggerEvent(RecoverGameControl));

    private void LittleGameComplate()
    {
        UIManager.Instance!.CloseUI(type);
    }

    private void DropGame()
    {
        if (game is null)
            return;
        var owed = Entry?.Owed;
        game.Active = false;
        game.Destroy();
        (game, Playing) = (null, null);

        // A puzzle may end or begin anew by its clock, whatever she is asked or reads over it. That goes with it.
        CommonlyUseExitView.Instance?.Hide();
        HelpPanel.BreakOff();
        LittleGameDialogManager.Instance?.BreakOff();
        owed?.Pay();
    }
}
