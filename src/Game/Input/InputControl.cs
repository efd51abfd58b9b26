namespace Duskwharf;

/// <summary>
/// The one place through which the game reads input. The current plan answers the queries of its mode of play, and all
/// others get no answer.
/// </summary>
public static partial class InputControl
{
    private static readonly PerWorld<State> state = new(() => new());

    /// <summary>
    /// The plan of whoever lies on top: the newest holder of the keys, or a plan that was written after that. With no holder, it is what
    /// was last written. Leaving the walking plan by writing takes control from the player once, and coming back to it gives that back.
    /// </summary>
    public static InputBase InputPlan
    {
        get
        {
            var (now, top) = (state.Value, FindTop());
            var written = now._InputPlan ??= now._NormalInput;
            return top is null || (written is not NormalInput && now.WrittenAt > top.Number) ? written : top.Plan!;
        }
        set
        {
            var now = state.Value;
            var before = now._InputPlan;
            now.WrittenAt = now.Number++;
            if (before?.GetType() == value.GetType())
                return;
            (now._OldInputPlan, now._InputPlan, now.WrittenInFrame) = (before, value, Clock.FrameCount);
            if (before is null or NormalInput)
                PlayerLoseCtrl(true);
            else if (value is NormalInput)
                PlayerLoseCtrl(false);
        }
    }

    /// <summary>The key that has closed a view in this frame is still down, and must not open the next one.</summary>
    public static bool HasJustChangedPlan => HaveKeysJustMoved || state.Value.WrittenInFrame == Clock.FrameCount;

    public static bool IsNormalInput() => InputPlan.GetType() == typeof(NormalInput);

    public static bool IsBaseInput() => InputPlan.GetType() == typeof(InputBase);

    public static bool AnyKeyDown() => InputBase.AnyKeyDown();

    // A new screen says TakeKeys instead. What these write lasts until the next one.
    public static void ChangeToLastInput() => InputPlan = state.Value._OldInputPlan ?? InputPlan;

    public static void ChangeUIInputEx() => Change(state.Value._UIInput);

    public static void ChangeNormalInputEx() => Change(state.Value._NormalInput);

    public static void ChangeTableInputEx() => Change(state.Value._TableInput);

    public static void ChangeLittleGameInputEx() => Change(state.Value._LittleGameInput);

    public static void ChangeOptionInputEx() => Change(state.Value._OptInput);

    public static void ChangeOptionInput_TalkEx() => ChangeOptionInputEx();

    public static void ChangeInputBaseEx() => Change(state.Value._InputBase);

    public static void ChangeDialogInputEx() => Change(state.Value._DialogInput);

    public static void ChangePlatformGameInputEx() => Change(state.Value._PlatformGameInput);

    public static void ChangeGamePlayInputEx() => Change(state.Value._GamePlayInput);

    public static void ChangeMovieInputEx()
    {
        InputPlan = state.Value._movieInput;
        Log.Info(NoteOf(state.Value._movieInput));
    }

    /// <summary>
    /// The menu direction pressed in this frame. Call it once in every frame: it also asks the two queries without
    /// which the plan would never notice the release, and would answer no second press.
    /// </summary>
    public static Vector2 ReadStepInUI()
    {
        var step = GetAxisDownInUI();
        GetAxisMoveInUI();
        GetAxisUpInUI();
        return step;
    }

    /// <summary>The menu direction that is held, from the frame of its press on. Call it once in every frame.</summary>
    public static Vector2 ReadHeldInUI()
    {
        var step = GetAxisDownInUI();
        var held = GetAxisMoveInUI();
        GetAxisUpInUI();
        return held == Vector2.Zero ? step : held;
    }

    /// <inheritdoc cref="ReadStepInUI"/>
    public static Vector2 ReadStepInUIStartScene()
    {
        var step = GetAxisDownInUIStartScene();
        GetAxisMoveInUIStartScene();
        GetAxisUpInUIStartScene();
        return step;
    }

