/*
 * Draws one item with its icon, count and animations, and passes clicks on to the list that owns
 * the slot. Reset has to come before each Show: it empties the slot and takes away the click
 * handler of the item before, while Show only adds one. Two short tasks follow the animations: one
 * takes the item off the list of new ones, the other settles the look after a wrong use. Reset
 * stops both.
 */
namespace Duskwharf;

/// <summary>One slot of an item list. Its waits are real time, since the game stands while she looks through her things.</summary>
public sealed class UseItemView : Component
{
    private const float MarkSeconds = 0.5f;

    /// <summary>A floating box with name and description.</summary>
    public ItemInfoAdapter? ItemInfo;

    private readonly Slot RemoveNewItemTask = new(), UseWrongAnimTask = new();

    private Image Icon => field ??= Object.Need<Image>("Icon");

    private Text Count => field ??= Object.Need<Text>("Count");

    public UIButton GetUIButton() => Object.Need<UIButton>();

    public void Show(ItemDefine item, Action onClick)
    {
        SetIcon(item.ItemIcon);
        SetCount(ItemManager.Instance.GetItemCount(item.ID));
        // The list holds one entry for each change and one showing takes away one, so an item
        // gained twice is marked at two showings.
        if (ItemManager.Instance.GetNewAddItems().Contains(item.ID))
            PlayNewAnimation(item.ID);
        GetUIButton().AddListerner(onClick);
        GetUIButton().SetOpenState = true;
        SetClickable(true);
    }

    public void Reset()
    {
        // A slot reset within the half second leaves its item on the list of new ones, and the
        // mark appears again next time.
        RemoveNewItemTask.Stop();
        var button = GetUIButton();
        button.SetNotUpdate(true);
        button.SetNormalState = true;
        button.RemoveAllListerner();
        SetClickable(Icon.Object.Active = Count.Object.Active = false);
        HideInfo();
        PlayDefAim();
    }

    public void SetIcon(string spriteName) => (Icon.Sprite, Icon.Object.Active) = (SpriteAltasManager.Find(spriteName), true);

    /// <summary>
    /// A single item shows no number: 1 hides the text, 3 gives "×3".
    /// </summary>
    public void SetCount(int count) => (Count.Content, Count.Object.Active) = ($"×{count}", count >= 2);

    public void SetName(string text) => ItemInfo?.SetName(text);

    public void SetDescription(string text) => ItemInfo?.SetDescription(text);

    public void ShowInfo() => ShowBox(true);

    public void HideInfo() => ShowBox(false);

    public void PlayNewAnimation(int itemId)
    {
        Play("ClueUseAni");
        RemoveNewItemTask.Routine = RunNow(Afterwards(() => ItemManager.Instance.RemoveNewAddItems(itemId)));
    }

    public void PlayUseAnimation() => Play("UseTp");

    public void PlayDefAim()
    {
        UseWrongAnimTask.Stop();
        Play("ClueUseDefAni");
    }

    public void PlayWrongDefAnim() => Play("ClueAniWrongDef");

    public void PlayWrongUseAnim()
    {
        Play("ClueAniWrong");
        // The wrong look stays after this until PlayDefAim, which also stops the wait so that it
        // cannot bring the look back.
        UseWrongAnimTask.Routine = RunNow(Afterwards(PlayWrongDefAnim));
    }

    private static IEnumerator Afterwards(Action action)
    {
        yield return Wait.RealSeconds(MarkSeconds);
        action();
    }

    private void SetClickable(bool isClickable)
    {
        GetUIButton().IsCanClick = isClickable;
        // The key target goes with the button, so that an empty slot is no target for the keys
        // either.
        Object.Get<KeyTarget>()?.Enabled = isClickable;
    }

    private void ShowBox(bool isShown)
    {
        Object.Find("ArrowTip")?.Active = isShown;
        ItemInfo?.Object.Active = isShown;
    }

    private void Play(string state)
    {
        // A request to an inactive slot is dropped and not made up for later, so the slot has to
        // be switched on first.
        if (Object.ActiveInScene)
            Object.Need<Animator>().PlayFromStart(state);
    }
}
