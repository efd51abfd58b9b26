/*
 * Runs the puzzle in two phases, told apart by whether the strip of choices is active. Open starts
 * either SetUp or, without power, a routine that only waits for leaving. Buttons, keys and mouse
 * all end in MoveHook or Commit, the mouse by way of a queue that ReadInput works off. Both set
 * _IsLock before the hook starts, and the hook's end events clear it, so one action finishes
 * before the next begins. Each successful set-down records the hatch and checks whether all goods
 * have arrived.
 */
namespace Duskwharf;

/// <summary>
/// A hoist in front of a row of hatches. The player first chooses what else has to go; then everything must come to the last
/// hatch, one piece at a time and never a heavy one upon a light one.
/// </summary>
[Needs("Hook", "Windows", "Goods", "GoodsReserve", "Canvas/Goods", "Canvas/DisableTip", "Canvas/Goods_NoLight")]
public sealed class GoodsTransportGame : PlainLittleGame
{
    /// <summary>While it is InActivity, the hoist has no power.</summary>
    [RefersTo<EventExDefine>] public int NonElectricity = 220494;

    /// <summary>Said then.</summary>
    [RefersTo<DialogDefine>] public int NonElectricityDialog;

    public LittleGameTip? TipView;
    public LittleGameVirtualButton? ExitButton, LeftButton, RightButton, CommitButton;
    public required AudioSource AudioMove, AudioDraw, AudioDown, AudioChoose, AudioButton;
    public required InquirySystemTip Refusal;

    /// <summary>Said when something cannot be set down.</summary>
    [RefersTo<LocalizationDefineDefine>] public int RefusalText;

    private const float FlashSeconds = 0.5f, FallSeconds = 0.9f;

    private readonly Slot _InputTask = new();
    private List<GoodsTransportWindow> _WindowList = [];
    private List<GoodsTransportGoods> _GoodsList = [];
    private List<GoodsTransportUIItem> _GoodsItemList = [];
    private GoodsTransportUIItem? _CurUIItem;
    private int _CurrentWindow;

    // The hatches at which the mouse wants something taken or set down, and the one on which it was pressed.
    private readonly Queue<int> errands = new();
    /// <summary>
    /// It is -1 while no press counts.
    /// </summary>
    private int pressedWindow = -1;

    private bool IsChoosing => Strip.Active;

    private SceneObject Strip => Object.Need("Canvas/Goods");

    private GoodsTransportHook _MyHook => field ??= Object.Need<GoodsTransportHook>("Hook");

    protected override void Open()
    {
        TipView?.IsLock = true;
        ExitButton?.onClick += OnExitButtonDown;
        var hasPower = EventModel.Instance.GetEventState(NonElectricity) != EventState.InActivity;
        Object.Need("Canvas/DisableTip").Active = Object.Need("Canvas/Goods_NoLight").Active = !hasPower;
        Strip.Active = hasPower;
        if (hasPower)
        {
            ShowFirstLine(SetUp);
            return;
        }
        if (NonElectricityDialog != 0)
            ShowLine(NonElectricityDialog);
        // SetUp does not run on this path, so the hatch list stays empty and WindowAt gives -1:
        // the mouse can queue nothing.
        _InputTask.Routine = RunNow(ReadLeaving());
    }

    protected override void OnFrame()
    {
        // A press is forgotten as soon as one of these holds, so a release afterwards does
        // nothing. New clicks also wait until the queue is empty.
        if (IsChoosing || !TakesInput || errands.Count > 0 || LittleGameViewEx.MousePlace is not { } pointer)
        {
            pressedWindow = -1;
            return;
        }
        var window = WindowAt(pointer);
        if (Mouse.Down(0))
            pressedWindow = Pointers.PressIsSecond ? -1 : window;
        if (!Mouse.Up(0) || pressedWindow < 0)
            return;
        // A drag from hatch 0 to hatch 2 with an empty hook queues 0 and 2: take there, set down
        // here. A click queues its hatch once, and a loaded hook needs only the hatch of the
        // release.
        if (window != pressedWindow && _MyHook.CurrentGoods is null)
            errands.Enqueue(pressedWindow);
        if (window >= 0)
            errands.Enqueue(window);
    }

    private void SetUp()
    {
        _WindowList = Object.Need("Windows").AllBelow<GoodsTransportWindow>();
        _GoodsList = Object.Need("Goods").AllBelow<GoodsTransportGoods>();
        _GoodsItemList = Strip.AllBelow<GoodsTransportUIItem>();
        _MyHook.onMoveOver += OnHookMoveOver;
        _MyHook.onHookGoodsOver += OnHookGoodsOver;
        _MyHook.onDropGoodsOver += OnDropGoodsOver;
        // The hook starts above hatch 0, which matches the initial _CurrentWindow; its height is
        // kept.
        _MyHook.Object.Position = new(_WindowList[0].Position.X, _MyHook.Object.Position.Y, 0);
        LeftButton?.onClick += OnLeftButtonDown;
        RightButton?.onClick += OnRightButtonDown;
        CommitButton?.onClick += OnCommitButtonDown;
        foreach (var item in _GoodsItemList)
        {
            item.onClick += OnSelectGoods;
            item.MyButton.onFocus += () => Select(item);
        }
        Select(_GoodsItemList[0]);
        _InputTask.Routine = RunNow(ReadInput());
    }

    private void OnLeftButtonDown() => Steer(-1);

    private void OnRightButtonDown() => Steer(1);

