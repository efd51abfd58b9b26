/*
 * Lists the mission groups on the left of a two-part view and details one mission of the chosen
 * group. Show calls Fill, which rebuilds the rows from the model and opens the first group. After
 * that OnLateFrame reads the input: Choose changes the group and may start a scroll, Turn changes
 * the mission within it, and both end in ShowMission, which refills the panel. While a scroll runs
 * it takes over the frame, and input waits until it is done.
 */
namespace Duskwharf.OlderViews;

/// <summary>
/// All missions by their groups, over the whole screen. Up and down choose a group, left and right one of its missions. Only the
/// console opens it.
/// </summary>
[Needs("Scroll View/ViewPort/Content", "Arrow/TopArrow", "Arrow/BottomArrow", "MissionGroupInfo/MissionIng/Next/Left", "MissionGroupInfo/MissionIng/Next/Right")]
public sealed class MissionNewView : ManagedView
{
    /// <summary>Has bools "IsOpen" and "IsClose".</summary>
    public required Animator MyAnimator;

    public required Template MisItem;

    private const float HideSeconds = 0.15f, _MoveSpeed = 10;

    /// <summary>
    /// Runs parallel to groups: the same index means the same group in both, and _CurIndex points
    /// into both.
    /// </summary>
    private readonly List<MissionItem> _Items = [];
    private List<(MissionGourpDefine Group, List<int> Received)> groups = [];
    private int _CurIndex, _PageCodeCurIndex;
    /// <summary>
    /// Null when no scroll is running. _MoveDt is its progress from 0 to 1.
    /// </summary>
    private (float From, float To)? move;
    private float _MoveDt;

    public MissionNewView() => MyIsUIMask = true;

    private Rect _Content => Object.Need("Scroll View/ViewPort/Content").Rect;

    private Bounds Window => Object.Need("Scroll View").Rect.Bounds;

    private MissionGroupInfoView _GroupInfoView => Object.Need<MissionGroupInfoView>("MissionGroupInfo");

    public override void Show(bool isPlayTween, object[] param)
    {
        IsActive = Object.Active = true;
        InputControl.TakeKeys<UIInput>(this);
        Fill();
        Animate(isOpen: true);
    }

    /// <summary>Shown again meanwhile, it stays.</summary>
    public override void Hide(bool isPlayTween)
    {
        IsActive = false;
        Animate(isOpen: false);
        // IsActive is read when the delay ends, not now, so a Show in between leaves the object
        // active.
        Later(HideSeconds, () => Object.Active = IsActive, nameof(Hide));
    }

    protected override void OnCreate()
    {
        // The index is read at the click, so each press steps from the current choice. Choose and
        // Turn reject what lies past the ends.
        Bind("Arrow/BottomArrow", () => Choose(_CurIndex + 1));
        Bind("Arrow/TopArrow", () => Choose(_CurIndex - 1));
        Bind("MissionGroupInfo/MissionIng/Next/Left", () => Turn(_PageCodeCurIndex - 1));
        Bind("MissionGroupInfo/MissionIng/Next/Right", () => Turn(_PageCodeCurIndex + 1));

        void Bind(string path, Action action) => Object.Need<Button>(path).Clicked.Add(action);
    }

    protected override void OnLateFrame()
    {
        if (move is var (from, to))
        {
            // With a Clock.Step of 0.02 the progress grows by 0.2 a frame, so a scroll takes about
            // five frames. The cap at 1 makes it end on the target and not beyond.
            _MoveDt = Math.Min(1, _MoveDt + Clock.Step * _MoveSpeed);
            _Content.AnchoredPosition = _Content.AnchoredPosition with { Y = float.Lerp(from, to, _MoveDt) };
            move = _MoveDt < 1 ? move : null;
            return;
        }
        if (!IsActive || !InputControl.HasKeys(Object))
            return;
        if (InputControl.GetBKeyUpInUI())
        {
            UIManager.Instance!.HideCurUI();
            return;
        }
        if (Mouse.WheelSteps != 0)
            Choose(_CurIndex - Math.Sign(Mouse.WheelSteps));
        var step = InputControl.ReadStepInUI();
        // The stronger axis wins, so a slanted push does one thing only. On a tie, such as (0.7,
        // 0.7), the group changes.
        if (Math.Abs(step.X) > Math.Abs(step.Y))
            Turn(_PageCodeCurIndex + Math.Sign(step.X));
        else if (step.Y != 0)
            Choose(_CurIndex - Math.Sign(step.Y));
        ShowArrows();
    }

