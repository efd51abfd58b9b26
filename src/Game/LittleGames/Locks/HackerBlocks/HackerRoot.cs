namespace Duskwharf;

/// <summary>
/// A terminal that shows one screen after the other: a start, then each level behind a screen with its number, and at last
/// the success. A lost level is tried again.
/// </summary>
public sealed class HackerRoot : PlainLittleGame, IPointerDown
{
    public List<Template> HackerLevels = [];
    public required Template StartLevel, FaildLevel, SuccessLevel, MiddleLevel;

    /// <summary>Holds the screen that is shown.</summary>
    public required SceneObject CurrentLevelParent;

    public AudioSource? AudioChoose, AudioMove, AudioRefuse;

    /// <summary>What the one key does: with blocks, and on a screen that only says something.</summary>
    [RefersTo<LocalizationDefineDefine>] public int TakeText, GoOnText;

    private static readonly Dictionary<MouseOperKeyMap, Vector2> steps = new()
    {
        [MouseOperKeyMap.AxisLeft] = -Vector2.UnitX,
        [MouseOperKeyMap.AxisRight] = Vector2.UnitX,
        [MouseOperKeyMap.AxisUp] = Vector2.UnitY,
        [MouseOperKeyMap.AxisDown] = -Vector2.UnitY,
    };

    private static readonly MouseOperKeyMap[] playingKeys = [.. steps.Keys, MouseOperKeyMap.Reset];

    // The key of the strip that was pressed since a screen last asked.
    private MouseOperKeyMap? pressed;
    private bool isScreenPressed, isSuccessRead;

    /// <summary>Of the present level, in the list. -1 before the first.</summary>
    public int NormalLevelIndex { get; private set; } = -1;

    public override bool IsMoving => CurrentHackerLevel is { IsReading: false } || base.IsMoving;

    private HackerLevel? CurrentHackerLevel
    {
        get;
        set
        {
            field?.Object.Destroy();
            field = value;

            var isPlayed = value is { MyLevelType: HackerLevel.HackerLevelType.Normal };
            foreach (var key in playingKeys)
                Strip?.GetButtonByKeyMap(key)?.Object.Active = isPlayed;
            Strip?.GetButtonByKeyMap(MouseOperKeyMap.E)?.Object.GetBelow<UILocalizer>()?.Apply(isPlayed ? TakeText : GoOnText);
        }
    }

    private LittleGameMouseOperView? Strip => field ??= Object.GetBelow<LittleGameMouseOperView>();

    /// <summary>What the player wants in this frame. Nothing while something lies over the screens.</summary>
    public HackerInput ReadInput()
    {
        var step = InputControl.ReadStepInUI();
        var input = new HackerInput(
            InputControl.GetAKeyDownInUI() || pressed == MouseOperKeyMap.E,
            InputControl.GetResetKeyUpInUI() || pressed == MouseOperKeyMap.Reset,
            pressed is { } key && steps.TryGetValue(key, out var arrow) ? arrow : step,
            isScreenPressed,
            Mouse.Position);
        (pressed, isScreenPressed) = (null, false);
        return _LoseControl ? default : input;
    }

    /// <summary>A press beside all keys goes on from a screen that only says something, but not the one by which that has come.</summary>
    public void OnPointerDown(PointerInfo pointer) => isScreenPressed |= pointer.Button == PointerButton.Left && !Pointers.PressIsSecond;

    public void ChangeToStart() => InstantiateLevel(StartLevel);

    public void ChangeToFaild() => InstantiateLevel(FaildLevel);

    /// <summary>Whoever comes so far has solved it, and need not say so.</summary>
    public void ChangeToSuccess() => Solve(ShowSuccess());

    /// <summary>To the present level, from its beginning.</summary>
    public void ChangeToNormal() => InstantiateLevel(HackerLevels[NormalLevelIndex]);

    public void ChangeToNext() => ChangeToNormal();

    /// <summary>To the number of the next level, or to the end.</summary>
    public void ChangeToMiddle()
    {
        if (++NormalLevelIndex < HackerLevels.Count)
            InstantiateLevel(MiddleLevel);
        else
            ChangeToSuccess();
    }

    /// <summary>The success has been read.</summary>
    public void CompleteLittleGame() => isSuccessRead = true;

    protected override void OnStart()
    {
        foreach (var key in playingKeys.Append(MouseOperKeyMap.E))
            Strip?.SetButtonOnClickAction(key, () => pressed = key);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Strip?.Initialize();
        ChangeToStart();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        CurrentHackerLevel = null;
    }

    // From the success there is nothing to ask about.
    protected override void OnBKeyDown()
    {
        if (IsSolved)
            CompleteLittleGame();
        else
            base.OnBKeyDown();
    }

    private IEnumerator ShowSuccess()
    {
        InstantiateLevel(SuccessLevel);
        EnableBtn(true);
        yield return Wait.Until(() => isSuccessRead);
        EnableBtn(false);
    }

    private void InstantiateLevel(Template template)
    {
        var made = Templates.Make(template, CurrentLevelParent);
        made.Active = true;
        CurrentHackerLevel = made.Need<HackerLevel>();
    }
}

/// <param name="Press">The pointer was pressed on the screen itself.</param>
/// <param name="Pointer">Where it is.</param>
public readonly record struct HackerInput(bool Confirm, bool Reset, Vector2 Step, bool Press, Vector2? Pointer);
