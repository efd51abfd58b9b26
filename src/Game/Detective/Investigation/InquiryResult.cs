/*
 * Carries one clue from hidden to found to read. OnStartup switches off what the save does not
 * list as found and puts the rest back. OnAcquire handles a new find: directly through Take, or,
 * for the result of a group, through Merge, which plays the joining first and then calls Take.
 * Take writes the record, starts Describe and pushes the events; Report then tells the view, once
 * for each find, by way of isReportDue. The pointer methods open the description and mark the clue
 * as read.
 */
using static Duskwharf.GameEvent.InquiryGameSystem;

namespace Duskwharf;

/// <summary>A clue on a picture, or a fragment of one. It is hidden until it has been found; then it can be read.</summary>
[NeedsStates("", "ChoiceDef", "Choice", "ChoiceOpen", "ChoiceClose", "New State")]
public sealed class InquiryResult : InquirySystemWidget, IPointerDown, IPointerExit, IPointerClick
{
    public Type ResultType;
    [RefersTo<LocalizationDefineDefine>] public int DescribeLocalID;
    [RefersTo<EventExDefine>] public List<int> EventIds = [];
    public required Image ImageIcon;
    public required Sprite NormalSprite, PressedSprite;

    /// <summary>Shown until it has been read.</summary>
    public SceneObject? NewTag;

    /// <summary>Its part of the progress bar. With 0 it is worked out.</summary>
    public float ProgressWeight;

    private const float TipSeconds = 1, SettleSeconds = 0.115f, MergeSeconds = 0.35f, FlightStep = 100;

    private readonly Slot AcquireAnimTask = new(), describing = new();
    private bool isReportDue;

    public enum Type
    {
        Fragment,
        Complete,
    }

    /// <summary>
    /// The order matters: ViewStatus passes on everything from Normal upward to the merged clue,
    /// while UnSet and Hide stay with the clue itself.
    /// </summary>
    public enum Status
    {
        UnSet,
        Hide,
        Normal,
        OnFoucs,
        UnFocus,
        Magnify,
    }

    /// <summary>What the save calls it: its place among its siblings, after that of its group.</summary>
    public string ID => field ??= MyCombinationAgent is null ? $"{Object.SiblingIndex}" : $"{Object.Parent!.SiblingIndex}{Object.SiblingIndex}";

    public CombinationAgent? MyCombinationAgent => field ??= Object.GetAbove<CombinationAgent>();

    public bool IsAlreadyGetted => Record?.AcquireListNew.Contains(ID) == true;

    public bool IsAlreadyRead => Record?.ReadedList.Contains(ID) == true;

    /// <summary>
    /// A weight set by hand wins, then the group's share. A lone Complete clue gets an equal part,
    /// 0.125 when ClewCount is 8, and a lone Fragment gets 0.
    /// </summary>
    public float Weight => ProgressWeight != 0 ? ProgressWeight
        : MyCombinationAgent is { } agent ? agent.ShareOf(this)
        : ResultType == Type.Complete ? 1f / View.ClewCount : 0;

    [NotData]
    public override bool IsSelected
    {
        get;
        set
        {
            if (field != value)
                ViewStatus = (field = value) ? Status.OnFoucs : Status.UnFocus;
        }
    }

