namespace Duskwharf;

/// <summary>A pin-tumbler lock, sawn open. A pick lifts one pin after the other; each must be held at the line for a moment.</summary>
[Needs("Root/SlotsParent", "Root/Handler", "Root/Audio_Move", "Root/Audio_Up", "Root/Audio_Down")]
[NeedsStates("Root/Right", "Unlock")]
[NeedsStates("Root/RightAni/Ani1", "Open", "Close")]
public sealed class SpringLock : PlainLittleGame
{
    public LittleGameVirtualButton? ExitButton, UpButton, LeftButton, RightButton;

    private bool _IsUp;

    public List<SpringLockSlot> SlotList => field ??= [.. Object.Need("Root/SlotsParent").AllBelow<SpringLockSlot>(inactiveToo: true)];

    public SpringLockHandler Handler => field ??= Object.Need<SpringLockHandler>("Root/Handler");

    [NotData]
    public SpringLockSlot? CurrentSlot
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (value is not null)
                Handler.Object.LocalPosition = new(value.Object.LocalPosition.X, Handler.MinY, 0);
            UpdateSlotMinY();
        }
    }

    private int CurrentIndex => SlotList.IndexOf(CurrentSlot!);

    // The pins of the current slot must not pass the top of their chamber.
    private float HighestPick => CurrentSlot is { } slot ? Math.Min(Handler.MaxY, Handler.LockTopY - slot.PinsHeight) : Handler.MaxY;

    protected override void OnStart()
    {
        CurrentSlot = SlotList[0];
        foreach (var slot in SlotList)
        {
            (slot.SuccessYPos, slot.SuccessRange) = (Handler.SuccessY, Handler.SuccessRange);
            slot.onFail += Fail;
            slot.onLock += CheckSuccess;
            slot.onTake += pointer =>
            {
                Take(slot);
                Handler.Take(pointer, slot.Object, slot.MinY);
            };
        }
        ExitButton?.onClick += OnExitButtonDown;
        UpButton?.onPress += OnUpButtonDown;
        LeftButton?.onClick += () => Step(-1);
        RightButton?.onClick += () => Step(1);
    }

    protected override void OnFrame()
    {
        if (CurrentSlot is { IsHeldUp: true } || Handler.IsPulledUp)
            OnUpButtonDown();
        if (TakesInput && SlotList is [var first, var second, ..] && Handler.ReadSteps(second.Object.LocalPosition.X - first.Object.LocalPosition.X) is not 0 and var steps)
            Step(steps);
        if (TakesInput && !_IsUp && Handler.HandlerYPos - Handler.FallSpeed * Clock.Step is var lower && lower > Handler.MinY)
            MovePickTo(lower);
        _IsUp = false;
    }

    private void OnUpButtonDown()
    {
        if (!TakesInput)
            return;
        _IsUp = true;
        MovePickTo(Handler.HandlerYPos + Handler.MoveSpeed * Clock.Step);
    }

    private void Step(int by)
    {
        if (SlotList.ElementAtOrDefault(CurrentIndex + by) is { } next)
            Take(next);
        else
            PuzzleSounds.Wrong();
    }

    private void Take(SpringLockSlot slot)
    {
        if (!TakesInput || slot == CurrentSlot)
            return;
        CurrentSlot = slot;
        Play("Audio_Move");
    }

    private void MovePickTo(float height)
    {
        Handler.HandlerYPos = Math.Max(Handler.MinY, Math.Min(height, HighestPick));
        UpdateSlotMinY();
    }

    // The tip carries the current slot's pins, and the shaft those before it.
    private void UpdateSlotMinY()
    {
        if (CurrentSlot is null)
            return;
        for (var i = 0; i < SlotList.Count; i++)
            SlotList[i].SetMinY(i < CurrentIndex ? Handler.StickYPos : i == CurrentIndex ? Handler.HandlerYPos : SpringLockSlot.MINYVALUE);
    }

    private void CheckSuccess()
    {
        Play("Audio_Up");
        var locked = CurrentIndex;
        if (locked < SlotList.Count - 1)
        {
            CurrentSlot = SlotList[locked + 1];
            Handler.SlipAway();
            Play("Audio_Move");
        }
        Indicator(locked + 1).Play("Open");
        if (SlotList.TrueForAll(slot => slot.IsLock))
            Solve(AnimatorUtil.WaitForAnimPlayOver(Object.Need<Animator>("Root/Right"), "Unlock"));
    }

    private void Fail()
    {
        foreach (var slot in SlotList)
        {
            slot.Pop();
            slot.IsLock = false;
        }
        Handler.HandlerYPos = Math.Min(Handler.HandlerYPos, Handler.SuccessY - Handler.FailOffset - CurrentSlot!.LowerPinHeight);
        UpdateSlotMinY();
        Play("Audio_Down");
        _IsLock = true;
        RunNow(FailLock());
    }

    private IEnumerator FailLock()
    {
        yield return Wait.Seconds(Handler.LockTime);
        _IsLock = false;

        // Every pin has dropped, also those beyond one to which the pick had gone back.
        foreach (var lit in Enumerable.Range(1, SlotList.Count).Select(Indicator).Where(static lamp => lamp.IsIn("Open")))
            lit.Play("Close");
        CurrentSlot = SlotList[0];
    }

    private Animator Indicator(int number) => Object.Need<Animator>($"Root/RightAni/Ani{number}");

    private void Play(string sound) => Object.Need<AudioSource>("Root/" + sound).Play();
}

