/*
 * Shows one dossier at a time beside the files, a person's card or a document, and scrolls it. Lay
 * finds the dossier, has the subclass fill in its texts and leaves the keys alone; Open goes
 * through Lay and then takes the keys for the page's close button. From there OnFrame turns keys,
 * wheel or a dragging finger into steps, and the subclass slides its content by them. Documents
 * pass both jobs on to one of two inner views, with or without a picture. Close ends the reading
 * but leaves the page in sight, while deactivating it does both.
 */
namespace Duskwharf;

/// <summary>A page of the folder. It lies beside the files, and while she reads it, it has the keys and a cross to put it away.</summary>
[NeedsStates("", "Open")]
public abstract class FilePage : Component, IPointerDown
{
    public required Animator ViewAnimator;
    public required FileViewCloseButton CloseButton;

    /// <summary>
    /// At the default 12 pixels a step, a wheel value of 1 moves the text by 72 pixels.
    /// </summary>
    private const int StepsPerNotch = 6;

    private PointerInfo? hand;
    private float pulledFrom;

    public bool IsViewClosed { get; private set; } = true;

    private static FileSystemView View => FileSystemView.Instance!;

    public void Open(int fileID)
    {
        if (!Lay(fileID))
            return;
        IsViewClosed = false;
        CloseButton.Object.Active = true;
        ViewAnimator.Play("Open");
        InputControl.TakeKeys<GamePlaySystemInput>(CloseButton);
    }

    /// <summary>Shows it, and leaves the keys to the files. There is no page on what she has no file of.</summary>
    public bool Lay(int fileID)
    {
        // Nothing is created for an unknown number: null hides the page, and the false result
        // keeps Open from taking the keys.
        var dossier = HistoryModel.Instance.GetNpcInfoById(fileID, isCreate: false);
        if (dossier is not null)
            Fill(dossier);
        return Object.Active = dossier is not null;
    }

    public void Close()
    {
        if (IsViewClosed)
            return;
        // The page itself stays active, so it can still be seen beside the files; the folder's own
        // close button comes back in place of this one.
        View.CloseBtn.Object.Active = IsViewClosed = true;
        CloseButton.Object.Active = false;
    }

    // A finger has no other way to read on.
    public void OnPointerDown(PointerInfo pointer) => (hand, pulledFrom) = (pointer, pointer.Position.Y);

    /// <summary>In pixels.</summary>
    protected abstract float StepLength { get; }

    protected abstract void Fill(NpcHistoryInfoStruct dossier);

    /// <param name="steps">Down is positive.</param>
    protected abstract void Slide(float steps);

    protected override void OnCreate()
    {
        CloseButton.OnclickAction = Close;
        CloseButton.Object.Active = false;
    }

    protected override void OnFrame()
    {
        if (IsViewClosed || !InputControl.HasKeys(CloseButton.Object))
            return;
        // One input a frame, the first that matches. Game time stands while the folder is open, so
        // held keys scroll by the real clock.
        if (InputControl.GetBKeyDownInGamePlaySystem())
            Close();
        else if (InputControl.GetUpAxisInGamePlaySystem())
            Slide(-Clock.RealSixtieths);
        else if (InputControl.GetDownAxisInGamePlaySystem())
            Slide(Clock.RealSixtieths);
        else if (Mouse.Wheel != 0)
            Slide(-Mouse.Wheel * StepsPerNotch);
        else if (hand?.Pressed == Object)
            Slide((hand.Position.Y - pulledFrom) / StepLength);
        // Brought up to date whichever input won, so a drag covers only the way since the last
        // frame. 24 pixels at a step of 12 make 2 steps, which Slide turns back into 24 pixels.
        pulledFrom = hand?.Position.Y ?? 0;
    }

    /// <summary>
    /// The folder's close button is left alone here: OpenFile hides it just before it deactivates
    /// the other page, and showing it now would bring it back beside the page about to open.
    /// </summary>
    protected override void OnDeactivate() => (IsViewClosed, CloseButton.Object.Active) = (true, false);
}

/// <summary>The file on a person.</summary>
public sealed class NpcFileView : FilePage
{
    public required Rect ViewTransform, ContentTransform;
    public required Text TextName, TextRace, TextJob, TextGender, TextAge, TextAddress, TextHistoryInfo;
    public required Image RaceIcon, GenderIcon, ImageHead;

    /// <summary>How far it scrolls in a frame.</summary>
    public float SlideDistanceSinggleTime = 12;

    protected override float StepLength => SlideDistanceSinggleTime;

