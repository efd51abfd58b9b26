/*
 * Lets two blocks at a time change places until every lamp finds the lower value on its left.
 * Begin numbers the blocks by their order in the list and hands them its callbacks. The first
 * click holds a block, a second on the same one lets it go, and one on another starts Exchange
 * with input locked. Exchange lifts, slides and lowers the two, swaps their CurIndex and has the
 * lamps judge again. BlockList itself is never reordered: CurIndex alone tells where a block
 * stands.
 */
namespace Duskwharf;

/// <summary>
/// A row of blocks whose order is hidden. A lamp between two places shows whether the blocks on them are in the right order.
/// Two at a time change places, until every lamp is content.
/// </summary>
[Needs("AudioChoose", "AudioPress", "AudioMove")]
public sealed class SortingGame : ItemGateGame, IPairBoard<SortingGameBlock>
{
    public required SceneObject BlockParent, SignalParent;

    /// <summary>Seconds in which two blocks change places.</summary>
    public float ExchangeTotalTime = 1;

    private const float LiftSeconds = 0.5f;

    private readonly Slot ExchangeTask = new();
    private List<SortingGameBlock> BlockList = [];
    private List<SortingGameSignal> SignalList = [];

    private SortingGameBlock? FirstSelectBlock
    {
        get;
        set => Highlight.Move(ref field, value, static (block, isLit) => block.IsSelected = isLit);
    }

    private SortingGameBlock? FocusBlock
    {
        get;
        set => Highlight.Move(ref field, value, static (block, isLit) => block.IsFocus = isLit);
    }

    /// <summary>
    /// Relies on the results that the last UpdateSignals left in the lamps, so it has to come after
    /// that.
    /// </summary>
    public bool CheckSuccess() => SignalList.TrueForAll(signal => signal.IsRight);

    /// <summary>
    /// True if a block was held, so that the caller can tell whether there was anything to let go.
    /// </summary>
    public bool LetGo()
    {
        var isHeld = FirstSelectBlock is not null;
        FirstSelectBlock = null;
        return isHeld;
    }

    protected override void Begin()
    {
        BlockList = BlockParent.AllBelow<SortingGameBlock>(inactiveToo: true);
        SignalList = SignalParent.AllBelow<SortingGameSignal>();
        foreach (var (index, block) in BlockList.Index())
        {
            block.CurIndex = index;
            block.onClick = OnBlockClick;
            block.onSelected = OnBlockSelect;
            block.Object.Active = true;
        }
        UpdateSignals();
        // Needs at least one block.
        FocusBlock = BlockList[0];
    }

    /// <summary>
    /// Looks blocks up by CurIndex, as their order in the list says nothing after the first
    /// exchange. Each index that a lamp names must belong to a block.
    /// </summary>
    private void UpdateSignals()
    {
        foreach (var signal in SignalList)
            signal.SetBlock(At(signal.LeftBlockIndex), At(signal.RightBlockIndex));

        SortingGameBlock At(int place) => BlockList.Find(block => block.CurIndex == place)!;
    }

    private void OnBlockSelect(SortingGameBlock block)
    {
        FocusBlock = block;
        Object.Need<AudioSource>("AudioChoose").Play();
    }

    private void OnBlockClick(SortingGameBlock block)
    {
        if (!TakesInput)
            return;
        if (block == FirstSelectBlock)
        {
            LetGo();
            return;
        }
        Object.Need<AudioSource>("AudioPress").Play();
        if (FirstSelectBlock is not { } first)
        {
            FirstSelectBlock = block;
            return;
        }
        SetLock(true);
        // Let go before the move, so that the first block doesn't look pressed on its way and the
        // next click starts a new pair.
        FirstSelectBlock = null;
        ExchangeTask.Routine = RunNow(Exchange(first, block));
    }

