/*
 * Runs a puzzle in two stages, whose progress is kept in the event GameStageEventID: first the
 * cover opens, then ducts are swapped. Pointer and key clicks both reach OnRetangleClicked, which
 * remembers a first duct and swaps it with a second of the same direction. After each swap all
 * ducts check their ends through Across and Upright, and the game is solved when none fails.
 * IsLoseControl holds input off during the opening and the swaps.
 */
using static Duskwharf.AirVentorRetangle;

namespace Duskwharf;

/// <summary>Ducts behind a cover, two of which change places at a time until all signs agree where they meet.</summary>
[NeedsStates("Cover", "Open")]
public sealed class AirVentorGame : BaseLittleGame, IPairBoard<AirVentorRetangle>
{
    public required AirVentorSignalDic SignalDic;

    /// <summary>The ducts, seen once the cover is off.</summary>
    public required SceneObject SecondStageView;

    public required InquirySystemTip OperTips;
    public AudioSource? AudioRetangleChoose, AudioRetangleSelect, AudioRetangleMove;

    /// <summary>Pixels a second.</summary>
    public float RetangleSpeed = 900;

    /// <summary>Inactive with the cover on, active with it off, complete when it is solved.</summary>
    [RefersTo<EventExDefine>] public required int GameStageEventID;

    private const int DifferentDirectionsTip = 114105;
    private const float CoverSeconds = 0.617f, BoardSeconds = 0.8f, NavigationWidth = 100;

    private List<AirVentorRetangle> _EnergySupplyRetangles = [];
    /// <summary>
    /// The duct picked by the first click, or null. It is separate from the focus, which can move
    /// on while this one waits for its partner.
    /// </summary>
    private AirVentorRetangle? _SelectedRetangle;
    private bool wasSolvedBefore;

    [NotData]
    public AirVentorRetangle? FocusRetangle
    {
        get;
        set
        {
            // Only a focused look is taken back. A picked duct keeps its look when the focus
            // leaves it.
            if (field != value && field is { State: RetangleState.Focus })
                field.State = RetangleState.Normal;
            field = value;
            // A picked duct can have the focus, but it goes on looking picked and no sound is
            // played.
            if (value is null or { State: RetangleState.Selected })
                return;
            AudioRetangleChoose?.Play();
            value.State = RetangleState.Focus;
        }
    }

    /// <summary>
    /// Built at the first read and then kept, so it must not be read before GameInitialize has
    /// filled the list, or it would stay empty.
    /// </summary>
    private List<AirVentorRetangle> Movable => field ??= _EnergySupplyRetangles.FindAll(retangle => retangle.Direction != RetangleDirection.None);

    public override void StartLittleGame(LittleGameDefine def, int templateId)
    {
        SetUp(def, templateId);
        var stage = EventModel.Instance.GetEventState(GameStageEventID);
        // Noted at the start, because the solving swap sets the same state and the question could
        // not be answered afterwards.
        wasSolvedBefore = stage == EventState.Complate;
        if (stage == EventState.InActivity)
        {
            DisplayStartDialog(() => RunNow(PlayOpenAnim()));
            return;
        }
        Object.Need("Cover").Active = false;
        SecondStageView.Active = true;
        OnGameStarted();
    }

    public (SignalType Negative, SignalType Positive)? Across(int slot) => SignalsAt(slot, RetangleDirection.Horizontal);

    public (SignalType Negative, SignalType Positive)? Upright(int slot) => SignalsAt(slot, RetangleDirection.Vertical);

    /// <summary>The first click picks a duct, and the second changes it with another.</summary>
    public void OnRetangleClicked(AirVentorRetangle retangle)
    {
        if (_SelectedRetangle is not { } selected)
        {
            _SelectedRetangle = retangle;
            retangle.State = RetangleState.Selected;
            AudioRetangleSelect?.Play();
        }
        else if (selected == retangle)
        {
            LetGo();
        }
        else if (selected.Direction != retangle.Direction)
        {
            // The first duct stays picked, so the player can go straight on to another partner.
            OperTips.Show(DifferentDirectionsTip);
        }
        else
        {
            RunNow(DoRetangleSwap(selected, retangle));
        }
    }

    /// <summary>
    /// Returns whether there was a picked duct to let go.
    /// </summary>
    public bool LetGo()
    {
        if (IsLoseControl || _SelectedRetangle is not { } selected)
            return false;
        _SelectedRetangle = null;
        // Must come before the focus is set, since that setter leaves a duct in the Selected state
        // as it is.
        selected.State = RetangleState.Normal;
        FocusRetangle = selected;
        return true;
    }

