namespace Duskwharf;

/// <summary>A screen of the terminal. Its texts are typed one after the other, and then its menu appears.</summary>
[Needs("TextParent", "Block")]
public sealed class OldUIPanel : Component
{
    /// <summary>The terminal closes once everything has been typed, and pushes the event, if there is one.</summary>
    public bool IsCloseAfterTyping;

    /// <inheritdoc cref="IsCloseAfterTyping"/>
    [RefersTo<EventExDefine>] public int CloseEventID;

    private const float ClosingSeconds = 0.5f;

    private readonly Slot ShowTask = new();
    private bool isHurried;

    [NotData]
    public bool IsTyping
    {
        get;
        private set => Object.Need("Block").Active = field = value;
    }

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

    // Where it types, a click shows the rest. The last line of a menu leads back, and the key that confirms is for the menu, too.
    protected override void OnCreate()
    {
        Object.Need("Block").Add<EventTrigger>().On(UiEvent.PointerClick, ShowAll);
        if (Object.Get<Page>() is { } page)
            (page.OnBack, page.OnConfirm) = (ButtonParent!.AllBelow<OldUIButtoon>(inactiveToo: true)[^1].Click, static () => { });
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

    [NotData]
    public bool IsSelected
    {
        get;
        set => field = Object.Need("Text").Active = Object.Need("Image").Active = value;
    }

    public void Click()
    {
        if (OldUIGame.CurrentGame is not { } host)
            return;
        EventIDList.ForEach(NewEventListener.Push);
        if (ExitGame)
            host.Exit();
        else
            host.CurrentPanel = NextPanel();
        host.ClickAudio?.Play();
    }

    public void OnPointerDown(PointerInfo pointer) => OldUIGame.CurrentGame?.OnButtonSelect(this);

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    protected override void OnActivate()
    {
        IsSelected = false;
        OldUIGame.CurrentGame?.AddActiveButton(this);
    }

    protected override void OnDeactivate() => OldUIGame.CurrentGame?.RemoveActiveButton(this);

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
