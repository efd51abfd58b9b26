/*
 * Runs a list page with a detail panel. Show fills the list, takes the keys and stops game time;
 * Hide releases the time and lets the closing animation play out. While the page is active,
 * OnFrame eases the scroll towards its target, updates arrows and slider and, once the input lock
 * has run out and the panel hasn't the focus, reads the keys. Those lead to Next, Prev, Confirm or
 * the other page, which the subclasses supply along with the focused entry. HistoryEntry is one
 * row of such a list, and its Fill decides how much of a dossier it gives away.
 */
namespace Duskwharf;

/// <summary>
/// A page of the history: a list, and beside it what is known of the chosen one. The title shows it, and in play the view
/// manager can. Game time stands under it, and all its waits are real time.
/// </summary>
[Needs("Back", "NpcList/Scroll View/Viewport/Content", "NpcList/Arrow/TopArrow", "NpcList/Arrow/BottomArrow", "NpcList/Arrow/Slider", "Audio_Choose", "Audio_Press")]
public abstract class HistoryPage : Component, IUIBaseEx
{
    public float MoveInterval = 0.1f, MoveIntervalStart = 0.5f, SetOpenAnimaDelay, SetCloseAnimaDelay;
    public bool IsStartSceneMode, MyIsUIMask = true;
    public required Template NpcItemGo;

    private const float HideSeconds = 0.15f, InputDelay = 0.5f, MoveSpeed = 10;

    private readonly Slot hiding = new();
    private ControlRequest? pause;
    /// <summary>
    /// MoveTime starts below zero so that the first direction moves at once. Show replaces the 1
    /// second of lock with InputDelay.
    /// </summary>
    private float MoveTime = -0.5f, _LoseControlTime = 1, scrollTarget;

    [NotData]
    public abstract UIType type { get; set; }

    [NotData]
    public bool IsActive { get; set; }

    public bool IsUIMask => MyIsUIMask;

    public float OpenAnimaDelay => SetOpenAnimaDelay;

    public float CloseAnimaDelay => SetCloseAnimaDelay;

    protected SceneObject Content => field ??= Object.Need("NpcList/Scroll View/Viewport/Content");

    /// <summary>What must be in sight.</summary>
    protected abstract Rect? Focused { get; }

    protected abstract DossierPanel Panel { get; }

    /// <summary>On which side the other page lies: -1 or 1.</summary>
    protected abstract int OtherPage { get; }

    private ScrollView List => field ??= Object.Need<ScrollView>("NpcList/Scroll View");

    private LittleGameVirtualButton TopArrow => field ??= Object.Need<LittleGameVirtualButton>("NpcList/Arrow/TopArrow");

    private Slider Slider => field ??= Object.Need<Slider>("NpcList/Arrow/Slider");

    private LittleGameVirtualButton BottomArrow => field ??= Object.Need<LittleGameVirtualButton>("NpcList/Arrow/BottomArrow");

    /// <param name="param">The number of the one to begin with, if any.</param>
    public void Show(bool isPlayTween, object[] param)
    {
        // An earlier Hide may still be waiting to switch the object off.
        hiding.Stop();
        IsActive = Object.Active = true;
        InitView(param is [int openHistoryId, ..] ? openHistoryId : 0);

        // The list has its height only once it has been laid out.
        Routines.Run(PlaceList(), this);
        _LoseControlTime = InputDelay;
        InputControl.TakeKeys<UIInput>(this);
        Animate(isOpen: true);
        pause = InputControl.StopTime(this);
    }

    public void Hide(bool isPlayTween)
    {
        // OnFrame stops at this flag, though the object stays on for HideSeconds so that the
        // animation can be seen.
        IsActive = false;
        pause?.Release();
        Animate(isOpen: false);
        if (Object.Active)
            hiding.Routine = Routines.Run(Hiding(), this);
    }

    public void UpdateUI(object? data, object[] param) { }

    public abstract void Next();

    public abstract void Prev();

    public void FocusInfoView()
    {
        // From here on OnFrame reads no list keys until Interactive is false again.
        Panel.Interactive = true;
        ShowDown(true);
    }

    public void OnInfoToItem() => ShowDown(false);

    /// <summary>To the other page.</summary>
    protected void ChangePage()
    {
        ToOtherPage();
        // Half a second without keys on this page, as after Show.
        _LoseControlTime = InputDelay;
    }

    protected abstract void ToOtherPage();

    protected abstract void InitView(int openHistoryId);

    /// <summary>The confirm key, on the list.</summary>
    protected abstract void Confirm();

    /// <summary>The chosen entry shows that the panel has the focus.</summary>
    protected abstract void ShowDown(bool isDown);

    protected abstract (bool Up, bool Down) Ways();

    /// <summary>By keys or pad.</summary>
    protected virtual void Move(Vector2 way)
    {
        // The longer axis decides, and a tie is vertical: (0.3, 0.8) gives Step(-1), so up is
        // Prev. A sideways push does nothing unless a subclass overrides this.
        if (Math.Abs(way.Y) >= Math.Abs(way.X))
            Step(-Math.Sign(way.Y));
    }

    protected void TakeFocusBack()
    {
        if (!Panel.Interactive)
            return;
        Panel.Interactive = false;
        OnInfoToItem();
    }

    protected void Play(string sound) => Object.Need<AudioSource>("Audio_" + sound).Play();

    protected void ScrollToFocus(bool atOnce = false)
    {
        if (Focused is not { } focused)
            return;
        // OnFrame eases towards it unless atOnce jumps there. With no focused entry the old target
        // stays.
        scrollTarget = List.OffsetToShow(focused);
        if (atOnce)
            List.Offset = scrollTarget;
    }