    /// <inheritdoc cref="ReadStepInUI"/>
    public static Vector2 ReadStepInChapterUI()
    {
        var step = GetAxisDownInChapterUI();
        GetAxisMoveInChapterUI();
        GetAxisUpInChapterUI();
        return step;
    }

    /// <summary>Whether the confirm key has gone down in this frame. Call it once in every frame, as <see cref="ReadStepInUI"/>.</summary>
    public static bool ReadConfirmInUI()
    {
        var isDown = GetAKeyDownInUI();
        GetAKeyMoveInUI();
        GetAKeyUpInUI();
        return isDown;
    }

    /// <summary>Whether the confirm key is down. Call it once in every frame, as <see cref="ReadStepInUI"/>.</summary>
    public static bool ReadHeldConfirmInUI()
    {
        // The plan answers that a key is held only to those who have asked whether it went down.
        var isHeld = GetAKeyDownInUI() | GetAKeyMoveInUI();
        GetAKeyUpInUI();
        return isHeld;
    }

    /// <summary>The direction pushed in this frame on a board or in a puzzle; one at a time.</summary>
    public static Vector2 ReadStepInGamePlaySystem() =>
        GetLeftAxisSingleTimeInGamePlaySystem() ? -Vector2.UnitX
        : GetRightAxisSingleTimeInGamePlaySystem() ? Vector2.UnitX
        : GetUpAxisSingleTimeInGamePlaySystem() ? Vector2.UnitY
        : GetDownAxisSingleTimeInGamePlaySystem() ? -Vector2.UnitY : Vector2.Zero;

    /// <summary>
    /// Has the plan notice which directions have been let go. Whoever does not ask for them in every frame calls it, or the next push
    /// would still count as the last one.
    /// </summary>
    public static void ForgetSteps() => (InputPlan as GamePlaySystemInput)?.IsLeftAxisColdDown();

    private static void Change(InputBase plan)
    {
        InputPlan = plan;
        Debugger.Log(NoteOf(plan));
    }

    private static string NoteOf(InputBase plan) => "切换到" + plan switch
    {
        UIInput => "UI",
        NormalInput => "Normal",
        TableInput => "桌面",
        CLittleGameInput => "小游戏",
        OptionInput => "选项",
        MovieSceneInput => "电影",
        DialogInput => "对话",
        PlatformGameInput => "平台游戏",
        GamePlaySystemInput => "调查系统",
        _ => "无效",
    };

    private sealed class State
    {
        public readonly InputBase _InputBase = new();
        public readonly UIInput _UIInput = new();
        public readonly NormalInput _NormalInput = new();
        public readonly TableInput _TableInput = new();
        public readonly CLittleGameInput _LittleGameInput = new();
        public readonly OptionInput _OptInput = new();
        public readonly MovieSceneInput _movieInput = new();
        public readonly DialogInput _DialogInput = new();
        public readonly PlatformGameInput _PlatformGameInput = new();
        public readonly GamePlaySystemInput _GamePlayInput = new();
        public InputBase? _InputPlan, _OldInputPlan;
        public ControlRequest? LastTop;

        /// <summary>Counts takings and writings, so that the newest of them is known.</summary>
        public int Number;

        public int WrittenAt = -1, WrittenInFrame = -1, MovedInFrame = -1;

        /// <summary>What "StandBy" has told last.</summary>
        public bool IsLossTold;

        public bool IsTimeStopped;

        public double WalksSince = double.MinValue;

        public InputBase PlanOf<TPlan>() => Array.Find<InputBase>(
            [_InputBase, _UIInput, _NormalInput, _TableInput, _LittleGameInput, _OptInput, _movieInput, _DialogInput, _PlatformGameInput, _GamePlayInput],
            static plan => plan.GetType() == typeof(TPlan)) ?? throw new ArgumentException($"{typeof(TPlan).Name} is no plan of the game.");
    }
}
