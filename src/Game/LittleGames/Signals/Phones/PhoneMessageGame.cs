/*
 * Plays a phone's kept calls from a list that shows three at a time. OnStartup collects the
 * buttons that are available, the pointer selects one by entering it, and a click or PickUp takes
 * it out of the list, shows its message and speaks its line. Going back, after a question if there
 * is one, selects the first call left, or solves the game when there is none. Scrolling reads the
 * window back from which buttons are active, so whatever switches a button on or off also moves
 * the window.
 */
namespace Duskwharf;

/// <summary>The calls that a phone has kept. Each is heard once, and after the last one there is nothing more to hear.</summary>
[Needs("Root/MessageParent", "Root/ButtonParent", "Root/UpDown/UpButton", "Root/UpDown/DownButton", "Root/Button_Audio", "Root/Back_Audio")]
public sealed class PhoneMessageGame : PlainLittleGame
{
    /// <summary>Leads from a message to the list, if the player says yes to <see cref="OutUI"/>.</summary>
    public Button? BackButton;

    public LittleGameExitView? OutUI;

    private const int WindowSize = 3;

    private readonly List<PhoneMessageGameButton> ButtonList = [], ActiveButtonList = [];
    private PhoneMessageGameButton? _CurrentButton;
    private PhoneMessageGameMessage? _CurrentMessage;

    private SceneObject MessageParent => Object.Need("Root/MessageParent");
    private SceneObject ButtonParent => Object.Need("Root/ButtonParent");

    private LittleGameVirtualButton UpButton => field ??= Object.Need<LittleGameVirtualButton>("Root/UpDown/UpButton");
    private LittleGameVirtualButton DownButton => field ??= Object.Need<LittleGameVirtualButton>("Root/UpDown/DownButton");

    /// <summary>
    /// 0 before anything was selected, and -1 once the current button has been opened and so has
    /// left the list.
    /// </summary>
    private int SelectedIndex => _CurrentButton is null ? 0 : ActiveButtonList.IndexOf(_CurrentButton);

    // Whatever was heard can be heard again.
    public override bool AsksBeforeLeaving => false;

    /// <summary>Whoever picks up the receiver hears the call that is chosen, or else the first.</summary>
    public void PickUp()
    {
        // A call leaves ActiveButtonList as it is opened, so one that was heard is not found here
        // even if it is still marked as selected. With an empty list nothing happens.
        if ((ActiveButtonList.Find(static button => button.IsSelect) ?? ActiveButtonList.FirstOrDefault()) is { } chosen)
            OnButtonClick(chosen);
    }

    protected override void OnStartup()
    {
        base.OnStartup();
        ButtonList.AddRange(ButtonParent.AllBelow<PhoneMessageGameButton>());
        foreach (var button in ButtonList)
            (button.onClick, button.onSelect) = (OnButtonClick, OnButtonSelect);
        // Availability is read once, here: a call whose event becomes active later does not join
        // the list.
        ActiveButtonList.AddRange(ButtonList.FindAll(button => button.IsAvailable));
        ShowWindow(0);
        UpButton.onClick += OnUpButtonClick;
        DownButton.onClick += OnDownButtonClick;
        BackButton?.Clicked.Add(OnBackButtonClick);
        MessageParent.Need<Page>().OnBack = OnBackButtonClick;
    }

    private void OnButtonSelect(PhoneMessageGameButton button)
    {
        if (button.IsSelect)
            return;
        _CurrentButton?.IsSelect = false;
        (_CurrentButton = button).IsSelect = true;
        PlayAudio("Root/Button_Audio");
    }

    private void OnButtonClick(PhoneMessageGameButton button)
    {
        if (_LoseControl)
            return;
        PlayAudio("Root/Button_Audio");
        _CurrentMessage = button.TargetMessage;
        _CurrentMessage.Object.Active = true;
        button.Object.Active = false;
        // Nothing puts it back while the game runs, and GoBack takes the emptied list as the sign
        // that the puzzle is solved.
        ActiveButtonList.Remove(button);
        ShowMessage(true);
        ShowLine(_CurrentMessage.DialogID);
    }

    // Whether she may go is settled as she asks. Her yes counts also while the question still fades.
    private void OnBackButtonClick()
    {
        // The message is held in a local, so that the answer, which comes later, closes the one
        // that was asked about.
        if (IsSolved || !InputControl.IsOnTop(MessageParent) || _CurrentMessage is not { } message)
            return;
        if (OutUI is not { } question)
        {
            GoBack(message);
            return;
        }
        question.Open();
        question.SetPositiveBtnAction(() =>
        {
            question.Hide();
            GoBack(message);
        });
        question.SetNegativeBtnAction(question.Hide);
    }

    private void GoBack(PhoneMessageGameMessage message)
    {
        message.Object.Active = false;
        _CurrentMessage = null;
        if (ActiveButtonList is [var first, ..])
        {
            OnButtonSelect(first);

            // What was opened has left gaps, and maybe nothing at all to scroll by.
            ShowWindow(0);
            PointerSteering.LeadTo(first.Object);
        }
        ShowMessage(false);
        PlayAudio("Root/Back_Audio");
        if (ActiveButtonList is [])
            Solve();
    }