    protected override void OnCreate()
    {
        TopArrow.onClick += Prev;
        BottomArrow.onClick += Next;
        Panel.onFocus += FocusInfoView;
        Panel.onBack += OnInfoToItem;
        Object.Need<LittleGameVirtualButton>("Back").onClick += Leave;
    }

    protected override void OnFrame()
    {
        if (!IsActive)
            return;
        // Within half a unit it rests. The share of the way is capped at 1 so that a long frame
        // can't overshoot: 0.016 seconds cover 16 percent, or 32 of a remaining 200.
        if (Math.Abs(scrollTarget - List.Offset) > 0.5f)
            List.Offset = Mathx.Lerp(List.Offset, scrollTarget, Math.Min(1, MoveSpeed * Clock.RealStep));
        ShowPlace();
        if (_LoseControlTime > 0)
            _LoseControlTime -= Clock.RealStep;
        else if (!Panel.Interactive && InputControl.HasKeys(Object))
            ReadKeys();
    }

    // A list that folds grows too long, or short enough, without a step.
    private void ShowPlace()
    {
        var (up, down) = Ways();
        var isLong = Slider.Object.Active = List.Range > 0;
        (TopArrow.Object.Active, BottomArrow.Object.Active) = (up && isLong, down && isLong);
        // 1 at the top and 0 at the end: offset 100 in a range of 400 gives 0.75. A list that fits
        // has no range, and isLong keeps that zero out of the division.
        Slider.Value = isLong ? 1 - List.Offset / List.Range : 1;
    }

    private void ReadKeys()
    {
        // The first match below wins. page.X counts only towards the side where the other page
        // lies: with OtherPage at -1, a press of -1 gives 1 and changes the page, a press of 1
        // doesn't. The reset key does so from either side.
        var page = InputControl.GetLBAxisDownInUI();
        InputControl.GetLBAxisMoveInUI();
        InputControl.GetLBAxisUpInUI();
        if (InputControl.GetAKeyDownInUI())
            Confirm();
        else if (InputControl.GetBKeyDownInUI())
            Leave();
        else if (page.X * OtherPage > 0 || InputControl.GetResetKeyUpInUI())
            ChangePage();
        else
            Navigate();
    }

    private void Leave()
    {
        if (IsStartSceneMode)
            LoginHistoryView.Instance!.Hide();
        else
            UIManager.Instance!.HideCurUI();
    }

    // A direction that is held moves at once, then after a while, then quickly.
    private void Navigate()
    {
        // The wheel takes one entry a frame however far it turned, and doesn't wait for MoveTime.
        if (!Panel.TakesWheel)
            Step(-Mouse.WheelSteps);
        MoveTime -= Clock.RealStep;
        var pressed = InputControl.GetAxisDownInUI();
        var held = pressed != Vector2.Zero ? pressed : InputControl.GetAxisMoveInUI();
        if (held != Vector2.Zero && MoveTime <= 0)
        {
            Move(held);
            // With the default values a fresh press waits 0.5 seconds and a held one 0.1, so the
            // moves come at about 0, 0.5, 0.6 and 0.7 seconds.
            MoveTime = pressed != Vector2.Zero ? MoveIntervalStart : MoveInterval;
        }
        // Letting go clears the wait, so that quick taps each count.
        if (InputControl.GetAxisUpInUI())
            MoveTime = 0;
    }

    private void Step(int way)
    {
        if (way > 0)
            Next();
        else if (way < 0)
            Prev();
    }

    private void Animate(bool isOpen)
    {
        Object.Get<Animator>()?.SetBool("IsClose", !isOpen);
        Object.Get<Animator>()?.SetBool("IsOpen", isOpen);
    }

    private IEnumerator PlaceList()
    {
        yield return null;
        ScrollToFocus(atOnce: true);
    }

    private IEnumerator Hiding()
    {
        yield return Wait.RealSeconds(HideSeconds);
        // IsActive and not false, so that a page shown again in the meantime stays.
        Object.Active = IsActive;
    }
}

/// <summary>An entry of a history list.</summary>
[Needs("Name", "New", "Hot", "Focus")]
public abstract class HistoryEntry : Component
{
    [NotData]
    public NpcInfoDefine NPCDef { get; set; } = new();

    public LittleGameVirtualButton MyButton => field ??= Object.Need<LittleGameVirtualButton>();

    /// <summary>
    /// Down is shown by making the focus frame not interactable.
    /// </summary>
    [NotData]
    public bool IsDown { set => FocusGO.interactable = !value; }

    private LittleGameVirtualButton FocusGO => field ??= Object.Need<LittleGameVirtualButton>("Focus");

    public void SetName(string text) => Object.Need<Text>("Name").Content = text;

    public void SetHot(bool isHot) => Object.Need("Hot").Active = isHot;

    public void SetNew(bool isNew) => Object.Need("New").Active = isNew;

    public void SetChoose(bool isChosen)
    {
        FocusGO.Object.Active = isChosen;
        FocusGO.SetSelected(isChosen);
    }

    /// <summary>Of somebody, or something, that she has no file on, only that there is one.</summary>
    public virtual void Fill(NpcInfoDefine row, Action onClick)
    {
        // With isCreate false, null marks what she has no file on, and the name in the row isn't
        // given away.
        var dossier = HistoryModel.Instance.GetNpcInfoById(row.ID, isCreate: false);
        NPCDef = row;
        SetNew(dossier is { IsNew: true });
        SetHot(false);
        SetChoose(false);
        SetName(dossier is null ? "???" : DossierTexts.Local(dossier.Name));
        // Fill can run again on the same entry, and the earlier click action would otherwise be
        // called too.
        MyButton.ClearEvent();
        MyButton.onClick += onClick;
    }
}
