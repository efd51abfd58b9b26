/*
 * Runs the showing of one UIImage at a time, from OpenImage to PutAway. Opening loads the graphic
 * for its kind, hides the rest of the interface and records the events that closing will owe.
 * Keys, buttons and the item choice then turn pages or call CloseHint, which plays the animation
 * before CloseAfterAnimPlay hides the graphic and PutAway clears the state. CurOpenImage stays set
 * during that animation while _IsOpening is already false, so the two must not be taken for one
 * another. The picture itself keeps its page and calls back here for dialogue and input blocks.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>Holds a picture of the level up to the player: a still, a moving one, a book, or one that wants something used on it.</summary>
[NeedsStates("View", "ImageClose")]
public sealed class ImageTextHintManager : SceneSingleton<ImageTextHintManager>
{
    /// <summary>Its object is all that is seen.</summary>
    public required Animator ViewAnimator;

    /// <summary>Behind everything but a book.</summary>
    public required SceneObject BGObject;

    /// <summary>In the scene, before the main camera.</summary>
    public SceneObject? GlassBg;

    public required Image TargetImage;
    public required Text TargetText, PageNumber;
    public required ImageTextItemView ItemView;
    public required SceneObject DynamicGraphicGO, SpecialGraphicGO, BookGraphicGO;
    public required ImageTextIcon GotoLastGraphicBtn, GotoNextGraphicBtn, CloseGraphicBtn;

    private const float CloseSeconds = 0.25f;

    private readonly Slot closing = new();
    private Debt? owed;
    private bool _IsOpening, _IsInputDisable, isTalking, isWorldHidden;

    /// <summary>The one that she stands at.</summary>
    [NotData]
    public UIImageTrigger? CurrentTrigger { get; set; }

    public UIImage? CurOpenImage { get; private set; }

    [NotData]
    public bool IsInputEnable
    {
        // Setting true only lifts the block that a waiting page has laid. Reading still gives
        // false while the picture is closing or another page has the keys.
        get => _IsOpening && !_IsInputDisable && InputControl.HasKeys(ViewAnimator.Object);
        set => _IsInputDisable = !value;
    }

    private static LittleGameDialogView? DialogView => LittleGameDialogManager.Instance?.GameDialogView;

    private bool WantsItem => CurOpenImage is { GraphicType: UIImageType.Special, RequiredItemId: not 0, IsItemUsed: false };

    public void OpenTrigger()
    {
        if (CurrentTrigger is not null)
            OpenImage(CurrentTrigger);
    }

    public void OpenImage(UIImage? picture)
    {
        // The open picture is ignored even during its closing animation, since CurOpenImage is
        // cleared only at the end.
        if (picture is null || picture == CurOpenImage)
            return;
        // Another picture does not wait for the animation: the old one is put away at once, and
        // its closing events are pushed before the new one is set.
        if (CurOpenImage is not null)
            CloseAfterAnimPlay();
        CurOpenImage = picture;
        // Loading comes before DoOpen because it finds the item tip and counts the pages. It may
        // also start a dialogue or block the input, so DoOpen must leave those flags alone.
        SetGraphicInfo(isOpen: true);
        DoOpen();
    }

    public void CloseHint()
    {
        if (!_IsOpening)
            return;
        _IsOpening = false;
        ViewAnimator.Play("ImageClose");
        closing.Routine = Routines.Run(Closing(), this);
    }

    public void ShowDialog(int dialogId)
    {
        if (dialogId == 0 || DialogView is not { } box)
            return;
        // Marks the dialogue as one begun here; the end of any other leaves the picture open.
        isTalking = true;
        box.Show(dialogId, isLoadTextCotent: true, isPlayTipSound: true);
    }

    public void OpenItemView()
    {
        if (IsInputEnable && WantsItem)
            ItemView.Open([CurOpenImage!.RequiredItemId], OpenGraphicByUseItem);
    }

    public void CheckNextGraphic() => Turn(static picture => picture.CheckNextGraphic());

    public void CheckLastGraphic() => Turn(static picture => picture.CheckLastGraphic());

    protected override void OnCreate()
    {
        base.OnCreate();
        GotoLastGraphicBtn.OnClickedAction = CheckLastGraphic;
        GotoNextGraphicBtn.OnClickedAction = CheckNextGraphic;
        CloseGraphicBtn.OnClickedAction = CloseHint;
        // A button starts as Hide, the first value of Status, and would ignore the pointer. The
        // other two get their status from ShowPageButtons.
        CloseGraphicBtn.IconStatus = ImageTextIcon.Status.Normal;
        var page = ViewAnimator.Object.Need<Page>();
        (page.OnBack, page.OnConfirm) = (() => WhileEnabled(_ => CloseHint()), () => WhileEnabled(GoOn));

        void WhileEnabled(Action<UIImage> act)
        {
            // Input is enabled only while _IsOpening is true, and PutAway clears that together
            // with CurOpenImage, so the picture is not null here.
            if (IsInputEnable)
                act(CurOpenImage!);
        }
    }

    protected override void OnStartup() => ViewAnimator.Object.Active = false;

    protected override void OnListen()
    {
        Listen(OnDialogViewClose, OnDialogClosed);
        Listen(GameEvent.GameSystem.OnResetGameManager, () =>
        {
            if (CurOpenImage is not null)
                PutAway();
        });
    }

    protected override void OnFrame()
    {
        // The level that it belongs to has gone.
        if (CurOpenImage is { Exists: false })
            PutAway();
        if (!IsInputEnable)
            return;
        // Keys go through the buttons, so they get the same checks, and a hidden button swallows
        // them. Back wins when both directions are held.
        var step = InputControl.ReadStepInUI();
        if (step.X < 0 || InputControl.GetLastImageKeyDownInUI())
            GotoLastGraphicBtn.Press();
        else if (step.X > 0 || InputControl.GetNextImageKeyDownInUI())
            GotoNextGraphicBtn.Press();
    }

    private static bool CanTurn(UIImage picture) => picture.GraphicType == UIImageType.Book || picture is { GraphicType: UIImageType.Special, IsItemUsed: true };

    /// <summary>
    /// Confirm leads through the picture to its end. In a book of three pages it turns from index 0
    /// to 1 and then 2, and the third press closes; the next button would go round to the first
    /// page instead.
    /// </summary>
    private void GoOn(UIImage picture)
    {
        if (WantsItem)
            OpenItemView();
        else if (CanTurn(picture) && picture.CurrentInfoIndex < picture.MaxIndex)
            GotoNextGraphicBtn.Press();
        else
            CloseHint();
    }

    /// <summary>
    /// A page without a closing event contributes a 0. Closing events [7], page events [0, 9] and
    /// both pages seen give 7, 0, 9.
    /// </summary>
    private static IEnumerable<int> EventsAfter(UIImage picture) =>
        [.. picture.CloseEventIds, .. picture.CheckedGraphics.Select(page => picture.GraphicCloseEventIds.ElementAtOrDefault(page))];

    private void SetGraphicInfo(bool isOpen)
    {
        var picture = CurOpenImage!;
        // The words come first, because ShowStill measures them to place the picture.
        SetTextInfo();
        if (GlassBg is not null && Camera.Main is { } camera)
            (GlassBg.Position, GlassBg.Active) = (GlassBg.Position.WithXY(camera.Object.Position.XY), isOpen);
        if (picture.GraphicType != UIImageType.Book)
            BGObject.Active = isOpen;
        switch (picture.GraphicType)
        {
            case UIImageType.Static:
                ShowStill(picture, isOpen);
                break;
            case UIImageType.Dynamic:
                // Closing takes this way too: the graphic made at opening is returned and switched
                // off, and no page event is pushed.
                picture.LoadDynamicGraphic(DynamicGraphicGO, isOpen).Active = isOpen;
                break;
            case UIImageType.Special:
                picture.LoadSpecialGraphic(SpecialGraphicGO, isOpen).Active = isOpen;
                break;
            case UIImageType.Book:
                BookGraphicGO.Active = picture.LoadBookGraphic(BookGraphicGO, isOpen).Active = isOpen;
                break;
        }
        // Comes after loading, which sets the MinIndex and MaxIndex that it compares.
        ShowPageButtons(isOpen);
    }

    // Its middle is that of the room above the words.
    private void ShowStill(UIImage picture, bool isOpen)
    {
        var image = TargetImage.Object;
        image.Active = isOpen;
        // Closing must stop here, since LoadStaticGraphic also pushes the event of the page.
        if (!isOpen)
            return;
        TargetImage.Sprite = picture.LoadStaticGraphic();
        TargetImage.SetNativeSize();
        var words = TargetText.Object;
        // With words 80 high at Y 40, scale 1 and a screen height of 1080, top is 120 and the
        // middle lies at 120 + 960 / 2 = 600. Without words it is 540.
        var top = words.Active ? (TargetText.PreferredHeight + words.Position.Y) * words.WorldScale.Y : 0;
        image.Position = image.Position with { Y = top + (Screen.Height - top) / 2 };
    }

    private void DoOpen()
    {
        HideWorld(true);
        var picture = CurOpenImage!;
        // The pages are read when the lambda runs, not here, so those turned to in the meantime
        // count as well.
        owed = EventTreeManager.Instance.Owe([], story => story.EventList.AddRange(EventsAfter(picture)));
        if (WantsItem)
        {
            ItemView.Reset();
            // The tip is lit when she has any visible item at all, not just the one required.
            picture.ItemUseOperationTip?.Object.Active = ItemModel.Instance.GetPlayerAllVisibleItemsToItemDefInfo() is not [];
        }
        else if (picture is { GraphicType: UIImageType.Special, IsItemUsed: true, CurrentInfoIndex: 0 })
        {
            // The item was used earlier, but the picture still stands on its first page, so it
            // goes straight on to the second.
            OpenGraphicByUseItem();
        }
        _IsOpening = ViewAnimator.Object.Active = true;
    }

    private void OpenGraphicByUseItem()
    {
        var picture = CurOpenImage!;
        if (!picture.IsItemUsed)
        {
            // Must be set before ShowPageButtons, which lets a special picture turn only once its
            // item is used. Without a state event the use still counts for this picture object,
            // and only an error is logged.
            picture.IsItemUsed = true;
            if (picture.ItemStatuEventId != 0)
                EventModel.Instance.SetEventState(picture.ItemStatuEventId, EventState.Activity);
            else
                Debugger.LogError($"图片调查{picture.Object.Name}中监听道具使用状态的事件ID为0");
        }
        picture.ItemUseOperationTip?.Object.Active = false;
        picture.CheckNextGraphic();
        OnGraphicSwitched();
        ShowPageButtons(isOpen: true);
    }

    private void OnGraphicSwitched()
    {
        CurOpenImage!.OnGraphicSwitched();
        SetTextInfo();
        ShowPageNumber();
    }

    private void Turn(Action<UIImage> turn)
    {
        if (!_IsOpening || CurOpenImage is not { } picture || !CanTurn(picture))
            return;
        turn(picture);
        OnGraphicSwitched();
    }

    private void ShowPageButtons(bool isOpen)
    {
        var picture = CurOpenImage!;
        // Needs more than one page to turn between. A special picture starts at index 1, so with
        // three pages (1 to 2) the buttons show, and with two (1 to 1) they do not.
        var isShown = PageNumber.Object.Parent!.Active = isOpen && CanTurn(picture) && picture.MaxIndex > picture.MinIndex;
        GotoLastGraphicBtn.IconStatus = GotoNextGraphicBtn.IconStatus = isShown ? ImageTextIcon.Status.Normal : ImageTextIcon.Status.Hide;
        ShowPageNumber();
    }

    private void ShowPageNumber()
    {
        var picture = CurOpenImage!;
        PageNumber.Content = $"{picture.CurrentInfoIndex + 1} / {picture.MaxIndex + 1}";
    }

    private void SetTextInfo()
    {
        var id = CurOpenImage!.TextLocalIdList.ElementAtOrDefault(CurOpenImage.CurrentInfoIndex);
        TargetText.Object.Active = id != 0;
        if (id != 0)
            TargetText.Content = LocalizationManager.Instance.GetCurLocal(id);
    }

    // What somebody says about a picture is the end of it; a book stays open.
    private void OnDialogClosed()
    {
        if (!isTalking)
            return;
        isTalking = false;
        if (CurOpenImage is { GraphicType: not UIImageType.Book })
            CloseHint();
    }

    private IEnumerator Closing()
    {
        yield return Wait.Seconds(CloseSeconds);
        CloseAfterAnimPlay();
    }

    private void CloseAfterAnimPlay()
    {
        if (CurOpenImage is not { } picture)
            return;
        if (picture.Exists)
            SetGraphicInfo(isOpen: false);
        PutAway();
    }

    private void PutAway()
    {
        closing.Stop();
        // Callers make sure that a picture is open. Whether the debt still exists is read before
        // it is dropped, and decides at the end if the closing events are pushed.
        var (picture, isDue) = (CurOpenImage!, owed is { Exists: true });
        picture.StopWaiting();
        owed?.Drop();
        (CurOpenImage, _IsOpening, _IsInputDisable, isTalking) = (null, false, false, false);
        ItemView.Hide();
        ViewAnimator.Object.Active = TargetText.Object.Active = false;
        GlassBg?.Active = false;
        HideWorld(false);

        // She may take up the same one again at once. After a reset nothing follows it.
        if (isDue)
            EventsAfter(picture).ToList().ForEach(NewEventListener.PushUnlessRunning);
    }

    private void HideWorld(bool isHidden)
    {
        // Keeps the hide and show calls in pairs, however often one side is asked for.
        if (isWorldHidden == isHidden)
            return;
        isWorldHidden = isHidden;
        if (isHidden)
            UIManager.Instance!.HideResidentUI();
        else
            UIManager.Instance!.ShowResidentUI();
        VituralInputManager.Instance?.IsViewHide = isHidden;
    }
}
