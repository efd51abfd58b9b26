namespace Duskwharf;

/// <summary>
/// A balance. What shows its weight goes left, what hides it goes right. Level, the right side is known from then on. The last
/// thing to be known ends the game.
/// </summary>
[Needs("Element")]
[NeedsStates("Balance", "New State")]
public sealed class BalanceGame : RebuiltGame
{
    private const float LookSeconds = 0.9f;

    private readonly List<BalanceItem> items = [], PoleLeft = [], PoleRight = [];
    private int CurIndex;

    // The pans were equal when something last changed. They count as weighed once the beam has come to rest.
    private bool IsPoise;

    public override bool IsMoving => IsWeighing || base.IsMoving;

    private bool IsWeighing => IsPoise && PoleLeft.Count > 0 && PoleRight.Count > 0;

    private Animator Beam => field ??= Object.Need<Animator>("Balance");

    protected override void OnStart()
    {
        items.AddRange(Object.Need("Element").AllBelow<BalanceItem>());
        foreach (var (index, item) in items.Index())
        {
            item.PitchBtn.onPitchClick = () => OnPitchClick(index);
            item.PitchBtn.onClick.Add(() => OnPointerClick(index));
            foreach (var thing in item.OnPan)
                thing.onPressed = () => OnPointerClick(index);
            Mark(item, false);
        }
        ResetButton?.onClick += () =>
        {
            if (TakesInput)
                EmptyPans();
        };
        OnPitchClick(CurIndex);
    }

    protected override void OnFrame()
    {
        if (!TakesInput)
            return;
        if (IsWeighing && Beam.IsIn("New State"))
            RunNow(Weigh());
        else if (InputControl.GetAKeyDownInUI())
            OnClick(CurIndex);
        else if (InputControl.GetResetKeyUpInUI())
            EmptyPans();
        else if (InputControl.GetAxisDownInUI().X is not 0 and var way)
            MoveCursor(Math.Sign(way));
    }

    private static void Mark(BalanceItem item, bool isMarked)
    {
        if (isMarked)
            item.PitchBtn.SetPichOnState = true;
        else
            item.PitchBtn.SetNormalState = true;
        item.PitchBtn.Object.Need<Image>().Color = isMarked ? Color.White : Color.White with { A = 0 };
        foreach (var thing in item.OnPan)
            thing.Ring.Active = isMarked;
    }

    private void OnPitchClick(int index)
    {
        if (index != CurIndex)
            PuzzleSounds.Focus();
        Mark(items[CurIndex], false);
        Mark(items[CurIndex = index], true);
    }

    // What a double click has put there stays.
    private void OnPointerClick(int index)
    {
        if (!Pointers.PressIsSecond)
            OnClick(index);
    }

    private void OnClick(int index)
    {
        if (!TakesInput)
            return;
        PuzzleSounds.Press();
        OnPitchClick(index);
        var item = items[index];
        if (PoleLeft.Remove(item) || PoleRight.Remove(item))
            item.Vail();
        else
            (item.Put() ? PoleLeft : PoleRight).Add(item);
        ToPole();
    }

    private void MoveCursor(int way)
    {
        if (CurIndex + way is var index && index >= 0 && index < items.Count)
            OnPitchClick(index);
    }

    private void ToPole()
    {
        var tilt = PoleLeft.Sum(item => item.Weight) - PoleRight.Sum(item => item.Weight);
        Beam.SetBool("RightUp", tilt > 0);
        Beam.SetBool("LeftUp", tilt < 0);
        IsPoise = tilt == 0;
    }

    // All of it hangs there for a look, and the last time for good.
    private IEnumerator Weigh()
    {
        IsPoise = false;
        PoleRight.ForEach(item => item.ShowWeight = true);
        if (PoleRight.Exists(item => item.IsEndGame))
        {
            Solve();
            yield break;
        }
        SetLock(true);
        yield return Wait.Seconds(LookSeconds);
        SetLock(false);
        EmptyPans();
    }

    private void EmptyPans()
    {
        PuzzleSounds.Press();
        foreach (var item in PoleLeft.Concat(PoleRight))
            item.Vail();
        PoleLeft.Clear();
        PoleRight.Clear();
        ToPole();
        IsPoise = false;
    }
}

public sealed class BalanceItem : Component, IPointerPull
{
    public int Weight;

    /// <summary>How it looks on either pan.</summary>
    public SceneObject? LeftPoleGo, RightPoleGo;

    /// <summary>Its label, with its weight and without. It stays in the tray.</summary>
    public SceneObject? Num, NoNum;

    public required SceneObject Picture;

    public required UIButton PitchBtn;

    /// <summary>To know its weight is what the game is about.</summary>
    public bool IsEndGame;

    public bool ShowWeight
    {
        get;
        set
        {
            field = value;
            ShowLabel();
        }
    }

    public IEnumerable<BalancePanThing> OnPan => new[] { LeftPoleGo, RightPoleGo }.OfType<SceneObject>().Select(static picture => picture.Need<BalancePanThing>());

    /// <summary>Up from the tray.</summary>
    public bool GoesWith(Vector2 pull) => pull.Y > 0;

    /// <summary>Onto the pan of its side: true for the left one.</summary>
    public bool Put()
    {
        Lie(ShowWeight ? LeftPoleGo : RightPoleGo);
        return ShowWeight;
    }

    /// <summary>Back into the tray.</summary>
    public void Vail() => Lie(null);

    protected override void OnActivate() => ShowLabel();

    private void Lie(SceneObject? onPan)
    {
        Picture.Active = PitchBtn.Object.Active = onPan is null;
        LeftPoleGo?.Active = onPan == LeftPoleGo;
        RightPoleGo?.Active = onPan == RightPoleGo;
    }

    private void ShowLabel()
    {
        Num?.Active = ShowWeight;
        NoNum?.Active = !ShowWeight;
    }
}

/// <summary>A thing on a pan. It goes back as soon as it is pressed, so it can be clicked away and pulled away.</summary>
public sealed class BalancePanThing : Component, IPointerDown
{
    public Action? onPressed;

    public SceneObject Ring => Object.Need("FocusGO");

    public void OnPointerDown(PointerInfo pointer) => onPressed?.Invoke();
}