    protected override void Fill(NpcHistoryInfoStruct dossier)
    {
        ContentTransform.AnchoredPosition = ContentTransform.AnchoredPosition with { Y = 0 };
        var row = HistoryModel.GetNpcInfoNormalDefine(dossier.NpcId);
        // LittleIconHX wins when the row has one, then LittleIcon; with no row or no picture the
        // head is hidden.
        var head = row is { LittleIconHX: not "" } ? row.LittleIconHX : row?.LittleIcon ?? "";
        (ImageHead.Sprite, ImageHead.Object.Active) = (SpriteAltasManager.Find(head), head != "");
        TextName.Content = DossierTexts.Local(dossier.Name);
        TextRace.Content = DossierTexts.Race(dossier, RaceIcon);
        TextJob.Content = DossierTexts.Local(dossier.Job);
        TextGender.Content = DossierTexts.Gender(dossier, GenderIcon);
        TextAge.Content = DossierTexts.Age(dossier);
        TextAddress.Content = DossierTexts.Local(dossier.Addr);
        TextHistoryInfo.Content = DossierTexts.Entries(dossier, hiddenToo: false).TrimEnd('\n');
    }

    protected override void Slide(float steps) => ContentTransform.SlideIn(ViewTransform, steps * SlideDistanceSinggleTime);
}

/// <summary>A document, with a picture or without.</summary>
public sealed class ImageTextFileView : FilePage
{
    public required TextFileInfoView PureTextFile;
    public required ImageTextFileInfoView ImageTextFile;

    private TextFileInfoView? _CurFileInfoView;

    /// <summary>
    /// Not null when it is read: the drag in OnFrame needs an open page, and Open has run Fill by
    /// then.
    /// </summary>
    protected override float StepLength => _CurFileInfoView!.SlideDistanceSingleTime;

    protected override void Fill(NpcHistoryInfoStruct dossier)
    {
        // The view in use goes off first, since this dossier may need the other one.
        // GetNpcInfoById has just refreshed LittleIcon from the table.
        _CurFileInfoView?.Object.Active = false;
        _CurFileInfoView = dossier.LittleIcon != "" ? ImageTextFile : PureTextFile;
        _CurFileInfoView.Open(dossier);
    }

    protected override void Slide(float steps) => _CurFileInfoView?.Slide(steps);

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        _CurFileInfoView?.Object.Active = false;
    }
}

public class TextFileInfoView : Component
{
    public required Rect ViewTransform, ContentTransform;
    public required Text TextFileName, TextFileInfo;
    public float SlideDistanceSingleTime = 12;

    /// <summary>A document hides nothing.</summary>
    public virtual void Open(NpcHistoryInfoStruct dossier)
    {
        ContentTransform.AnchoredPosition = ContentTransform.AnchoredPosition with { Y = 0 };
        TextFileName.Content = DossierTexts.Local(dossier.Name);
        TextFileInfo.Content = DossierTexts.Entries(dossier, hiddenToo: true);
        Object.Active = true;
    }

    public virtual void SlideDown() => Slide(1);

    public virtual void SlideUp() => Slide(-1);

    public void Slide(float steps) => ContentTransform.SlideIn(ViewTransform, steps * SlideDistanceSingleTime);
}

public sealed class ImageTextFileInfoView : TextFileInfoView
{
    public required Image ImageIcon;

    public override void Open(NpcHistoryInfoStruct dossier)
    {
        base.Open(dossier);
        var row = HistoryModel.GetNpcInfoNormalDefine(dossier.NpcId);
        var isChinese = LocalizationManager.Instance.CurLanguage is GameLanguage.Chinese or GameLanguage.ChineseSimplified or GameLanguage.ChineseTraditional;
        // Unlike on a person's page, LittleIconHX is used only in Chinese; other languages, and
        // rows without it, take LittleIcon.
        ImageIcon.Sprite = SpriteAltasManager.Find(isChinese && row is { LittleIconHX: not "" } ? row.LittleIconHX : row?.LittleIcon ?? "");
        ImageIcon.SetNativeSize();
    }
}

public sealed class FileViewCloseButton : Component, IPointerDown, IPointerUp
{
    public required Image TargetGraphic;
    public required Sprite NormalSprite, PressedSprite;
    public Sprite? FocusSprite;

    [NotData]
    public Action? OnclickAction { get; set; }

    public void OnPointerDown(PointerInfo pointer) => TargetGraphic.Sprite = PressedSprite;

    /// <summary>
    /// The action runs on release, not on press; while none is set, only the sprite changes.
    /// </summary>
    public void OnPointerUp(PointerInfo pointer)
    {
        TargetGraphic.Sprite = NormalSprite;
        OnclickAction?.Invoke();
    }
}