    private static float MiddleOf(MissionItem item) => item.Object.Rect.Bounds.Center.Y;

    private void Animate(bool isOpen)
    {
        MyAnimator.SetBool("IsClose", !isOpen);
        MyAnimator.SetBool("IsOpen", isOpen);
    }

    private void Fill()
    {
        // Rows of the last showing go back to the pool first, or they would stay in the list
        // beside the new ones.
        _Items.ForEach(static item => SceneObjectPool.Instance.ReleaseObject(item.Object));
        _Items.Clear();
        (_CurIndex, move) = (0, null);
        var model = MissionModel.Instance;
        // Missions with sort index -1 are left out, and the rest run from the highest index down:
        // 3, -1, 5 gives the missions with 5 and 3, so page 0 shows the one with 5.
        groups = model.GetAllPullMission().ConvertAll(group =>
            (group, group.MissionList.Where(id => model.GetPullMissionSortIndex(id) != -1).OrderByDescending(model.GetPullMissionSortIndex).ToList()));
        foreach (var (index, (group, _)) in groups.Index())
        {
            var item = SceneObjectPool.Instance.GetObject(MisItem, Vector3.Zero)!.Need<MissionItem>();
            item.Object.SetParent(_Content.Object, keepWorld: false);
            item.Object.SetLast();
            item.SetIndex(index);
            item.SetClick(Choose);
            // The first row starts as chosen, to agree with _CurIndex being 0.
            item.SetInfo(LocalizationManager.Instance.GetCurLocal(group.Name), model.IsComplateGroup(group.ID), model.IsNewByGroup(group.ID), index == 0);
            _Items.Add(item);
        }
        if (_Items is not [])
            ShowMission(0);
    }

    /// <summary>
    /// The page must be a valid index into the received missions of the group. Turn checks this,
    /// while Fill and Choose pass 0.
    /// </summary>
    private void ShowMission(int page)
    {
        _PageCodeCurIndex = page;
        var ((group, received), info) = (groups[_CurIndex], _GroupInfoView);
        // Cleared here because SetMisInfo returns early when there is no row, and would leave the
        // old lines.
        info.ClearMisNode();
        info.SetGroupInfo(LocalizationManager.Instance.GetCurLocal(group.Description), MissionModel.Instance.IsComplateGroup(group.ID));
        info.SetMisInfo(MissionModel.Instance.GetNormalMission(received[page]), received[page]);
        info.SetPageCode(page, received.Count);
    }

    private void Turn(int page)
    {
        // With no groups the default tuple has a null list, so nothing happens. Pages do not wrap.
        if (groups.ElementAtOrDefault(_CurIndex).Received is { } received && page >= 0 && page < received.Count)
            ShowMission(page);
    }

    private void Choose(int index)
    {
        if (index == _CurIndex || index < 0 || index >= _Items.Count)
            return;
        // The old row is reset while _CurIndex still points to it.
        _Items[_CurIndex].SetChoose(false);
        _Items[_CurIndex = index].SetChoose(true);
        ShowMission(0);
        ScrollToChosen();
    }

    /// <summary>By the distance to the neighbour, if the chosen one sticks out of the window.</summary>
    private void ScrollToChosen()
    {
        var (chosen, window) = (_Items[_CurIndex].Object.Rect.Bounds, Window);
        // Y grows upwards. A row sticking out at the top looks for the next row below it, one at
        // the bottom for the nearest row above. With the chosen centre at 300 and the neighbour at
        // 240, the content moves by -60, that is one row down.
        var neighbour = chosen.Max.Y > window.Max.Y ? _Items.Skip(_CurIndex + 1).FirstOrDefault(item => MiddleOf(item) < chosen.Min.Y)
            : chosen.Min.Y < window.Min.Y ? _Items.Take(_CurIndex).LastOrDefault(item => MiddleOf(item) > chosen.Max.Y)
            : null;
        if (neighbour is null)
            return;
        var start = _Content.AnchoredPosition.Y;
        (move, _MoveDt) = ((start, start + MiddleOf(neighbour) - chosen.Center.Y), 0);
    }

    private void ShowArrows()
    {
        var window = Window;
        // A row counts as hidden once its middle is past the edge of the window, so one that is
        // cut by less than half brings up no arrow.
        Object.Need("Arrow/TopArrow").Active = _Items.Take(_CurIndex).Any(item => MiddleOf(item) > window.Max.Y);
        Object.Need("Arrow/BottomArrow").Active = _Items.Skip(_CurIndex + 1).Any(item => MiddleOf(item) < window.Min.Y);
    }
}