/// <summary>The pick. Heights are those of the lock's layout, upwards. The hand that pulls it, or a pin on it, lifts it and takes it from pin to pin.</summary>
public sealed class SpringLockHandler : Component, IPointerDown
{
    /// <summary>Units a second, while it is pushed and while it falls.</summary>
    public float MoveSpeed = 10, FallSpeed = 5;

    public required float MaxY;
    public float MinY = -70;

    /// <summary>Of its shaft, from its tip.</summary>
    public float StickOffset = -40;

    /// <summary>Where the chambers end.</summary>
    public float LockTopY = 180;

    /// <summary>Where an upper pin must be held, give or take the range.</summary>
    public float SuccessY = 100, SuccessRange = 10;

    /// <summary>Seconds for which the lock is blocked after a failure.</summary>
    public float LockTime = 1;

    /// <summary>How far below the line a failure drops the pick.</summary>
    public float FailOffset = 20;

    private readonly Pull pull = new();
    private PointerInfo? hand;
    private SceneObject? held;
    private float grip;

    /// <summary>It hangs behind the hand that lifts it.</summary>
    public bool IsPulledUp => hand is { Pressed: { } pressed } && pressed == held && hand.Position.Y - grip > HandlerYPos;

    [NotData]
    public float HandlerYPos
    {
        get => Object.LocalPosition.Y;
        set => Object.LocalPosition = Object.LocalPosition with { Y = value };
    }

    public float StickYPos => HandlerYPos + StickOffset;

    public void OnPointerDown(PointerInfo pointer) => Take(pointer, Object, HandlerYPos);

    /// <param name="thing">What the hand holds.</param>
    /// <param name="height">Where the pick touches that, or should.</param>
    public void Take(PointerInfo pointer, SceneObject thing, float height)
    {
        (hand, held, grip) = (pointer, thing, pointer.Position.Y - height);
        pull.Begin(pointer.Position);
    }

    /// <summary>Out of the hand that holds it.</summary>
    public void SlipAway() => hand = null;

    /// <summary>How many pins further it has been pulled; below 0 it goes back.</summary>
    public int ReadSteps(float width)
    {
        if (hand is null)
            return 0;
        pull.Follow(hand.Position);
        var steps = pull.Next(new(width)) switch { Direction.Right => 1, Direction.Left => -1, _ => 0 };

        // It comes to the next pin from below.
        grip = steps == 0 ? grip : hand.Position.Y - MinY;
        return steps;
    }
}
