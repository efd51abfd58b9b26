/*
 * Offers the languages as items and stores the one that is chosen. The items' callbacks and the
 * polling in OnFrame both set CurItem, and a choice ends in OnItemClick, which changes the setting
 * and hides the view. Login hears of it from OnClosed, not at the click.
 */
namespace Duskwharf;

/// <summary>Asks for the language at the very first start.</summary>
[Needs("Audio_Choose", "Audio_Press")]
[NeedsStates("", "Open", "Close")]
public sealed class LanguageSelectUI : AnimatedView
{
    private List<LanguageSelectItem> ActiveItemList = [];

    private LanguageSelectItem? CurItem
    {
        get;
        set
        {
            if (Highlight.Move(ref field, value, static (item, isLit) => item.IsSelected = isLit))
                Object.Need<AudioSource>("Audio_Choose").Play();
        }
    }

    public void OnItemSelect(LanguageSelectItem item) => CurItem = item;

    public void OnItemClick(LanguageSelectItem item)
    {
        // Tested here as well as in OnFrame, because an item can call this without passing through
        // there.
        if (Lock)
            return;
        Object.Need<AudioSource>("Audio_Press").Play();
        GameSettingManager.Instance.Change(settings => settings.Language = (int)item.Language);
        Hide();
    }

    protected override void OnStart()
    {
        ActiveItemList = Object.AllBelow<LanguageSelectItem>();
        foreach (var item in ActiveItemList)
            (item.onSelect, item.onClick) = (OnItemSelect, OnItemClick);
        // Comes after the callbacks are set, so that they can hear this selection. There must be
        // at least one item, or the index throws.
        ActiveItemList[0].Select();
    }

    protected override void OnFrame()
    {
        if (Lock)
            return;
        if (InputControl.GetAKeyDownInUIStartScene())
            CurItem?.Click();
        else
            CurItem = ActiveItemList.Step(CurItem, InputControl.ReadStepInUIStartScene());
    }

    protected override void OnClosed() => Login.Instance?.OnLanguageSelected();
}