    private void OnCommitButtonDown()
    {
        if (!TakesInput)
            return;
        if (IsChoosing)
            _CurUIItem?.Click();
        else
            Commit();
    }

    private void Steer(int step)
    {
        if (!TakesInput)
            return;
        // One step means the neighbouring hatch or the neighbouring choice; past either end there
        // is only the wrong sound.
        if (!IsChoosing)
            MoveHook(step);
        else if (_GoodsItemList.ElementAtOrDefault(_GoodsItemList.IndexOf(_CurUIItem!) + step) is { } next)
            Select(next);
        else
            PuzzleSounds.Wrong();
    }

    private void Select(GoodsTransportUIItem item)
    {
        if (item == _CurUIItem || !IsChoosing)
            return;
        // The first selection, made by SetUp, is silent.
        if (_CurUIItem is not null)
            AudioChoose.Play();
        _CurUIItem?.MyButton.SetSelected(false);
        _CurUIItem = item;
        item.MyButton.SetSelected(true);
    }

    private void OnSelectGoods(int id)
    {
        if (!TakesInput || !IsChoosing
            || Object.Need("GoodsReserve").AllBelow<GoodsTransportGoods>(inactiveToo: true).Find(goods => goods.GoodsID == id) is not { } chosen)
            return;
        // From here on the chosen piece counts for the win as well, so it too must reach the last
        // hatch.
        _GoodsList.Add(chosen);
        chosen.Object.SetParent(Object.Need("Goods"));
        // Ends the choosing: IsChoosing turns false, and the same buttons now drive the hook.
        Strip.Active = false;
        TipView?.IsLock = false;
        AudioButton.Play();

        // It comes down from the hatch, and nobody takes it out of the air.
        _IsLock = true;
        Later(FallSeconds, () => _IsLock = false);
    }

    private int WindowAt(Vector2 place) => _WindowList.FindIndex(window => window.Holds(place));

    private void GoOn()
    {
        // The errand stays queued until the hook is there. From hatch 0 to hatch 3 this takes
        // three calls with one step each, and the fourth call commits.
        if (errands.Peek() != _CurrentWindow)
        {
            MoveHook(Math.Sign(errands.Peek() - _CurrentWindow));
            return;
        }
        errands.Dequeue();
        Commit();
    }

    private void MoveHook(int step)
    {
        if (_WindowList.ElementAtOrDefault(_CurrentWindow + step) is not { } next)
        {
            PuzzleSounds.Wrong();
            return;
        }
        // The index names the target while the hook is still travelling; the lock keeps it from
        // being used before arrival.
        _CurrentWindow += step;
        _IsLock = true;
        _MyHook.MoveTo(next.Position);
        AudioMove.Play();
    }

    private void Commit()
    {
        _IsLock = true;
        // What the hook holds decides between taking and setting down.
        if (_MyHook.CurrentGoods is null)
        {
            _MyHook.HookGoods();
            AudioDraw.Play();
        }
        else
        {
            _MyHook.DropGoods();
            AudioDown.Play();
        }
    }

    private void OnHookMoveOver() => _IsLock = false;

    private void OnHookGoodsOver(GoodsTransportGoods? goods)
    {
        _IsLock = false;
        // Nothing was taken, so the set-down that a drag has queued must go too; otherwise the
        // hook would try to take something at that hatch.
        if (goods is null)
            errands.Clear();
    }

    private void OnDropGoodsOver(bool isDown, GoodsTransportGoods goods)
    {
        _IsLock = false;
        if (!isDown)
        {
            // The goods are still on the hook and keep their old WindowIndex, so another hatch can
            // be tried.
            Refusal.Show(RefusalText);
            return;
        }
        goods.WindowIndex = _CurrentWindow;
        // With four hatches each piece must have index 3. The hook has just been emptied, so no
        // piece is in the air during this check.
        if (_GoodsList.TrueForAll(one => one.WindowIndex == _WindowList.Count - 1))
            Solve(events: [.. Config.SuccTriggerEvent, .. _GoodsList.Select(static one => one.SuccessEventID)]);
    }

    private IEnumerator ReadLeaving()
    {
        while (true)
        {
            yield return null;
            if (TakesInput && InputControl.GetAKeyDownInUI())
                LittleGameViewEx.AskToLeave();
        }
    }

    private IEnumerator ReadInput()
    {
        while (true)
        {
            yield return null;
            if (!TakesInput)
                continue;
            // Queued mouse errands come before keys, and one pass does at most one thing.
            if (errands.Count > 0)
            {
                GoOn();
            }
            else if (TipView is { IsLock: false } && InputControl.GetResetKeyDownInUI())
            {
                yield return HoldForHelp(TipView);
            }
            else if (InputControl.GetAKeyDownInUI())
            {
                OnCommitButtonDown();
                RunNow(Flash(CommitButton));
            }
            else if (InputControl.ReadStepInUI().X is var way && Math.Abs(way) > Menus.Push)
            {
                var isFlashing = !IsChoosing;
                Steer(Math.Sign(way));
                if (isFlashing)
                    RunNow(Flash(way > 0 ? RightButton : LeftButton));
            }
        }
    }

    /// <summary>
    /// Started as a routine of its own, so that reading input does not pause for the half second.
    /// </summary>
    private static IEnumerator Flash(LittleGameVirtualButton? button)
    {
        button?.SetSelected(true);
        yield return Wait.Seconds(FlashSeconds);
        button?.SetSelected(false);
    }
}
