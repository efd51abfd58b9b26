using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// A cat is looked over with one tool after the other. It stands in the level, where a <see cref="CatExamineEntranceObject"/>
/// opens it, and it closes when each tool has been used once: how the cat takes it decides nothing.
/// </summary>
[NeedsStates("View", "CatExamineGameClose")]
public sealed class CatExamineGame : SceneSingleton<CatExamineGame>
{
    public required SceneObject GameView;
    public required LittleGameDialogView DialogView;

    /// <summary>Explains it, the first time.</summary>
    public required LittleGameTipView TipView;

    public required Animator ViewAnimator;
    public required Image CatIconGraphic;
    public required CatExamineEmojiView EmojiFeedback;
    public required Text TextItemDescription;
    public required CatExamineValueBar CatExamineValueBar;
    public required CatExamineResultBar CatExamineResultBar;

    /// <summary>In the order in which they are shown.</summary>
    public List<CatExamineItemView> ItemList = [];

    private const int CalmCat = 50;
    private const float CloseSeconds = 0.333f;

    private CatExamineDataDefine CurDataDefine = new();
    private bool IsFirstTimeOpen = true, isLastLineShown;
    private int focusIndex = -1, ItemRemainderNum, CurPassEventID, CurDialogID;

    /// <summary>The pointer does nothing.</summary>
    public bool IsLoseControl { get; private set; }

    public bool IsCurExaminePassed { get; private set; }

    public bool IsPassed { get; private set; }

    /// <summary>The pointer may have moved it away from <see cref="CurFocusIndex"/>.</summary>
    [NotData]
    public CatExamineItemView? CurFocusItem { get; set; }

    /// <summary>Where the keys have brought the focus.</summary>
    [NotData]
    public int CurFocusIndex
    {
        get => focusIndex;
        set
        {
            if (value == focusIndex)
                return;
            CurFocusItem?.ViewStatus = CatExamineItemView.Status.UnFocus;
            focusIndex = ItemList.Wrap(value);
            CurFocusItem = ItemList[focusIndex];
            CurFocusItem.ViewStatus = CatExamineItemView.Status.Focus;
        }
    }

    private PlayInPlace Play => field ??= PlayInPlace.Of(this);

    /// <summary>Ignored while one is open, or still closing.</summary>
    public void StartExamine(CatExamineEntranceObject entrance)
    {
        if (GameView.Active)
            return;
        (CurDataDefine, CurPassEventID, CurDialogID) = (entrance.GameDataDefine, entrance.ExaminePassEventID, entrance.ExaminePassDialogID);
        IsCurExaminePassed = false;
        Open();
        InitData();
    }

    /// <summary>Uses the focused tool.</summary>
    public void OnItemUsed()
    {
        if (CurFocusItem is not { } tool)
            return;
        tool.PlayClickAnim();
        if (!tool.IsAlreadyUsed)
        {
            CatExamineValueBar.CurExamineValue += tool.ItemInfo.ExamineValue;
            tool.MarkUsed();
            ItemRemainderNum--;
        }

        // One that leaves him as he is, he notices each time.
        if (tool.ItemInfo.ExamineValue == 0)
            CatExamineValueBar.PlayNotice();
        if (tool.ItemInfo.EmojiIcon is { } emoji)
            EmojiFeedback.Open(emoji);
        if (ItemRemainderNum != 0)
            return;
        IsCurExaminePassed = true;
        OnExamineDone();
    }

    /// <summary>For a view that shows results.</summary>
    public void OnExamineOver()
    {
        if (IsPassed)
            return;
        IsPassed = true;
        CatExamineResultBar.Object.Active = false;
    }

    /// <summary>Takes the tools as they lie below it.</summary>
    public void LoadItemList() => ItemList = Object.AllBelow<CatExamineItemView>(inactiveToo: true);

    protected override void OnListen()
    {
        Listen(OnTipViewClosed, OnTipClosed);
        Listen(OnDialogViewClose, OnDialogClosed);
    }

    protected override void OnFrame()
    {
        if (!GameView.Active)
            return;
        if (ItemRemainderNum > 0)
        {
            if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
                CurFocusIndex--;
            if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
                CurFocusIndex++;
        }
        if (InputControl.GetAKeyDownInGamePlaySystem())
            OnItemUsed();
    }

    private void Open()
    {
        Play.Begin(Close);
        GameView.Active = true;
        if (!IsFirstTimeOpen)
            return;
        (IsLoseControl, IsFirstTimeOpen) = (true, false);
        TipView.Open();
    }

    private void Close()
    {
        ViewAnimator.Play("CatExamineGameClose");
        Later(CloseSeconds, () => GameView.Active = false);
        Play.End();
    }

    private void InitData()
    {
        focusIndex = -1;
        foreach (var (tool, info) in ItemList.Zip(CurDataDefine.ExamineItemList))
            tool.ItemInfo = info;
        CatExamineValueBar.BarIndicator.Sprite = CurDataDefine.CatIndicatorIcon;
        CatExamineValueBar.SetValueImmediately(CalmCat);
        CurFocusIndex = 0;
        ItemRemainderNum = ItemList.Count;
        CatIconGraphic.Sprite = CurDataDefine.CatHeadIcon;
    }

    private void OnExamineDone()
    {
        Play.Owe([CurPassEventID]);
        if (CurDialogID == 0)
        {
            Close();
            return;
        }
        IsLoseControl = isLastLineShown = true;
        DialogView.Show(CurDialogID, isLoadTextCotent: true, isPlayTipSound: true);
    }

    // Whatever else is said while it is open does not end it.
    private void OnDialogClosed()
    {
        if (!isLastLineShown)
            return;
        IsLoseControl = isLastLineShown = false;
        Close();
    }

    private void OnTipClosed()
    {
        if (Play.IsOn)
            IsLoseControl = false;
    }
}
