namespace Duskwharf;

/// <summary>Puts things from her bag together into new ones. What has been made may be a part again; some of it ends the game.</summary>
public sealed class PropsSynthesizeManager : DraggingGame
{
    public required PropSelectArea PropArea;
    public required SynthesizeArea SynthesizeArea_;
    public required InquirySystemTip Tips;

    /// <summary>Never offered.</summary>
    [RefersTo<ItemDefine>] public List<int> InvalidItems = [];

    [RefersTo<ItemDefine>] public List<int> CloseGameItems = [];

    private const int NO_SYN_PROP_EVENT_ID = 300389;

    protected override int HelpSeen => 221434;

    public void ShowLine(int dialogID, Action then) => DisplayDialog(dialogID, then);

    protected override void GameInitialize()
    {
        var parts = ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo().FindAll(item => item.CompositeCompleteList is not [] && !InvalidItems.Contains(item.ID));
        if (parts is [])
        {
            LittleGameViewEx.ClosePuzzle();
            NewEventListener.Push(NO_SYN_PROP_EVENT_ID);
            return;
        }
        Tips.Object.Active = false;
        PropArea.InitData(this, parts);
        SynthesizeArea_.InitData(this);
        DisplayStartDialog(OnGameStarted);
    }

    protected override void OnGameReset() => SynthesizeArea_.ClearAdded();
}
