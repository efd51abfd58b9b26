using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf.LittleGame.Memotip;

/// <summary>The board on which the notes hang, as its direct children.</summary>
public sealed class TipsListView : Component
{
    private MemoTipsManager? _GameManager;

    /// <summary>The save counts them by their order, so new ones are added at the end.</summary>
    private List<MemoTipConfig> _TipsList => field ??= [.. Object.Children.Select(child => child.Get<MemoTipConfig>()).OfType<MemoTipConfig>()];

    public void Show(MemoTipsManager game)
    {
        _GameManager = game;
        Object.Active = true;
    }

    public void OnWidgetClicked(MemoTipConfig note) => _GameManager?.ReadTipDetail(note, _TipsList.IndexOf(note));
}

public sealed class MemoTipConfig : Component, IPointerClick
{
    [RefersTo<LocalizationDefineDefine>] public int TipContentTextId;

    /// <summary>Said and pushed when it has been read for the first time. 0 for none.</summary>
    [RefersTo<DialogDefine>] public int DialogId;

    [RefersTo<EventExDefine>] public int EventId;

    public void OnPointerClick(PointerInfo pointer) => Object.GetAbove<TipsListView>()?.OnWidgetClicked(this);
}

/// <summary>One note, large enough to be read.</summary>
public sealed class TipDetailView : Component
{
    public required UILocalizer TipContent;

    private MemoTipConfig? _CurTipConfig;
    private Debt? owed;

    public void ShowDetail(MemoTipConfig note, bool isPushEvents)
    {
        (_CurTipConfig, owed) = (note, isPushEvents ? EventTreeManager.Instance.Owe([note.EventId], payer: this) : null);
        TipContent.Apply(note.TipContentTextId);
        Object.Active = true;
    }

    protected override void OnCreate() => Object.Need<Page>().OnBack = Close;

    private void Close()
    {
        Object.Active = false;
        if (owed is not null && _CurTipConfig is { DialogId: not 0 and var line })
            EventDispatcher.TriggerEvent(DisplayDialogView, line);
        owed?.Pay();
    }
}
