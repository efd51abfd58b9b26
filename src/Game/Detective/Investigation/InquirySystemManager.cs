using Duskwharf.LittleGame.UI.Widget;
using static Duskwharf.GameEvent.InquiryGameSystem;
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// Runs the investigations: a picture, and a lens that finds clues in it. It keeps the pictures that it has made, takes the
/// screen from the walking world and gives it back, and knows whether something lies over the picture.
/// </summary>
[NeedsStates("Root", "InquiryViewOpen", "InquiryViewClose")]
public sealed class InquirySystemManager : SceneSingleton<InquirySystemManager>, IPlayed
{
    public const string TemplateFolder = "InquirySystem/";

    /// <summary>All that is shown, and the cameras that show it.</summary>
    public required SceneObject Root, Cameras;

    /// <summary>The pictures stand below it.</summary>
    public required SceneObject Pictures;

    public required SceneObject StartMarker;
    public required InquiryGameCursor GameCursor;
    public required LittleGameTipView TipView;
    public required ClewInfoView ClewInfoView;
    public required ClewInfoTipsView ClewInfoTipsView;
    public required FinalCombinationButton CombinationButton;
    public required InquiryPatternIcon PatternIcon;
    public required InquiryItemView ItemView;
    public required CustomUIButton CloseButton;
    public required Image ImageProgressBar;

    /// <summary>One for each clue that there can be.</summary>
    public List<InvestigateProgressPoint> ProgressPoints = [];

    /// <summary>Only a finger that comes down in here takes the lens.</summary>
    public required Shape InquiryArea;

    public required InquirySystemTip Tip;
    public required Sprite ButtonFocusSprite;
    public AudioSource? AudioOnTypeSwitch, AudioCombinationBtnShow, AudioOnClewClicked;

    private const float OpenSeconds = 0.55f, CloseSeconds = 0.275f;

    private readonly WorldCurtain world = new();
    private bool isGone, isCovered, isGuideDue, isEndDue;

    public Dictionary<int, InquiryGameView> InquiryViewCache { get; } = [];

    /// <summary>The one that was opened last, even when it is closed again.</summary>
    public InquiryGameView? UnderwayInquiryView { get; private set; }

    public InquiryGameStruct? UnderwayInquiryArchive => UnderwayInquiryView?.ArchiveData;

    /// <summary>From the end of its opening animation.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Also while it opens and closes.</summary>
    public bool IsShown => world.IsDrawn;

    /// <summary>Something lies over the picture.</summary>
    public bool IsUIOpened => !InputControl.IsOnTop(Root);