    /// <summary>What has become part of another clue passes its look on to that one.</summary>
    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            // The merged clue's setter asks the same question, so a look climbs level by level
            // until no higher clue has been found. This clue's own status stays as it was.
            if (value >= Status.Normal && StandsForIt is { } merged)
            {
                merged.ViewStatus = value;
                return;
            }
            field = value;
            Look(value);
        }
    }

    private static InquirySystemManager Manager => InquirySystemManager.Instance!;

    private InquiryGameView View => field ??= Object.GetAbove<InquiryGameView>()!;

    private InquiryGameStruct? Record => View.ArchiveData;

    private bool IsMergedResult => MyCombinationAgent is { } agent && agent.CombinationResult == this;

    /// <summary>
    /// A group's result may itself be of type Fragment, as a part for the next level, so it is
    /// ruled out here.
    /// </summary>
    private bool IsFragmentOfAgent => ResultType == Type.Fragment && MyCombinationAgent is not null && !IsMergedResult;

    private InquiryResult? StandsForIt
    {
        get
        {
            // A group's result looks one level up, a plain part at the result of its own group.
            // Either counts only once found, and next != this keeps the ViewStatus setter from
            // calling itself without end.
            var next = IsMergedResult ? MyCombinationAgent!.NextLevelAgent?.CombinationResult : MyCombinationAgent?.CombinationResult;
            return next is { IsAlreadyGetted: true } && next != this ? next : null;
        }
    }

    private Animator MyAnimator => field ??= Object.Get<Animator>() ?? Object.Child(0).Need<Animator>();

    /// <param name="callback">Called once its events have been pushed.</param>
    public void OnAcquire(Action? callback = null)
    {
        if (IsMergedResult)
        {
            AcquireAnimTask.Routine = Routines.Run(Merge(callback), View);
            return;
        }
        Take(callback);
        if (IsFragmentOfAgent)
            MyCombinationAgent!.AcquiredFragmentCount++;
    }

    /// <summary>Flies to the middle of the screen, with its whole group.</summary>
    public void StartFinalCompound() => Routines.Run(Fly(MyCombinationAgent?.Object ?? Object), View);

    public void ShowPressed(bool isPressed) => ImageIcon.Sprite = isPressed ? PressedSprite : NormalSprite;

    public void OnPointerDown(PointerInfo pointer)
    {
        // An open description lies over the picture too, so it is let through separately; another
        // clue can then be pressed without closing it.
        if (Manager is { IsUIOpened: false, IsLoseControl: false } or { ClewInfoView.Object.Active: true })
            ShowPressed(true);
    }

    public void OnPointerExit(PointerInfo pointer) => ShowPressed(Manager.CurOpenInquiryResult == this);

    public void OnPointerClick(PointerInfo pointer)
    {
        // The sprite doubles as the mark of a press: leaving the clue puts NormalSprite back, and
        // a click is then ignored.
        if (ImageIcon.Sprite != PressedSprite || Manager.CurOpenInquiryResult == this)
            return;
        Manager.OpenClewInfo(this);
        if (!IsAlreadyRead)
            Record!.ReadedList.Add(ID);
        NewTag?.Active = false;
    }

    protected override void OnCreate()
    {
        if (IsFragmentOfAgent)
            MyCombinationAgent!.FragmentList.Add(this);
    }

    protected override void OnActivate()
    {
        // Describe activates a fresh find and plays its own states, so the resting pose is only
        // for clues already reported.
        if (IsAlreadyGetted && !isReportDue)
            MyAnimator.Play("ChoiceDef");
    }

    protected override void OnStartup()
    {
        NewTag?.Active = !IsAlreadyRead;
        if (!IsAlreadyGetted)
        {
            Object.Active = false;
            return;
        }
        // Found before its startup came: Take has already listed it and Describe will report it,
        // so going on would enter it twice.
        if (isReportDue)
            return;
        // A group's result counts as a part of the next level, a plain part for its own group.
        // Once the higher clue is found, the part is hidden and not listed, but the view is still
        // told of it.
        var agent = IsMergedResult ? MyCombinationAgent!.NextLevelAgent : MyCombinationAgent;
        if (ResultType == Type.Fragment && agent?.CombinationResult.IsAlreadyGetted == true)
        {
            ViewStatus = Status.Hide;
        }
        else
        {
            View.AcquiredInquiryResults.Add(this);
            if (ResultType == Type.Fragment)
                agent?.AcquiredFragmentCount += 1;
        }
        View.OnResultAcquire(this, isLoadArchive: true);
    }

    // Whoever leaves right after a find keeps it.
    protected override void OnDeactivate() => Report();

    private void Look(Status status)
    {
        if (status == Status.Hide)
            Object.Active = false;
        if (status is Status.OnFoucs or Status.UnFocus)
            Object.Child(0).Find("ArrowTip")?.Active = status == Status.OnFoucs;
        var state = status switch
        {
            Status.Normal => "ChoiceDef",
            Status.OnFoucs => "ChoiceOpen",
            Status.UnFocus => "ChoiceClose",
            Status.Magnify => "Choice",
            _ => "",
        };
        // Skipped while switched off; OnActivate later starts a found clue at ChoiceDef, whatever
        // was asked for here.
        if (state != "" && Object.ActiveInScene)
            MyAnimator.Play(state);
    }

    private void Take(Action? callback)
    {
        // Noted at once: one of the events may save.
        isReportDue = true;
        Record!.AcquireListNew.Add(ID);
        describing.Routine = Routines.Run(Describe(), this);
        View.CurProgress += Weight;
        View.AcquiredInquiryResults.Add(this);
        EventIds.ForEach(NewEventListener.Push);
        callback?.Invoke();
        Manager.IsLoseControl = false;
    }

    private IEnumerator Describe()
    {
        Object.Active = true;
        MyAnimator.PlayFromStart("New State");
        Manager.ClewInfoTipsView.Open(DescribeLocalID);
        yield return Wait.Seconds(TipSeconds);
        if (View.CurInputMode == InquiryGameView.InputMode.Investigating)
        {
            MyAnimator.Play("ChoiceClose");
            yield return Wait.Seconds(SettleSeconds);
        }
        Report();
    }

    private void Report()
    {
        if (!isReportDue)
            return;
        // Cleared first, so that a deactivation during the call below cannot report a second time.
        isReportDue = false;
        View.OnResultAcquire(this, isLoadArchive: false);
    }

    private IEnumerator Merge(Action? callback)
    {
        var agent = MyCombinationAgent!;
        agent.PlayMergeAnim();
        EventDispatcher.TriggerEvent(OnNextLevelCombination, agent);
        // From here until Take the lens is hidden and IsPlayable is false, so neither the close
        // button nor the cancel key can end the picture halfway.
        Manager.IsLoseControl = true;
        yield return Wait.Seconds(MergeSeconds);
        agent.OnFragmentCombination();
        if (View.CurInputMode == InquiryGameView.InputMode.FittingClew)
            View.CurFocusUIWidget = this;
        Take(callback);
    }

    private IEnumerator Fly(SceneObject flying)
    {
        Vector2 end = new(Screen.Width / 2, Screen.Height / 2);
        // Ends only on exact equality, so MoveTowards must land on the end point. From 950 away,
        // with Clock.Sixtieths at 1, that is nine steps of 100 and one of 50.
        while (flying.Position.XY != end)
        {
            yield return null;
            flying.Position = flying.Position.WithXY(Mathx.MoveTowards(flying.Position.XY, end, FlightStep * Clock.Sixtieths));
        }
        View.OnGearFragmentCombination();
        flying.Active = false;
    }
}