    private void OnUpButtonClick()
    {
        if (ActiveButtonList is [])
            return;
        // The first active button is the top of the window; with none active, -1 becomes 0. With
        // five calls and 1 to 3 in sight, start goes from 1 to 0, and a selection at 3, now below
        // the window, moves to 2.
        var start = Math.Max(ActiveButtonList.FindIndex(button => button.Object.Active), 0);
        if (start > 0)
            ShowWindow(--start);
        if (SelectedIndex > start + WindowSize - 1)
            OnButtonSelect(ActiveButtonList[start + WindowSize - 1]);
    }

    private void OnDownButtonClick()
    {
        if (ActiveButtonList is [])
            return;
        // The last active button is the bottom of the window. With five calls and 0 to 2 in sight,
        // end goes from 2 to 3, the window becomes 1 to 3, and a selection at 0 moves to 1.
        var end = ActiveButtonList.FindLastIndex(button => button.Object.Active);
        // Here the window stays where it is. With two calls, end is 1 and the limit below is -1,
        // which SelectedIndex can't fall short of, so the list is not read at a negative index.
        if (end < 1 || end == ActiveButtonList.Count - 1)
            end = ActiveButtonList.Count - 1;
        else
            ShowWindow(++end - (WindowSize - 1));
        if (SelectedIndex < end - (WindowSize - 1))
            OnButtonSelect(ActiveButtonList[end - (WindowSize - 1)]);
    }

    private void ShowWindow(int start)
    {
        // Positions count only the calls not yet opened. With five of them and start at 1, those
        // at 1 to 3 are on; the up arrow shows because 1 > 0, and the down arrow because 4 < 5.
        for (var i = 0; i < ActiveButtonList.Count; i++)
            ActiveButtonList[i].Object.Active = i >= start && i < start + WindowSize;

        // An arrow that leads nowhere isn't there.
        UpButton.Object.Active = start > 0;
        DownButton.Object.Active = start + WindowSize < ActiveButtonList.Count;
    }

    private void ShowMessage(bool isOpen)
    {
        // The arrows are hidden through their common parent, which leaves their own active flags
        // as ShowWindow set them.
        ButtonParent.Active = UpButton.Object.Parent!.Active = !isOpen;
        MessageParent.Active = isOpen;
    }

    private void PlayAudio(string path) => Object.Need<AudioSource>(path).Play();
}

/// <summary>
/// A line of the list that only reports the pointer: what selecting and opening mean is up to the
/// game that sets the two handlers, and without them nothing happens.
/// </summary>
public sealed class PhoneMessageGameButton : Component, IPointerEnter, IPointerClick
{
    /// <summary>The message is there once this event is "Activity"; 0 for one that always is.</summary>
    [RefersTo<EventExDefine>] public int MessageStateEventID;

    public required PhoneMessageGameMessage TargetMessage;
    public Sprite? NormalSprite, HighlightSprite;

    public Action<PhoneMessageGameButton>? onSelect { private get; set; }
    public Action<PhoneMessageGameButton>? onClick { private get; set; }

    /// <summary>
    /// A call whose event has moved on to another state, such as Complate, is not available either.
    /// </summary>
    public bool IsAvailable => MessageStateEventID == 0 || EventModel.Instance.GetEventState(MessageStateEventID) == EventState.Activity;

    [NotData]
    public bool IsSelect
    {
        get;
        // Stores the value and changes the picture in one step. It does not touch the other
        // buttons; OnButtonSelect clears the old one first.
        set => Object.Need<Image>().Sprite = (field = value) ? HighlightSprite : NormalSprite;
    }

    public void OnPointerEnter(PointerInfo pointer) => onSelect?.Invoke(this);

    public void OnPointerClick(PointerInfo pointer) => onClick?.Invoke(this);
}

[Needs("Buttons/UpButton", "Buttons/DownButton", "ScrollRect/View/Content")]
public sealed class PhoneMessageGameMessage : Component
{
    /// <summary>Units a second.</summary>
    public float MoveSpeed = 50;

    /// <summary>Said as it opens.</summary>
    [RefersTo<DialogDefine>] public int DialogID;

    private SceneObject Buttons => field ??= Object.Need("Buttons");
    private Rect Text => field ??= Object.Need("ScrollRect/View/Content").Rect;
    private Rect View => field ??= Object.Need("ScrollRect/View").Rect;

    protected override void OnCreate()
    {
        // The handlers read MoveSpeed at each press, so a later change to it takes effect. Up is
        // the negative direction.
        Object.Need<LittleGameVirtualButton>("Buttons/UpButton").onPress += () => Move(-MoveSpeed);
        Object.Need<LittleGameVirtualButton>("Buttons/DownButton").onPress += () => Move(MoveSpeed);
    }

    // On a short one there is nothing to press but the receiver.
    protected override void OnFrame()
    {
        // Compared each frame, so the buttons follow a text or window whose height changes.
        Buttons.Active = Text.Height > View.Height;
        Text.PullIn(View);
    }

    /// <summary>
    /// At 50 units a second, a step of 0.02 seconds moves the text by 1 unit.
    /// </summary>
    private void Move(float speed) => Text.SlideIn(View, speed * Clock.Step);
}