    /// <summary>An animation has control.</summary>
    [NotData]
    public bool IsLoseControl
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                GameCursor.Status = InquiryGameCursor.CursorStatus.Hide;
            else
                GameCursor.RecoverLastStatus(isRecoverByPos: false);
        }
    }

    /// <summary>The picture is the player's.</summary>
    public bool IsPlayable => IsOpen && !IsLoseControl && !IsUIOpened;

    /// <summary>The one whose description is shown.</summary>
    public InquiryResult? CurOpenInquiryResult { get; private set; }

    /// <summary>The clues fly together.</summary>
    public bool IsAtAMove => IsShown && UnderwayInquiryView is { IsCombining: true };

    private static LittleGameDialogView? DialogView => LittleGameDialogManager.Instance?.GameDialogView;

    public void OpenInquiryByID(int inquiryID)
    {
        if (IsShown)
            return;

        // The clues of one that has been searched through have flown together. Made anew, it shows them where they are in the save.
        if (InquiryViewCache.GetValueOrDefault(inquiryID) is { ArchiveData.IsPassed: true } searched)
        {
            InquiryViewCache.Remove(inquiryID);
            searched.Object.Destroy();
            UnderwayInquiryView = null;
        }
        if (UnderwayInquiryView?.ConfigID != inquiryID)
        {
            if ((InquiryViewCache.GetValueOrDefault(inquiryID) ?? Make(inquiryID)) is not { } view)
                return;
            UnderwayInquiryView = view;
        }
        Show();
    }

    /// <summary>Forgets the pictures, so that they are made anew from the save that is there now.</summary>
    public void Reset()
    {
        foreach (var view in InquiryViewCache.Values)
            view.Object.Destroy();
        InquiryViewCache.Clear();
        (ImageProgressBar.Fill, UnderwayInquiryView, CurOpenInquiryResult) = (0, null, null);
    }

    public void ShowDialog(int dialogID)
    {
        if (dialogID == 0)
            return;
        DialogView?.Show(dialogID, isLoadTextCotent: true, isPlayTipSound: true);
    }

    public void ShowTipView() => TipView.Open();

    public void OpenClewInfo(InquiryResult result)
    {
        if (CurOpenInquiryResult != result)
            CurOpenInquiryResult?.ShowPressed(false);
        (CurOpenInquiryResult = result).ShowPressed(true);
        ClewInfoView.Open(result.DescribeLocalID);
    }

    public void OnClewInfoClose()
    {
        IsLoseControl = false;
        CurOpenInquiryResult?.ShowPressed(false);
        CurOpenInquiryResult = null;
    }

    public void CloseUnderwayInquiry()
    {
        if (isGone)
            return;
        isGone = true;
        Root.Need<Animator>().Play("InquiryViewClose");
        UnderwayInquiryView?.PlayCloseAnim();
        Later(CloseSeconds, () =>
        {
            Leave();
            IsLoseControl = false;
        });
    }

    public void LeaveAtOnce()
    {
        if (IsShown)
            Leave();
    }

    /// <summary>Nothing is left to be found: the picture goes as soon as all has been said about it.</summary>
    public void EndWhenAllIsSaid() => isEndDue = true;

    public void SaveArchive() => PlayerSys.Instance.SaveArchieve(savePosition: true, 0);

    protected override void OnListen()
    {
        Listen(OnDialogViewClose, () => WhileShown(OnDialogClosed));
        Listen(OnGearTipClose, () => WhileShown(LeaveIfPassed));
        Listen(GameEvent.GameSystem.OnResetGameManager, CutOff);
    }

    // What she has found is kept, so nobody asks her.
    protected override void OnStartup() => CloseButton.OnclickAction = () =>
    {
        if (IsPlayable)
            CloseUnderwayInquiry();
    };

    protected override void OnFrame()
    {
        if (!IsShown)
            return;
        NoteCover(IsUIOpened);
        if (isGuideDue && !IsUIOpened)
        {
            isGuideDue = false;
            ShowTipView();
        }
        if (IsPlayable && (isEndDue || (InputControl.HasKeys(Root) && Keys.Down("Cancel"))))
            CloseUnderwayInquiry();
        else if (IsPlayable && InputControl.HasKeys(Root) && Keys.Down("Help"))
            ShowTipView();
    }

    private InquiryGameView? Make(int inquiryID)
    {
        if (DataConfigContainer.Tables.GetCorpseInquiryByID(inquiryID) is not { } row)
        {
            Debugger.LogError($"There is no CorpseInquiry row {inquiryID} to open.");
            return null;
        }
        if (Resources.Load<Template>(TemplateFolder + row.TemplateName) is not { } template)
        {
            Debugger.LogError($"CorpseInquiry {inquiryID}: there is no template \"{TemplateFolder}{row.TemplateName}\".");
            return null;
        }
        var view = Templates.Make(template, Pictures).Add<InquiryGameView>();
        view.ConfigDataDefine = row;
        return InquiryViewCache[inquiryID] = view;
    }

    private void Show()
    {
        isGone = false;
        Cameras.Active = true;
        world.Draw();

        // The others must not come up with the screen.
        foreach (var view in InquiryViewCache.Values)
            view.Object.Active = view == UnderwayInquiryView;
        Root.Active = true;
        InputControl.TakeKeys<GamePlaySystemInput>(Root);
        Root.Need<Animator>().PlayFromStart("InquiryViewOpen");
        GameCursor.Object.Position = StartMarker.Position;
        Later(OpenSeconds, () => IsOpen = true, "OnViewOpened");
        UnderwayInquiryView!.Open();
    }

    private void Leave()
    {
        Hide();
        world.Open();
        UnderwayInquiryView?.Close();
    }

    // What was opened over the picture as it closed must not lie over the next one, out of reach of the keys.
    private void Hide()
    {
        CancelLater();
        TipView.Object.Active = ClewInfoView.Object.Active = false;
        GameCursor.Status = InquiryGameCursor.CursorStatus.Hide;
        CombinationButton.Object.Active = IsOpen = Root.Active = Cameras.Active = isCovered = isGuideDue = isEndDue = CloseButton.IsLoseControl = false;
    }

    // The game that it belonged to is over: nothing of it is pushed or kept.
    private void CutOff()
    {
        if (IsShown)
        {
            Hide();
            IsLoseControl = false;
            world.Open();
        }
        Reset();
    }

    private void WhileShown(Action action)
    {
        if (IsShown && !isGone)
            action();
    }

    // The lens goes while something lies over the picture, and comes back. Who has hidden it already brings it back himself.
    private void NoteCover(bool covered)
    {
        if (isCovered == covered)
            return;
        isCovered = CloseButton.IsLoseControl = covered;
        if (covered && !IsLoseControl)
        {
            GameCursor.Status = InquiryGameCursor.CursorStatus.Original;
            GameCursor.MousePostionOnTypeSwith = Mouse.Position;
            UnderwayInquiryView?.CurFocusUIWidget = null;
        }
        else if (!covered && GameCursor.Status == InquiryGameCursor.CursorStatus.Original)
        {
            GameCursor.RecoverLastStatus(isRecoverByPos: true);
        }
    }

    // Something else may lie over the picture by now. Whoever has found everything needs no help any more.
    private void OnDialogClosed() => isGuideDue = UnderwayInquiryArchive is { IsPassed: false } record && InquiryArhiveModual.IsFirstEver(record);

    private void LeaveIfPassed()
    {
        if (UnderwayInquiryArchive is { IsPassed: true })
            CloseUnderwayInquiry();
    }
}

/// <summary>Fits its camera to pictures that are 1920 pixels wide.</summary>
public sealed class InquirySystemCameraAdapter : Component
{
    private const float PictureWidth = 1920;

    protected override void OnStartup() => Object.Need<Camera>().ViewHalfHeight = PictureWidth * Screen.Height / Screen.Width / Sprite.PixelsPerUnit / 2;
}
