namespace Duskwharf;

/// <summary>A screen of the terminal. Its texts are typed one after the other, and then its menu appears.</summary>
[Needs("TextParent")]
public sealed class OldUIPanel : Component
{
    /// <summary>The terminal closes once everything has been typed, and pushes the event, if there is one.</summary>
    public bool IsCloseAfterTyping;

    /// <inheritdoc cref="IsCloseAfterTyping"/>
    [RefersTo<EventExDefine>] public int CloseEventID;

    private const float ClosingSeconds = 0.5f;

    private readonly Slot ShowTask = new();
    private bool isHurried;

    public bool IsTyping { get; private set; }

    private List<IShowOldUIText> TextList => field ??= Object.Need("TextParent").AllBelow<IShowOldUIText>(inactiveToo: true);
    private SceneObject? ButtonParent => Object.Find("ButtonParent");

    public void Show()
    {
        if (ShowTask.Running)
            Log.Error("多次重复开启Panel");
        (Object.Active, IsTyping, isHurried) = (true, true, false);
        ButtonParent?.Active = false;
        TextList.ForEach(text => text.Hide());
        ShowTask.Routine = RunNow(ShowText());
    }

    public void Hide()
    {
        ShowTask.Stop();
        Object.Active = false;
    }

    /// <summary>She has read faster than it types.</summary>
    public void ShowAll() => isHurried = true;

    protected override void OnCreate() => Object.Get<Page>()?.OnBack = GoBack;

    // By the last line of its menu, once that is there.
    private void GoBack()
    {
        if (IsTyping)
            ShowAll();
        else
            ButtonParent?.AllBelow<OldUIButtoon>()[^1].Click();
    }

    private IEnumerator ShowText()
    {
        // Whoever leaves before that has left by the menu, too.
        var owed = IsCloseAfterTyping ? EventTreeManager.Instance.Owe([CloseEventID], payer: this) : null;
        foreach (var text in TextList)
        {
            text.Show();
            while (text.IsTyping)
            {
                if (isHurried)
                    text.ShowAll();
                yield return null;
            }
        }
        ButtonParent?.Active = true;
        IsTyping = false;
        if (owed is null)
            yield break;
        yield return Wait.Seconds(ClosingSeconds);
        LittleGameViewEx.ClosePuzzle();
        owed.Pay();
    }
}

/// <summary>An entry of a menu. Its "Text" and "Image" mark it while it is chosen.</summary>
[Needs("Text", "Image")]
public sealed class OldUIButtoon : Component, IPointerDown, IPointerClick
{
    public bool ExitGame;

    /// <summary>Remembers the first visit; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int TargetPannelEventID;

    /// <summary>For the first visit, and for all after it.</summary>
    public OldUIPanel? ChangePannel, BackUpChangePannel;

    /// <summary>Pushed at every click.</summary>
    [RefersTo<EventExDefine>] public List<int> EventIDList = [];

    private OldUIGame? terminal;

    [NotData]
    public bool IsSelected
    {
        get;
        set => field = Object.Need("Text").Active = Object.Need("Image").Active = value;
    }

    public void Click()
    {
        if (terminal is not { } host)
            return;
        EventIDList.ForEach(NewEventListener.Push);
        if (ExitGame)
            host.Exit();
        else
            host.CurrentPanel = NextPanel();
        host.ClickAudio?.Play();
    }

    public void OnPointerDown(PointerInfo pointer) => terminal?.OnButtonSelect(this);

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    protected override void OnActivate()
    {
        IsSelected = false;
        (terminal = OldUIGame.CurrentGame)?.AddActiveButton(this);
    }

    protected override void OnDeactivate() => terminal?.RemoveActiveButton(this);

    private OldUIPanel? NextPanel()
    {
        if (TargetPannelEventID == 0)
            return ChangePannel;
        if (EventModel.Instance.GetEventState(TargetPannelEventID) == EventState.Activity)
            return BackUpChangePannel;
        EventModel.Instance.SetEventState(TargetPannelEventID, EventState.Activity);
        return ChangePannel;
    }
}
