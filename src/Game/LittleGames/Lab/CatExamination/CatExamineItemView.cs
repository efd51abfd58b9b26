namespace Duskwharf;

/// <summary>One of the tools.</summary>
[NeedsStates("", "CatItemOpen", "CatItemDef", "CatItemOpen_Press")]
public sealed class CatExamineItemView : Component, IPointerEnter, IPointerClick, IPointerPull
{
    /// <summary>Has its name and what is thought of it; 0 for none.</summary>
    [RefersTo<ItemDefine>] public int ItemID;

    public Image? IconGraphic;

    /// <summary>Shown while it has the focus.</summary>
    public required SceneObject Arrow;

    public required Animator ViewAnimator;

    /// <summary>Shown once it has been used.</summary>
    public required Image UsedTips;

    public enum Status
    {
        UnFocus,
        Focus,
    }

    public bool IsAlreadyUsed { get; private set; }

    /// <summary>A new one makes it unused again.</summary>
    [NotData]
    public ExamineItemInfo ItemInfo
    {
        get;
        set
        {
            (field, ViewStatus) = (value, Status.UnFocus);
            IsAlreadyUsed = UsedTips.Object.Active = false;
        }
    } = new();

    [NotData]
    public Status ViewStatus
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            var hasFocus = value == Status.Focus;
            if (IsAlreadyUsed)
                ShowReaction(hasFocus);
            Arrow.Active = hasFocus;
            ViewAnimator.Play(hasFocus ? "CatItemOpen" : "CatItemDef");
            if (hasFocus)
                Game.TextItemDescription.Content = Descirption;
        }
    }

    /// <summary>What is thought of it stands there only when it has been tried.</summary>
    public string Descirption => ItemModel.GetNormalItemInfoDefine(ItemID) is not { } item ? ""
        : LocalizationManager.Instance.GetCurLocal(item.Name) + (IsAlreadyUsed ? LocalizationManager.Instance.CurLanguage.Colon() + LocalizationManager.Instance.GetCurLocal(item.Description.FirstOrDefault()) : "");

    private CatExamineGame Game => field ??= Object.GetAbove<CatExamineGame>()!;

    public void MarkUsed()
    {
        IsAlreadyUsed = UsedTips.Object.Active = true;
        Game.TextItemDescription.Content = Descirption;
    }

    public void PlayClickAnim() => ViewAnimator.PlayFromStart("CatItemOpen_Press");

    public void OnPointerEnter(PointerInfo pointer)
    {
        if (Game.IsLoseControl || ViewStatus != Status.UnFocus)
            return;
        Game.CurFocusItem?.ViewStatus = Status.UnFocus;
        Game.CurFocusItem = this;
        ViewStatus = Status.Focus;
    }

    /// <summary>Up to him.</summary>
    public bool GoesWith(Vector2 pull) => pull.Y > 0;

    public void OnPointerClick(PointerInfo pointer)
    {
        // On its way to him it may have come over another.
        OnPointerEnter(pointer);
        if (Game is { IsLoseControl: false, IsCurExaminePassed: false })
            Game.OnItemUsed();
    }

    private void ShowReaction(bool isShown)
    {
        if (isShown && ItemInfo.EmojiIcon is { } emoji)
            Game.EmojiFeedback.Open(emoji);
        else
            Game.EmojiFeedback.Close();
    }
}
