/*
 * Runs the puzzle on a queue of button presses and a count of moving chains. A click by key or
 * pointer only enqueues the focused button; OnFrame takes one out while the count is zero, and
 * Apply gives the chains new lengths. Each chain that changes reports its start and its arrival
 * through OnChainMoves, and the last arrival is when the answer is compared and the game closes as
 * solved. OnCreate has to come first, since it gathers the chains and buttons and links them to
 * the game.
 */
using Duskwharf.LittleGame.UI.Widget;

namespace Duskwharf;

/// <summary>
/// Hanging chains of one to five links' length, and buttons that lengthen some of them. One that grows past five begins again
/// at one.
/// </summary>
public sealed class ChainGame : PanelGame
{
    public AdaptableUIButton? CloseButton;
    public AudioSource? AudioChainsMove;

    /// <summary>Units a second.</summary>
    public float ChainsSpeed = 0.7f;

    /// <summary>Pushed when it is solved; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int GamePassPushEventID;

    /// <summary>Complete once it is solved. Then its chains hang as they were left.</summary>
    [RefersTo<EventExDefine>] public int IsGamePassedEventID;

    /// <summary>A length for each chain.</summary>
    public List<int> CorrectAnswer = [];

    // What has been clicked, maybe while chains still moved.
    private readonly Queue<ChainsCtrlButton> asked = [];

    private List<Chains> ChainsList = [];
    private List<ChainsCtrlButton> OperButtons = [];
    private int UpdatingChainsNum, focus;

    public bool IsMoving => UpdatingChainsNum > 0;

    public override bool IsAtAMove => IsMoving;

    [NotData]
    public int ButtonIndex
    {
        get => focus;
        set
        {
            if (value != focus)
            {
                OperButtons[focus].CurrentState = ThreeSpriteButton.State.Normal;
                focus = OperButtons.Wrap(value);
                AudioBtnChoose?.Play();
            }
            OperButtons[focus].CurrentState = ThreeSpriteButton.State.Focus;
        }
    }

    /// <summary>
    /// Goes by position, so CorrectAnswer needs an entry for each chain. CurrentLength is already
    /// the goal while a chain still moves, which is why OnChainMoves asks only when all have
    /// arrived.
    /// </summary>
    public bool IsGamePassed() => ChainsList.Index().All(chain => chain.Item.CurrentLength == CorrectAnswer[chain.Index]);

    /// <summary>Applies the focused button as soon as all chains hang still. One without lengths puts them back.</summary>
    public void OnButtonClicked() => asked.Enqueue(OperButtons[focus]);

    private void Apply(ChainsCtrlButton button)
    {
        AudioBtnClicked?.Play();
        var offsets = button.ChainsLengthOffset;
        foreach (var (index, chain) in ChainsList.Index())
        {
            // An index past the end of the offsets gives 0, and 0 leaves the chain alone. On the
            // button that puts them back, a chain already at its initial length falls through to
            // that 0 and does not move.
            if (offsets is [] && chain.CurrentLength != chain.InitialLength)
                chain.ChangeTo(chain.InitialLength);
            else if (offsets.ElementAtOrDefault(index) is > 0 and var offset)
                chain.ChangeTo(chain.CurrentLength + offset);
        }
    }

    public void OnChainMoves(bool moves)
    {
        // With two chains the count goes 1, 2, 1, 0. The sound starts at the first 1, the test of
        // moves keeps it from starting again at the second, and only 0 gets past the return below.
        UpdatingChainsNum += moves ? 1 : -1;
        if (moves && UpdatingChainsNum == 1)
            AudioChainsMove?.Play();
        if (IsMoving)
            return;
        AudioChainsMove?.Stop();
        if (!IsGamePassed())
            return;
        PuzzleSounds.Solved();
        CloseGame();
        EventModel.SetIfAny(IsGamePassedEventID, EventState.Complate);
        NewEventListener.PushIfAny(GamePassPushEventID);
    }

    protected override void OnOpening()
    {
        ButtonIndex = 0;
        // Clicks still waiting from the last time it was open would otherwise be applied now.
        asked.Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ChainsList = GameView.AllBelow<Chains>(inactiveToo: true);
        OperButtons = GameView.AllBelow<ChainsCtrlButton>(inactiveToo: true);
        OperButtons.ForEach(button => button.HostGame = this);
        var isPassed = EventModel.IsIn(IsGamePassedEventID, EventState.Complate);
        // Initialize sets the height without OnChainMoves, so a puzzle already solved shows its
        // answer without being solved again.
        foreach (var (index, chain) in ChainsList.Index())
            chain.Initialize(this, isPassed ? CorrectAnswer[index] : chain.InitialLength);
        CloseButton?.OnPointerClickAction = CloseGame;
    }

