/*
 * Runs a sliding puzzle from its introduction to its ending. Buttons and mouse pulls both arrive
 * at TryMove, which has LatchBoard.Slide find the slot where the chosen latch would stop;
 * TranslateToTargetPos moves it there, and IsOpen then decides between Solve and giving control
 * back. IsLoseControl is the gate for all of this: it is on during the introduction and each
 * slide. OnGameStarted must have run before any move, since it gathers the pieces and chooses the
 * first latch.
 */
namespace Duskwharf;

/// <summary>
/// Latches that slide from slot to slot until something stops them. It is solved when the targets cover every terminus.
/// </summary>
public sealed class AuxiliaryUnlockMananger : BaseLittleGame
{
    public required Button UpBtn, DownBtn, LeftBtn, RightBtn, SwitchBtn;

    /// <summary>The panel with the buttons.</summary>
    public required SceneObject OperView;

    /// <summary>Lies over the buttons while the game has no control.</summary>
    public required SceneObject Block;

    public required Animator StartAnimator, EndAnimator, GreenNahlockAnimator;
    public AudioSource? AudioMove;

    /// <summary>The board.</summary>
    public required SceneObject GameContent;

    /// <summary>Remembers that the introduction has been seen. 0 for none.</summary>
    [RefersTo<EventExDefine>] public int GameStatuEventID;

    /// <summary>Neither the ending nor the closing text is shown.</summary>
    public bool IsSkipEndAnimation;

    public AuxiliaryUnlockGameFinalTipView? FinalTipView;

    /// <summary>
    /// Speeds are per second, and the acceleration is what is added to them per second: from 1 to 8
    /// at 10 takes 0.7 seconds.
    /// </summary>
    private const float INITIAL_MOVE_SPEED = 1, MAX_MOVE_SPEED = 8, ACCELERATED_SPEED = 10;
    private const float PressSeconds = 0.0725f, NoLineSeconds = 0.75f;

    private Pull pull = new();
    /// <summary>
    /// NahlockArray has the slots and the latches, OperNahlockList the latches alone, in the same
    /// order. That is the order in which SwitchLatch goes through them.
    /// </summary>
    private List<Nahlock> NahlockArray = [], OperNahlockList = [];
    private int index;

    public override bool IsLoseControl
    {
        get => base.IsLoseControl;
        set
        {
            base.IsLoseControl = value;
            Block.Active = value;
        }
    }

    /// <summary>
    /// Going past the last latch leads back to the first: of three, 2 + 1 becomes 0. The board must
    /// have at least one latch, or the lookup throws.
    /// </summary>
    private int Index
    {
        get => index;
        set
        {
            index = value < OperNahlockList.Count ? value : 0;
            CurSelectedNahlock = OperNahlockList[index];
        }
    }

    /// <summary>
    /// The old latch loses the focus before the new one gets it, so choosing the same latch again
    /// leaves it focused.
    /// </summary>
    private Nahlock? CurSelectedNahlock
    {
        get;
        set
        {
            field?.CurStatus = Nahlock.Status.Unfocus;
            field = value;
            value?.CurStatus = Nahlock.Status.Focus;
        }
    }

    public override void StartLittleGame(LittleGameDefine def, int templateId) => SetUp(def, templateId);

    protected override void OnAwake()
    {
        base.OnAwake();
        UpBtn.Clicked.Add(() => TryMove(Direction.Up));
        DownBtn.Clicked.Add(() => TryMove(Direction.Down));
        LeftBtn.Clicked.Add(() => TryMove(Direction.Left));
        RightBtn.Clicked.Add(() => TryMove(Direction.Right));
        SwitchBtn.Clicked.Add(SwitchLatch);
    }

