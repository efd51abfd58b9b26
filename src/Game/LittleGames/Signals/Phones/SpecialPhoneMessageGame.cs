namespace Duskwharf;

/// <summary>
/// A phone that keeps its messages and marks the new ones. What is thought of a message comes when its page is left, and may
/// end the look at the phone.
/// </summary>
public sealed class SpecialPhoneMessageGame : PhoneList<PhoneMessageItem, PhoneMessageView>
{
    public const int MAX_ITEM_VIEW_NUM = 3;

    /// <summary>With either, all entries stay in sight.</summary>
    public bool IsHorizontalNavigation, IsAutoNavigation;

    /// <summary>Pushed whichever way the phone is put down.</summary>
    [RefersTo<EventExDefine>] public int GameClosePushEventID;

    // What ends the look at the phone has been read, and others are still new: her word on it waits for them.
    private PhoneMessageView? last;

    public void OnHiddenItemClicked(HiddenMessageItem item)
    {
        if (_OpenView is null)
            Open(item.DetailView);
    }

    protected override void GameInitialize()
    {
        base.GameInitialize();
        foreach (var item in Items)
            item.ReadStateTips?.Active = !item.DetailView.IsReaded;
    }

    protected override void OnSelected(int before)
    {
        if (!IsHorizontalNavigation && !IsAutoNavigation)
            MoveWindow(before, ItemIndex);
        CurSelectedItem?.State = PhoneEntry.ItemState.Focus;
    }

    protected override void OnItemClicked(PhoneMessageItem item)
    {
        Open(item.DetailView);
        item.ReadStateTips?.Active = false;
    }

    protected override void OnClosed(PhoneMessageView page)
    {
        if (page.IsReaded || page.DialogID == 0)
            return;
        if (page.IsCloseGameAfterDialog && Items.Exists(item => item.DetailView is { IsReaded: false, ReadStateEventID: not 0, DialogID: not 0 } other && other != page))
        {
            last = page;
            return;
        }
        DisplayDialog(page.DialogID, () =>
        {
            ReadPages.OnRead(page.ReadStateEventID, page.IsCloseGameAfterDialog, page.PushEventID);
            if (last is not null && last != page)
                OnClosed(last);
        });
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        NewEventListener.PushIfAny(GameClosePushEventID);
    }

    private void MoveWindow(int from, int to)
    {
        if (to > from && to >= MAX_ITEM_VIEW_NUM)
            (Items[to - MAX_ITEM_VIEW_NUM].Object.Active, Items[to].Object.Active) = (false, true);
        else if (to < from && from >= MAX_ITEM_VIEW_NUM)
            (Items[from].Object.Active, Items[from - MAX_ITEM_VIEW_NUM].Object.Active) = (false, true);
    }
}

public sealed class PhoneMessageItem : PhoneEntry
{
    public required PhoneMessageView DetailView;

    /// <summary>Marks it as new.</summary>
    public SceneObject? ReadStateTips;
}

public sealed class PhoneMessageView : ScrollingPage
{
    /// <summary>"Activity" once it has been read and thought about; 0 for one that never is.</summary>
    [RefersTo<EventExDefine>] public int ReadStateEventID;

    /// <summary>Said when the page is left; 0 for nothing.</summary>
    [RefersTo<DialogDefine>] public int DialogID;

    /// <summary>Pushed after that line; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int PushEventID;

    /// <summary>She puts the phone down after that line.</summary>
    public bool IsCloseGameAfterDialog;

    private const float SecondsPerNotch = 0.2f;

    public bool IsReaded => ReadPages.IsRead(ReadStateEventID);

    protected override void OnFrame()
    {
        base.OnFrame();
        ContentRT.SlideIn(ViewRT, -Mouse.Wheel * ScrollWheelSpeed * SecondsPerNotch);
    }
}

/// <summary>Something on the phone that is no entry of the list. Only a pointer finds it.</summary>
public sealed class HiddenMessageItem : Component, IPointerClick
{
    public required SpecialPhoneMessageGame HostGame;
    public required PhoneMessageView DetailView;

    public void OnPointerClick(PointerInfo pointer)
    {
        if (pointer.Button == PointerButton.Left && !HostGame.IsLoseControl)
            HostGame.OnHiddenItemClicked(this);
    }
}

/// <summary>Makes a phone's screen as high as what it shows.</summary>
public sealed class PhoneScreenAdapter : Component
{
    private const float Gap = 12;

    private Rect _SelfRT = null!;
    private List<Rect> _Childs = [];

    public void DoAdapt() => _SelfRT.Height = _Childs.Sum(child => child.Height) + Gap * (_Childs.Count - 1);

    protected override void OnCreate()
    {
        (_SelfRT, _Childs) = (Object.Rect, [.. Object.Children.Select(child => child.Rect)]);
        DoAdapt();
    }

    protected override void OnFrame() => DoAdapt();
}