    protected override void OnFrame()
    {
        if (!GameView.Active)
            return;
        if (!IsMoving && asked.TryDequeue(out var next))
            Apply(next);
        var button = OperButtons[focus];
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            ButtonIndex--;
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            ButtonIndex++;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            button.CurrentState = ThreeSpriteButton.State.Pressed;
        else if (InputControl.GetAKeyUpInGamePlaySystem())
            Release(button);
        else if (!IsMoving && InputControl.GetBKeyDownInGamePlaySystem())
            CloseGame();
    }

    private void Release(ChainsCtrlButton button)
    {
        // If the focus has moved since the key went down, the button now focused is not Pressed
        // and the release does nothing.
        if (button.CurrentState != ThreeSpriteButton.State.Pressed)
            return;
        button.CurrentState = ThreeSpriteButton.State.Focus;
        OnButtonClicked();
    }
}

public sealed class Chains : Component
{
    /// <summary>The part that moves.</summary>
    public required SceneObject TargetRect;

    /// <summary>The same chain where it hangs in the level.</summary>
    public SceneObject? InTheFrame;

    public int InitialLength = 1;

    private const int MAX_LENGTH = 5;
    private const float LENGTH_UNIT = 0.35f;

    private readonly Slot LengthChangeTask = new();
    private ChainGame? HostGame;

    public int CurrentLength { get; private set; }

    private float Height
    {
        get => TargetRect.LocalPosition.Y;
        set
        {
            TargetRect.LocalPosition = TargetRect.LocalPosition with { Y = value };
            InTheFrame?.LocalPosition = InTheFrame.LocalPosition with { Y = value };
        }
    }

    public void Initialize(ChainGame game, int length)
    {
        (HostGame, CurrentLength) = (game, length);
        Height = HeightOf(length);
    }

    /// <summary>Past the longest, it begins again at the shortest. To the length that it has, it goes once around.</summary>
    public void ChangeTo(int length)
    {
        var last = CurrentLength;
        // One subtraction is enough while the offset is at most five: from 4, an offset of 3 gives
        // 7 and so 2. Move ends only at a length from 1 to 5, so the result has to lie there.
        CurrentLength = length > MAX_LENGTH ? length - MAX_LENGTH : length;
        HostGame!.OnChainMoves(true);
        LengthChangeTask.Routine = RunNow(Move(last));
    }

    private static float HeightOf(int length) => (MAX_LENGTH - length) * LENGTH_UNIT;

    private IEnumerator Move(int length)
    {
        // Passes through each length in between. From 4 to 2 it visits 5, 1 and 2, so the height
        // goes to 0, up to 1.4 and down to 1.05. The test stands at the end so that a goal equal
        // to the start still makes the full round.
        do
        {
            length = length % MAX_LENGTH + 1;
            var goal = HeightOf(length);
            while (Height != goal)
            {
                Height = Mathx.MoveTowards(Height, goal, HostGame!.ChainsSpeed * Clock.Step);
                yield return null;
            }
        }
        while (length != CurrentLength);
        HostGame!.OnChainMoves(false);
    }
}

public sealed class ChainsCtrlButton : ThreeSpriteButton, IPointerEnter, IPointerUp
{
    public required Image TargetGraphic;

    /// <summary>For each chain, by how much it grows. Empty on the button that puts them back.</summary>
    public List<int> ChainsLengthOffset = [];

    [NotData]
    public ChainGame? HostGame { get; set; }

    /// <summary>
    /// The sibling index serves as the index into OperButtons, so the buttons have to be the first
    /// children of one parent, in the order in which OnCreate finds them.
    /// </summary>
    public void OnPointerEnter(PointerInfo pointer) => HostGame?.ButtonIndex = Object.SiblingIndex;

    public override void OnPointerDown(PointerInfo pointer)
    {
        HostGame?.ButtonIndex = Object.SiblingIndex;
        base.OnPointerDown(pointer);
    }

    public void OnPointerUp(PointerInfo pointer)
    {
        // If keys moved the focus away in between, the button is Normal by now and the click is
        // dropped; OnButtonClicked would queue whichever button has the focus.
        if (CurrentState != State.Pressed)
            return;
        CurrentState = LastState;
        HostGame?.OnButtonClicked();
    }

    protected override void Show(Sprite? sprite) => TargetGraphic.Sprite = sprite ?? TargetGraphic.Sprite;
}
