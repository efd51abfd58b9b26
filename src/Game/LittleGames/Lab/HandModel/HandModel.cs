namespace Duskwharf;

public enum HandModelControlType
{
    Tip,
    ItemView,
    Text,
}

/// <summary>
/// A hand that reads what it is given. One thing of her bag is the right one, and she keeps it. What the hand has read stays
/// there to be looked at, so she leaves it as she leaves any puzzle.
/// </summary>
[Needs("Root/BG/TipButton/TipButton", "Root/ItemView", "Root/TextView", "Root/Audio_Choose", "Root/Audio_IconPress", "Tips")]
public sealed class HandModel : PlainLittleGame
{
    /// <summary>Inactive until the right thing has been handed in.</summary>
    [RefersTo<EventExDefine>] public int StateEventID;

    [RefersTo<ItemDefine>] public int ItemID;

    /// <summary>Pushed when she goes for the first time after it has read the right thing; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int ExitEventID;

    public LittleGameTip? TipView;

    /// <summary>Both have a state "TipNewOpen".</summary>
    public required Animator SuccessAnimator, FailAnimator;

    /// <summary>Hidden until then; it begins with "HandScanningP1".</summary>
    public required Animator ScanningAnimator;

    private const float PressSeconds = 0.2f;

    private readonly Slot InputTask = new();

    public override bool AsksBeforeLeaving => false;

    [NotData]
    public HandModelControlType MyControlType
    {
        get;
        private set
        {
            field = value;
            MyTipButton.IsFocus = value == HandModelControlType.Tip;
            ItemView.Interactable = value == HandModelControlType.ItemView;
            if (value != HandModelControlType.Text)
                return;
            Object.Need("Root/TextView").Active = true;

            // The reading lies on the paper now.
            TipView?.IsLock = true;
        }
    }

    private HandModelTipButton MyTipButton => field ??= Object.Need<HandModelTipButton>("Root/BG/TipButton/TipButton");

    private HandModelItemView ItemView => field ??= Object.Need<HandModelItemView>("Root/ItemView");

    private bool IsHandedIn => EventModel.Instance.GetEventState(StateEventID) != EventState.InActivity;

    protected override void Open()
    {
        if (IsHandedIn)
            Listen();
        else
            ShowFirstLine(Listen);

        void Listen() => InputTask.Routine = RunNow(InputListen());
    }

    protected override void OnStart()
    {
        MyTipButton.onClick += OpenItemView;
        MyTipButton.onFocus += () => Play("Choose");
        ItemView.onBack += BackToTipView;
        ItemView.onItemClick += OnItemClick;
        ItemView.onItemSelect += () => Play("Choose");
        MyControlType = IsHandedIn ? HandModelControlType.Text : HandModelControlType.Tip;
    }

    protected override void OnDestroying()
    {
        InputTask.Stop();

        // The game may have been loaded between the reading and this.
        if (IsHandedIn && EventModel.Instance.GetEventTriggerCount(ExitEventID) == 0)
            NewEventListener.PushIfAny(ExitEventID);
    }

    private void BackToTipView()
    {
        if (!_IsLock)
            MyControlType = HandModelControlType.Tip;
    }

    private void OpenItemView()
    {
        if (MyControlType != HandModelControlType.Tip)
            return;
        if (HandModelItemView.CanOpen)
            MyControlType = HandModelControlType.ItemView;
        else
            ShowTip();
    }

    private void OnItemClick(HandmodelItem slot)
    {
        if (_IsLock)
            return;
        Play("IconPress");
        slot.PlayPressed();
        if (slot.ItemDef!.ID == ItemID)
        {
            SetLock(true);
            Solve(Accept());
            return;
        }
        FailAnimator.PlayFromStart("TipNewOpen");
        slot.SetWrong();
    }

    private IEnumerator Accept()
    {
        EventModel.Instance.SetEventState(StateEventID, EventState.Activity);
        yield return Wait.Seconds(PressSeconds);
        SuccessAnimator.PlayFromStart("TipNewOpen");
        ScanningAnimator.Object.Active = true;
        while (ScanningAnimator is not { State: "HandScanningP1", Time: > 1 })
            yield return null;

        MyControlType = HandModelControlType.Text;
    }

    private IEnumerator InputListen()
    {
        while (true)
        {
            yield return null;
            if (!TakesInput)
            {
                // In the frame after that: the press that has closed what lay over it is still down.
                yield return Wait.Until(() => TakesInput);
                continue;
            }
            if (TipView is not null && InputControl.GetResetKeyDownInUI())
            {
                yield return HoldForHelp(TipView);
            }
            else if (InputControl.GetAKeyDownInUI() && MyControlType == HandModelControlType.Tip)
            {
                OpenItemView();
            }
            else if (InputControl.GetAKeyDownInUI())
            {
                // Once it has been read, any key does.
                LittleGameViewEx.AskToLeave();
            }
        }
    }

    private void Play(string sound) => Object.Need<AudioSource>("Root/Audio_" + sound).Play();
}