    protected override void GameInitialize()
    {
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, SwitchLatch);
        // Once the event is in Activity the board opens at once. Otherwise OnGameStart plays
        // first, and OnGameStarted sets the event at the end of it.
        if (EventModel.IsIn(GameStatuEventID, EventState.Activity))
            OnGameStarted();
        else
            Routines.Run(OnGameStart(), this);
    }

    /// <summary>
    /// The order matters: Index needs the list that LoadNahlocks fills, and control comes last
    /// because the input code takes for granted that a latch is chosen.
    /// </summary>
    protected override void OnGameStarted()
    {
        EventModel.SetIfAny(GameStatuEventID, EventState.Activity);
        StartAnimator.Object.Active = false;
        GameContent.Active = OperView.Active = true;
        LoadNahlocks();
        Index = 0;
        IsLoseControl = false;
    }

    protected override void GameInputHandle()
    {
        if (LittleGameViewEx.MousePlace is not { } pointer)
            return;
        // A press on a slot begins a pull too. It leaves the choice as it was, so the current
        // latch can be pulled from elsewhere on the board.
        if (Mouse.Down(0) && NahlockArray.Exists(piece => piece.Area.Contains(pointer)))
        {
            if (OperNahlockList.FindIndex(latch => latch.Area.Contains(pointer)) is >= 0 and var taken)
                Index = taken;
            pull.Begin(pointer, CurSelectedNahlock!.Area, CurSelectedNahlock.Area.Size);
        }
        pull.Follow(pointer);
        if (pull.Next(CurSelectedNahlock!.Area.Size) is not { } way)
            return;

        // It slides on by itself, so that one pull is one push.
        pull = new();
        TryMove(way);
    }

    protected override void OnGameReset() { }

    private IEnumerator OnGameStart()
    {
        IsLoseControl = true;
        StartAnimator.Object.Active = true;
        yield return null;
        yield return AnimatorUtil.WaitForAnimPlayOver(StartAnimator, "StarOpen");
        if (Config.DialogTextList is [> 0, ..])
        {
            // The dialog gets OnGameStarted as its callback, so the routine must break off here or
            // the game would be started twice.
            DisplayStartDialog(OnGameStarted);
            yield break;
        }
        yield return Wait.Seconds(NoLineSeconds);
        OnGameStarted();
    }

    private void LoadNahlocks()
    {
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.Refresh2DChildren);
        NahlockArray = Object.AllBelow<Nahlock>();
        OperNahlockList = NahlockArray.FindAll(piece => piece.IsLatch);
    }

    private void SwitchLatch()
    {
        if (!IsLoseControl)
            Index++;
    }

    private void TryMove(Direction direction)
    {
        if (IsLoseControl)
            return;
        // No slot means that the latch cannot move at all that way. The player only hears it and
        // keeps control.
        if (GetTargetLockByDir(direction) is { } slot)
            RunNow(TranslateToTargetPos(slot));
        else
            PuzzleSounds.Wrong();
    }

    private Nahlock? GetTargetLockByDir(Direction direction)
    {
        // The moving latch is in this list as well, but cannot block itself, since Slide looks
        // only at slots ahead of it.
        var latches = OperNahlockList.ConvertAll(latch => latch.Place);
        return LatchBoard.Slide(NahlockArray.FindAll(piece => !piece.IsLatch), latches, CurSelectedNahlock!.Place, direction);
    }

    private IEnumerator TranslateToTargetPos(Nahlock slot)
    {
        var latch = CurSelectedNahlock!;
        IsLoseControl = true;
        yield return Wait.RealSeconds(PressSeconds);
        AudioMove?.Play();
        var speed = INITIAL_MOVE_SPEED;
        // Ends when what is left fits into one step, so the latch never overshoots: at speed 8 and
        // a step of 0.02 seconds, that is within 0.16. It also keeps the division below from
        // meeting a zero.
        while (Vector2.Distance(latch.Place, slot.Place) is var left && left > speed * Clock.Step)
        {
            latch.Object.Position += new Vector3((slot.Place - latch.Place) / left * speed * Clock.Step, 0);
            yield return null;
            speed = Math.Min(speed + ACCELERATED_SPEED * Clock.Step, MAX_MOVE_SPEED);
        }
        // Puts the latch exactly on the slot, since IsAt allows only a tiny difference. Its depth
        // is kept.
        latch.Object.Position = new(slot.Place, latch.Object.Position.Z);
        latch.CurFittedNahlock = slot;
        AudioMove?.Stop();
        // A solved board does not get control back here.
        if (IsOpen())
            Solve(Open());
        else
            IsLoseControl = false;
    }

    /// <summary>
    /// An auxiliary latch on a terminus does not count. It goes by place and not by
    /// CurFittedNahlock, which is set here only after a slide, so a target that has not moved
    /// counts too.
    /// </summary>
    private bool IsOpen() => NahlockArray.TrueForAll(slot => slot.NahlockType != Nahlock.Type.Terminus
        || OperNahlockList.Exists(latch => latch.NahlockType == Nahlock.Type.Target && LatchBoard.IsAt(latch.Place, slot.Place)));

    private IEnumerator Open()
    {
        yield return AnimatorUtil.WaitForAnimPlayOver(GreenNahlockAnimator, "GreenOk");
        if (IsSkipEndAnimation)
            yield break;
        GameContent.Active = false;
        EndAnimator.Object.Active = true;
        yield return AnimatorUtil.WaitForAnimPlayOver(EndAnimator, "End_Loop");
        if (FinalTipView is null)
            yield break;
        // The second line is said only if there are at least three: of 5, 6, 7 it is 6, while 5, 6
        // says nothing. The first belongs to the introduction.
        if (Config.DialogTextList is [_, var second, _, ..])
            yield return LittleGameDialogManager.Instance!.Say(second);
        FinalTipView.Object.Active = true;
        yield return FinalTipView.LiterallyPrint();

        // Her talk box comes to the same place.
        FinalTipView.Object.Active = false;
    }
}
