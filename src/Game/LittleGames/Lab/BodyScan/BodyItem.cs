namespace Duskwharf;

/// <summary>A spot of the body.</summary>
public sealed class BodyItem : PressedItem
{
    /// <summary>Marks it as unread.</summary>
    public SceneObject? ReadStateTips;

    public required BodyDetailView DetailView;

    /// <summary>Seen only when everything else has been read: what ends the puzzle would keep the rest from her.</summary>
    public bool ComesLast;

    public void Initialize(BodyScanningGame game)
    {
        (CanBeUsed, OnClicked) = (() => !game.IsLoseControl, () => game.OnMessageItemClicked(this));
        DetailView.Initialize(game);
        ReadStateTips?.Active = !DetailView.IsReaded;
    }
}

/// <summary>What is found there. Once it has been read and thought about, it is put away in silence.</summary>
public sealed class BodyDetailView : Component
{
    public required AdaptableUIButton CloseButton;

    /// <summary>"Activity" once it has been read; 0 for one that never is.</summary>
    [RefersTo<EventExDefine>] public int ReadStateEventID;

    /// <summary>Said when it is put away; 0 for nothing, and then it is never read.</summary>
    [RefersTo<DialogDefine>] public int DialogID;

    /// <summary>Pushed after that line; 0 for none.</summary>
    [RefersTo<EventExDefine>] public int PushEventID;

    /// <summary>The puzzle is over after that line.</summary>
    public bool IsCloseGameAfterDialog;

    private BodyScanningGame HostGame = null!;

    public bool IsReaded => ReadPages.IsRead(ReadStateEventID);

    public void Initialize(BodyScanningGame game)
    {
        HostGame = game;
        Object.Need<Page>().OnBack = CloseButton.OnPointerClickAction = Close;
    }

    private void Close()
    {
        Object.Active = false;
        HostGame.CheckingItem = null;
        if (!IsReaded && DialogID != 0)
            HostGame.Say(DialogID, OnRead);
    }

    private void OnRead()
    {
        ReadPages.OnRead(ReadStateEventID, IsCloseGameAfterDialog, PushEventID);
        HostGame.ShowSpots();
    }
}