    private IEnumerator Exchange(SortingGameBlock first, SortingGameBlock second)
    {
        // Only the frame goes out; FocusBlock keeps its block, so the frame can come back at the
        // end.
        FocusBlock?.IsFocus = false;
        first.Lift();
        second.Lift();
        Object.Need<AudioSource>("AudioMove").Play();
        yield return Wait.Seconds(LiftSeconds);

        var (from, to) = (first.Object.Position, second.Object.Position);
        // The share is capped at 1, so both land exactly. With 1 second and steps of 0.4 it runs
        // 0.4, 0.8, 1.
        for (var passed = 0f; passed <= ExchangeTotalTime;)
        {
            passed += Clock.Step;
            var share = Math.Min(1, passed / ExchangeTotalTime);
            (first.Object.Position, second.Object.Position) = (Vector3.Lerp(from, to, share), Vector3.Lerp(to, from, share));
            yield return null;
        }
        first.Object.Need<Animator>().Play("Down");
        second.Object.Need<Animator>().Play("Down");
        yield return Wait.Seconds(LiftSeconds);

        (first.CurIndex, second.CurIndex) = (second.CurIndex, first.CurIndex);
        // Comes after the swap of CurIndex, or the lamps would judge the old order.
        UpdateSignals();
        if (CheckSuccess())
        {
            Solve();
            // Leaves without unlocking input or lighting the frame again; only a failed try does
            // both.
            yield break;
        }
        SetLock(false);
        FocusBlock?.IsFocus = true;
    }
}

[NeedsStates("", "Up", "Down")]
public sealed class SortingGameBlock : Component, IPointerEnter, IPointerDown, IPointerClick
{
    /// <summary>Lower ones belong to the left.</summary>
    public int Value;

    public Sprite? FocusSprite, PressSprite, FocusPressSprite;

    /// <summary>Where it stands now.</summary>
    [NotData]
    public int CurIndex { get; set; }

    [NotData]
    public Action<SortingGameBlock>? onClick { get; set; }

    [NotData]
    public Action<SortingGameBlock>? onSelected { get; set; }

    [NotData]
    public bool IsSelected
    {
        get;
        set
        {
            field = value;
            CheckState();
        }
    }

    [NotData]
    public bool IsFocus
    {
        get;
        set
        {
            field = value;
            CheckState();
        }
    }

    /// <summary>Above all others, to be moved.</summary>
    public void Lift()
    {
        // This changes the order among its siblings, which does no harm to the puzzle, since
        // places are kept in CurIndex.
        Object.SetLast();
        Object.Need<Animator>().Play("Up");
    }

    // Else the frame would stay on the last one pressed, while arrows take the pointer elsewhere.
    public void OnPointerEnter(PointerInfo pointer) => onSelected?.Invoke(this);

    public void OnPointerDown(PointerInfo pointer) => onSelected?.Invoke(this);

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke(this);

    /// <summary>
    /// Both flags share one picture, so each setter comes here. With neither set, null takes the
    /// override away.
    /// </summary>
    private void CheckState() => Object.Need<Image>("Image").OverrideSprite = (IsFocus, IsSelected) switch
    {
        (true, true) => FocusPressSprite,
        (true, false) => FocusSprite,
        (false, true) => PressSprite,
        _ => null,
    };
}

/// <summary>A lamp between two places.</summary>
[NeedsStates("", "RightDef", "WrongDef", "Wrong_Right", "Right_Wrong")]
public sealed class SortingGameSignal : Component
{
    public int LeftBlockIndex, RightBlockIndex;

    public bool IsRight { get; private set; }

    public void SetBlock(SortingGameBlock left, SortingGameBlock right)
    {
        // Equal values count as wrong whichever way round they stand.
        IsRight = left.Value < right.Value;
        var lamp = Object.Need<Animator>();
        // A lamp that already rests in the right state is left alone. Otherwise it plays the
        // change from the opposite state, so 2 and 5 after 5 and 2 gives Wrong_Right.
        if (!lamp.IsIn(IsRight ? "RightDef" : "WrongDef"))
            lamp.Play(IsRight ? "Wrong_Right" : "Right_Wrong");
    }
}
