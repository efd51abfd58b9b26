/*
 * Shows a set of control pages and then hands over to the notice about saving. Open makes the view
 * visible and takes the keys; OnFrame then turns pages on left and right and closes on any key.
 * Closing is a routine: it plays the animation, opens the notice and only then hides the view.
 * TryCloseTip is a slower way to the same Close, which can be called off through IsCloseCancel
 * while it waits.
 */
namespace Duskwharf.OlderViews;

/// <summary>Explains the controls, page by page. Any key leads on to the notice about saving.</summary>
[NeedsStatesIn(nameof(ViewAnimator), "Close")]
public sealed class GameOperationTipsView : SceneSingleton<GameOperationTipsView>
{
    public required SceneObject ViewObject;
    public required Animator ViewAnimator;
    public required OperTipViewSwitchButton CheckLastPageButton, CheckNextPageButton;
    public required OperTipViewSkipButton SkipButton;

    /// <summary>One for each page.</summary>
    public List<OperTipViewIcon> TipViewList = [];

    public InputAutoTip? InputTip;

    /// <summary>
    /// Set while TryCloseTip is on its way, so that SkipView does not start a second close beside
    /// it.
    /// </summary>
    private bool IsCloseStarted;

    public bool IsOpen { get; private set; }

    /// <summary>Stops a close that is about to come.</summary>
    [NotData]
    public bool IsCloseCancel { get; set; }

    /// <summary>Past either end it comes in at the other.</summary>
    [NotData]
    public int CurViewIndex
    {
        get;
        set
        {
            // The old page loses its mark before the index moves. With four pages, going on from 3
            // asks for 4 and lands on 0, and going back from 0 asks for -1 and lands on 3. An
            // unchanged value only marks the page again, which is how OnCreate selects page 0. The
            // list must not be empty.
            if (value != field)
            {
                TipViewList[field].CurStatus = OperTipViewIcon.Status.Normal;
                field = TipViewList.Wrap(value);
            }
            TipViewList[field].CurStatus = OperTipViewIcon.Status.Select;
        }
    }

    public void Open()
    {
        IsCloseStarted = IsCloseCancel = false;
        IsOpen = ViewObject.Active = true;
        InputControl.TakeKeys<GamePlaySystemInput>(ViewObject);
    }

    public void Close()
    {
        // Cleared before the animation, so OnFrame reads no more keys while the view is still
        // visible.
        IsOpen = false;
        RunNow(Closing());
    }

    public void CheckLastView() => CurViewIndex--;

    public void CheckNextView() => CurViewIndex++;

    public void SkipView()
    {
        if (!IsCloseStarted)
            Close();
    }

    /// <summary>Closes a moment later, unless that is cancelled.</summary>
    public IEnumerator TryCloseTip()
    {
        IsCloseStarted = true;
        yield return InputAutoTip.ShowPress(InputTip);
        // Checked after the wait, so a cancel that comes during it still counts.
        if (!IsCloseCancel)
            Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CurViewIndex = 0;
        (CheckLastPageButton.OnClickAction, CheckNextPageButton.OnClickAction, SkipButton.OnclickAciton) = (CheckLastView, CheckNextView, SkipView);
    }

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem() || Keys.Down("left"))
        {
            CheckLastPageButton.SimulateOnclick();
            CheckLastView();
        }
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem() || Keys.Down("right"))
        {
            CheckNextPageButton.SimulateOnclick();
            CheckNextView();
        }
        if (InputControl.AnyKeyDown())
            Close();
    }

    private IEnumerator Closing()
    {
        yield return AnimatorUtil.WaitForAnimPlayOver(ViewAnimator, "Close");
        // Opened before this view goes, so there is no gap between the two. Without an instance
        // the view just hides.
        AutoSaveArchiveTipsView.Instance?.Open();
        ViewObject.Active = false;
    }
}
