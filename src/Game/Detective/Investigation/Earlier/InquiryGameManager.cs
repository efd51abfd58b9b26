/*
 * Runs an inquiry from opening to reward. OpenInquiry sets the row and the record, then shows the
 * picture, whose areas read that record when they are made. OnFrame turns a press or key into
 * LookAt, which replays a found area or runs Acquire; the area then calls back to count the clues
 * and show its lines. Input stays off until the dialogue closes. Once all is found,
 * SayWhenAllIsFound plays the ending, which closes through CloseInquiry, and DoClose clears up and
 * pays the reward.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>
/// The earlier way to look at a picture: a steered cursor, and areas that are looked at for a moment. The museum keeps it. Its
/// records are those of the later investigations.
/// </summary>
[NeedsStates("Screen", "InquiryNewBgOpen", "InquiryNewBgClose")]
public sealed class InquiryGameManager : SceneSingleton<InquiryGameManager>, IObserver, IPlayed
{
    public const string TemplateFolder = "Inquiry/", IconFolder = "Sprites/Inquiry/";

    public required SceneObject Screen;
    public required InquiryCursor Cursor;

    /// <summary>Shown at the cursor while she looks at an area.</summary>
    public required SceneObject Progress;

    public required SceneObject Tips;
    public required Text TextUnderwayTip, TextSuccessTip;
    public required Image Icon1, Icon2, Icon3, Icon4;

    /// <summary>One for each icon. It is shown once the clue of that place has been found.</summary>
    public List<SceneObject> Ticks = [];

    /// <summary>What the level's events open.</summary>
    public List<Opening> Openings = [];

    private const float LookSeconds = 0.415f, CloseSeconds = 0.35f;

    private readonly Slot acquiring = new(), ending = new();
    private readonly WorldCurtain world = new();
    /// <summary>
    /// Kept by template name until Reset, so a second visit shows the same objects with their
    /// state.
    /// </summary>
    private readonly Dictionary<string, SceneObject> pictures = [];
    private SceneObject? picture;
    private InquiryAreaTrigger? LastTrigger;
    private Debt? reward;
    /// <summary>
    /// IsInquiryPassed says that the success needs no more announcing in this visit, while the
    /// record's IsPassed says that it was reached. The two differ between the last clue and the end
    /// of its lines.
    /// </summary>
    private bool IsDisableInput, IsInquiryPassed, isListening;

    public CorpseInquiryDefine? CurrentInquiryDefine { get; private set; }

    public InquiryGameStruct? CurrentInquiryArchive { get; private set; }

    /// <summary>Those under the cursor, the latest first.</summary>
    public List<InquiryAreaTrigger> FocusTriggers { get; } = [];

    public int AcquiredClewCount { get; private set; }

    /// <summary>All is found, and it closes by itself.</summary>
    public bool IsEnding => world.IsDrawn && !isListening;

    /// <summary>
    /// CloseInquiry switches the picture off at once, so this is false while the closing animation
    /// still runs.
    /// </summary>
    public bool IsOpening => picture is { Active: true };

    public bool IsInputOn => IsOpening && !IsDisableInput && InputControl.HasKeys(Screen);

    private static LittleGameDialogView? DialogView => LittleGameDialogManager.Instance?.GameDialogView;

    public void AcceptGameEventEx(int evtId, EventState evtState, SubjectParams? subJectParams)
    {
        if (evtState == EventState.Activity && Openings.Find(opening => opening.EventID == evtId) is { } asked)
            OpenInquiry(asked.InquiryID);
    }

    public void OpenInquiry(int id)
    {
        if (IsOpening || DataConfigContainer.Tables.GetCorpseInquiryByID(id) is not { } row)
            return;
        // Checked before anything is changed, so a missing template leaves the world as it was.
        if (pictures.GetValueOrDefault(row.TemplateName) is null && Resources.Load<Template>(TemplateFolder + row.TemplateName) is null)
        {
            Debugger.LogError($"CorpseInquiry {id}: there is no template \"{TemplateFolder}{row.TemplateName}\".");
            return;
        }
        world.Draw();
        CurrentInquiryDefine = row;
        CurrentInquiryArchive = InquiryArhiveModual.GetArchiveByID(id);
        // Only a missing record makes a visit the first. The new one is saved at once, so the
        // opening conversation isn't started again on the next visit.
        var isFirstTime = CurrentInquiryArchive is null;
        if (isFirstTime)
            InquiryArhiveModual.SaveArchive(CurrentInquiryArchive = new() { Id = id });
        (IsInquiryPassed, IsDisableInput, isListening) = (CurrentInquiryArchive!.IsPassed, false, true);
        Screen.Active = true;
        InputControl.TakeKeys<UIInput>(Screen);
        // Comes after the record is set, because areas made here look themselves up in it.
        ShowPicture(row.TemplateName);
        OnClewAffirmCallback();
        ShowIcons(row);
        ShowTip(IsInquiryPassed, isAnimated: false);
        Screen.Need<Animator>().PlayFromStart("InquiryNewBgOpen");
        // On a first visit with a conversation the cursor waits for OnDialogClosed to switch it
        // on.
        Cursor.Object.Active = !isFirstTime || row.StartConversationId == 0;
        if (isFirstTime && row.StartConversationId != 0)
            ShowLines(row.StartConversationId);
        else
            SayWhenAllIsFound();
    }

    public void ShowLines(int dialogID)
    {
        IsDisableInput = true;
        Cursor.ShowOriginalCursor();
        DialogView?.Show(dialogID, isLoadTextCotent: true, isPlayTipSound: true);
    }

    /// <summary>Counts what has been found. With the last clue the reward is hers, however long she looks on.</summary>
    public void OnClewAffirmCallback()
    {
        var (row, record) = (CurrentInquiryDefine!, CurrentInquiryArchive!);
        // The order of the clue areas decides which tick belongs to which, so the first clue found
        // here lights the first tick. Normal areas don't count.
        var clues = picture!.AllBelow<InquiryAreaTrigger>(inactiveToo: true).Where(static area => area.InquiryType == InquiryAreaTrigger.AreaType.Clew).ToList();
        record.ClewCount = AcquiredClewCount = clues.Count(static clue => clue.IsClewGetted);
        foreach (var (place, tick) in Ticks.Index())
            tick.Active = clues.ElementAtOrDefault(place) is { IsClewGetted: true };
        // Once passed it stays passed, even if a later count differs. With 3 in the row, 2 found
        // clues leave it open and the third passes it.
        record.IsPassed |= AcquiredClewCount == row.ClewCount;
        if (record is not { IsPassed: true, IsSuccEventsPushed: false })
            return;
        // Marked at once, so that later counts don't owe the reward again; DoClose pays it.
        record.IsSuccEventsPushed = true;
        reward = EventTreeManager.Instance.Owe(row.SuccEventIds);
    }

    public void LeaveAtOnce()
    {
        // Skips the animation, and does nothing when no inquiry is up.
        if (world.IsDrawn)
            DoClose();
    }

    public void CloseInquiry()
    {
        if (!IsOpening || DialogView is { Object.Active: true })
            return;
        // Stops a look in progress, which would otherwise acquire its area during the closing.
        LetGo();
        IsDisableInput = true;
        picture!.Active = Tips.Active = false;
        Screen.Need<Animator>().Play("InquiryNewBgClose");
        Later(CloseSeconds, DoClose, "DoClose");
    }

    protected override void OnListen()
    {
        // The flag keeps out dialogues that close while no inquiry is open, and those of the
        // ending.
        Listen(OnDialogViewClose, () =>
        {
            if (isListening)
                OnDialogClosed();
        });
        Listen(GameEvent.GameSystem.OnResetGameManager, Reset);
        // One list serves both calls, so exactly the ids that were attached are detached.
        var (subject, ids) = (EventSubject.Instance, Openings.ConvertAll(opening => opening.EventID));
        subject.Attach(this, ids);
        UndoWithListening(() => subject.Detach(this, ids));
    }

    protected override void OnFrame()
    {
        if (!IsInputOn)
        {
            // Whatever lies over the picture takes it out of her hand.
            if (acquiring.Running)
                LetGo();
            return;
        }
        if (Pointers.PressBesideUi)
        {
            // A finger has not led it there, and a quick hand comes before it.
            Cursor.ComeTo(Mouse.Position);
            // Asks the physics directly, since FocusTriggers only changes when the cursor's
            // contacts do.
            LookAt(AreaAt(Mouse.Position));
        }
        else if (InputControl.GetAKeyDownInUI())
        {
            LookAt(FocusTriggers.FirstOrDefault());
        }
        if (InputControl.GetBKeyDownInUI() || Mouse.Down(1))
            CloseInquiry();
    }

    private void ShowPicture(string name)
    {
        if (!pictures.TryGetValue(name, out picture))
        {
            pictures[name] = picture = Templates.Make(Resources.Load<Template>(TemplateFolder + name)!, Screen.Need("Pictures"));
            return;
        }
        picture.Active = true;
    }

    private void ShowIcons(CorpseInquiryDefine row)
    {
        // An empty name or a sprite that isn't found hides the icon.
        foreach (var (icon, name) in new[] { Icon1, Icon2, Icon3, Icon4 }.Zip([row.ConfigurableIcon1, row.ConfigurableIcon2, row.ConfigurableIcon3, row.ConfigurableIcon4]))
        {
            icon.Sprite = name == "" ? null : Resources.Load<Sprite>(IconFolder + name);
            icon.Object.Active = icon.Sprite is not null;
        }
    }

    private void ShowTip(bool isPassed, bool isAnimated)
    {
        (Tips.Active, TextUnderwayTip.Object.Active, TextSuccessTip.Object.Active) = (!isAnimated, !isPassed, isPassed);
        // For the animated case the line before has switched it off, so this activates it anew.
        Tips.Active = true;
    }

    private static InquiryAreaTrigger? AreaAt(Vector2 place)
    {
        foreach (var shape in Physics.At(place, areasToo: true, onScreen: true))
        {
            if (shape.Object.Get<InquiryAreaTrigger>(enabledOnly: true) is { } area)
                return area;
        }
        return null;
    }

    private void LookAt(InquiryAreaTrigger? area)
    {
        if (acquiring.Running)
            return;
        if (area is null)
        {
            PuzzleSounds.Wrong();
            return;
        }
        // Kept for OnDialogClosed, which pays the events of the area last looked at.
        LastTrigger = area;
        if (area.IsClewGetted)
        {
            IsDisableInput = true;
            area.Replay();
        }
        else
        {
            acquiring.Routine = Routines.Run(Acquire(area), this);
        }
    }

    private IEnumerator Acquire(InquiryAreaTrigger area)
    {
        // Hiding also stops the cursor from moving, so Progress stays in its place.
        Cursor.HideCursor();
        Progress.Position = Cursor.Object.Position;
        Progress.Active = true;
        yield return Wait.Seconds(LookSeconds);
        Cursor.ShowCursor();
        Progress.Active = false;
        // Locked before the area begins, as its animation runs a while before ShowLines would lock
        // it.
        IsDisableInput = true;
        area.OnClewAcquire();
    }

    private void LetGo()
    {
        // A stopped Acquire can't undo its own changes, so the cursor and Progress are restored
        // here.
        Cursor.ShowCursor();
        acquiring.Stop();
        Progress.Active = false;
    }

    private void OnDialogClosed()
    {
        IsDisableInput = false;
        Cursor.Object.Active = true;
        Cursor.ShowCustomCursor();
        LastTrigger?.OnDialogViewClose();
        SayWhenAllIsFound();
    }

    private void SayWhenAllIsFound()
    {
        // Already true from the start for a picture passed on an earlier visit, so the ending
        // isn't repeated.
        if (IsInquiryPassed || !CurrentInquiryArchive!.IsPassed)
            return;
        (IsInquiryPassed, IsDisableInput, isListening, Cursor.Object.Active) = (true, true, false, false);
        ShowTip(isPassed: true, isAnimated: true);
        ending.Routine = Routines.Run(PuzzleEnding.Answer(Screen, CurrentInquiryDefine!.PassConversationId, CloseInquiry), this);
    }

    private void DoClose()
    {
        // Reached by the timer, by LeaveAtOnce and by Reset; cancelling keeps a pending timer from
        // closing a second time.
        CancelLater();
        acquiring.Stop();
        ending.Stop();
        world.Open();
        (LastTrigger, isListening) = (null, false);
        FocusTriggers.Clear();
        Progress.Active = Cursor.Object.Active = Screen.Active = false;
        Screen.GetBelow<PuzzleTick>(inactiveToo: true)?.Object.Active = false;
        // Paid last, when the world is open again and the screen is off.
        reward?.Pay();
    }

    private void Reset()
    {
        // An open inquiry is closed first, while its picture still exists. Later visits make the
        // pictures anew from the records.
        if (world.IsDrawn)
            DoClose();
        foreach (var made in pictures.Values)
            made.Destroy();
        pictures.Clear();
        (picture, CurrentInquiryDefine, CurrentInquiryArchive) = (null, null, null);
    }

    public sealed class Opening
    {
        [RefersTo<EventExDefine>] public int EventID;
        [RefersTo<CorpseInquiryDefine>] public int InquiryID;
    }
}