    protected override void GameInitialize()
    {
        IsLoseControl = true;
        // Inactive ducts are included because the board may still be hidden behind the cover.
        _EnergySupplyRetangles = SecondStageView.AllBelow<AirVentorRetangle>(inactiveToo: true);
        _EnergySupplyRetangles.ForEach(retangle => retangle.Initialize(this));
        // Paints the ends for the starting layout. The results are dropped, so only a swap can
        // solve the game.
        _EnergySupplyRetangles.ForEach(retangle => retangle.CheckSingal());
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, ClickFocused);
    }

    protected override void OnGameStarted()
    {
        FocusRetangle = _EnergySupplyRetangles[0];
        IsLoseControl = false;
    }

    protected override void GameInputHandle()
    {
        var way = InputControl.ReadStepInGamePlaySystem();
        // A step that finds a neighbour wins over the key in the same frame. If it finds none, the
        // key is still read.
        if (way != Vector2.Zero && AutoNavigationHelper.InvokeNavigation2(FocusRetangle, Movable, way, NavigationWidth) is { } next)
            FocusRetangle = next;
        else if (InputControl.GetAKeyDownInGamePlaySystem())
            ClickFocused();
    }

    protected override void OnGameReset() { }

    private void ClickFocused()
    {
        if (!IsLoseControl && FocusRetangle is { } focused)
            OnRetangleClicked(focused);
    }

    /// <summary>
    /// Horizontal and vertical ducts number their places separately, so the index alone would be
    /// ambiguous. An empty place gives null, which the rules pass over.
    /// </summary>
    private (SignalType Negative, SignalType Positive)? SignalsAt(int slot, RetangleDirection direction) =>
        _EnergySupplyRetangles.Find(retangle => retangle.PositionIndex == slot && retangle.Direction == direction) is { } found ? (found.NegativeSignal, found.PositiveSignal) : null;

    private IEnumerator PlayOpenAnim()
    {
        IsLoseControl = true;
        Object.Need<Animator>("Cover").Play("Open");
        yield return Wait.Seconds(CoverSeconds);
        SecondStageView.Active = true;
        yield return Wait.Seconds(BoardSeconds);
        // Set before the dialog, so a start from here on goes straight to the ducts.
        EventModel.Instance.SetEventState(GameStageEventID, EventState.Activity);
        DisplayDialog(Config.DialogTextList.ElementAtOrDefault(1), OnGameStarted);
    }

    private IEnumerator DoRetangleSwap(AirVentorRetangle first, AirVentorRetangle second)
    {
        (first.State, second.State) = (RetangleState.Normal, RetangleState.Normal);
        IsLoseControl = true;
        AudioRetangleMove?.Play();
        var (from, to) = (first.Object.LocalPosition, second.Object.LocalPosition);

        // Over all others while they move.
        first.Object.SetLast();
        second.Object.SetLast();
        // Compares exactly, and so relies on MoveTowards stopping on its target. Both ducts cover
        // the same distance: 90 pixels at 900 a second and a step of 0.02 take five rounds of 18.
        while (first.Object.LocalPosition != to || second.Object.LocalPosition != from)
        {
            var step = RetangleSpeed * Clock.Step;
            first.Object.LocalPosition = Mathx.MoveTowards(first.Object.LocalPosition, to, step);
            second.Object.LocalPosition = Mathx.MoveTowards(second.Object.LocalPosition, from, step);
            yield return null;
        }
        (first.PositionIndex, second.PositionIndex) = (second.PositionIndex, first.PositionIndex);
        _SelectedRetangle = null;
        // The second duct was set to Normal above, so the setter accepts it and gives it the
        // focused look.
        FocusRetangle = second;
        // Counts all failures instead of stopping at the first, because CheckSingal also repaints
        // the ends, and ducts left out would show old results. The places must have been exchanged
        // by now.
        if (_EnergySupplyRetangles.Count(retangle => !retangle.CheckSingal()) > 0)
        {
            IsLoseControl = false;
            yield break;
        }
        // Takes the focused look off the solved board. Control is not given back on this path.
        second.State = RetangleState.Normal;
        EventModel.Instance.SetEventState(GameStageEventID, EventState.Complate);
        Solve(events: wasSolvedBefore ? [] : null);
    }
}
