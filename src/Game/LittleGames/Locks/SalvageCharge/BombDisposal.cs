namespace Duskwharf;

/// <summary>
/// A charge with a clock. Its wires must be cut in an order that is drawn afresh each time, and that only the panel under two
/// lids tells. A wrong cut lets the clock race to its end.
/// </summary>
[Needs("Root/View1", "Root/View2", "Root/View3", "Root/Time/Timer", "Root/Audio_Open", "Root/Audio_Scissors", "Root/Audio_Loop")]
[NeedsStates("Root/RightAni", "Wrong")]
public sealed class BombDisposal : PlainLittleGame
{
    public required LittleGameVirtualButton ViewButton;

    /// <summary>The second lid itself, which does what the button does.</summary>
    public required LittleGameVirtualButton SecondLid;

    /// <summary>Pushed when it goes off.</summary>
    [RefersTo<EventExDefine>] public int FailEventID;

    /// <summary>Lies over everything while no wire can be cut.</summary>
    public required SceneObject _block;

    private const int MostWires = 4, QuickAchievement = 10;
    private const float QuickSeconds = 120, CutSeconds = 0.25f, CalmSeconds = 0.6f;

    private readonly Slot _FailTask = new();
    private readonly List<BombDisposalLine> ActiveLineList = [];

    /// <summary>For each wire, when its turn is: 1 is cut first.</summary>
    private readonly List<int> ResultsNumbers = [];

    private int BrokenIndex = 1;

    // On the way from the wires to the panel, not back.
    private bool _IsDown = true;

    private enum BombDisposalControlType
    {
        /// <summary>The wires.</summary>
        View1 = 1,

        /// <summary>The second lid, under the first.</summary>
        View2,

        /// <summary>The panel with the order.</summary>
        View3,
    }

    private BombDisposalTimer _MyTimer => field ??= Object.Need<BombDisposalTimer>("Root/Time/Timer");

    private BombDisposalControlType ControlType
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            Object.Need("Root/View2").Active = value == BombDisposalControlType.View2;
            Object.Need("Root/View3").Active = value == BombDisposalControlType.View3;
            if (value == BombDisposalControlType.View1)
                FocusLine?.IsFocus = true;
        }
    }

    private BombDisposalLine? FocusLine
    {
        get;
        set
        {
            field?.IsFocus = false;
            field = value;
            value?.IsFocus = true;
        }
    }

    private bool _isLock
    {
        get => _IsLock;
        set
        {
            _block.Active = value;
            SetLock(value);
        }
    }

    protected override void OnStart()
    {
        ViewButton.onClick += ShowNextView;
        SecondLid.onClick += ShowNextView;
        _MyTimer.onTimeBeZero += () =>
        {
            if (!_FailTask.Running)
                _FailTask.Routine = RunNow(Explode());
        };
        foreach (var line in Object.Need("Root/View1").AllBelow<BombDisposalLine>())
        {
            line.IsBroken = false;
            line.onLineClick += OnLineClick;
            line.onLineFocus += OnLineFocus;
            ActiveLineList.Add(line);
        }
        RandomResult();
        ControlType = BombDisposalControlType.View1;
        _isLock = false;
        _MyTimer.StartTimer();
        Sound("Audio_Loop").Play();
        RunNow(KeepOneKeyTooManyFromTheWires());
    }

    // From under the lids it leads up to the wires.
    protected override void OnBKeyDown()
    {
        if (ControlType == BombDisposalControlType.View1)
        {
            base.OnBKeyDown();
            return;
        }
        (ControlType, _IsDown) = (BombDisposalControlType.View1, true);
        Sound("Audio_Open").Play();
    }

    // She has just been speaking, and nobody gets a wire back.
    private IEnumerator KeepOneKeyTooManyFromTheWires()
    {
        _block.Active = true;
        yield return Wait.Seconds(CalmSeconds);
        _block.Active = _isLock;
    }

    private void RandomResult()
    {
        var pool = Enumerable.Range(1, MostWires).ToList();
        foreach (var digit in Object.Need("Root/View3").AllBelow<KeywardToImage>(inactiveToo: true))
        {
            if (pool is [])
            {
                Log.Error($"{Object.Path}: the panel has more than {MostWires} digits.");
                return;
            }
            var at = Rng.Int(0, pool.Count);
            ResultsNumbers.Add(pool[at]);
            digit.Key = pool[at].ToString();
            pool.RemoveAt(at);
        }
    }

    private void ShowNextView()
    {
        Sound("Audio_Open").Play();
        if (ControlType != BombDisposalControlType.View2)
        {
            _IsDown = ControlType == BombDisposalControlType.View1;
            ControlType = BombDisposalControlType.View2;
            return;
        }
        ControlType = _IsDown ? BombDisposalControlType.View3 : BombDisposalControlType.View1;
        _IsDown = !_IsDown;
    }

    private void OnLineFocus(BombDisposalLine line)
    {
        if (!IsSolved && !_LoseControl && !_MyTimer.IsRacing)
            FocusLine = line;
    }

    private void OnLineClick(BombDisposalLine line)
    {
        if (!TakesInput)
            return;
        _isLock = true;
        RunNow(Cut(line));
    }

    private IEnumerator Cut(BombDisposalLine line)
    {
        Sound("Audio_Scissors").Play();
        line.IsBroken = true;
        yield return Wait.Seconds(CutSeconds);

        // Too late: it has gone off under the blades.
        if (_FailTask.Running)
            yield break;
        line.IsFocus = false;
        ActiveLineList.Remove(line);
        if (ResultsNumbers.ElementAtOrDefault(line.LineID - 1) != BrokenIndex)
        {
            ControlType = BombDisposalControlType.View1;
            _IsDown = true;
            FocusLine = null;
            _MyTimer.FastToZero();
            yield break;
        }

        BrokenIndex++;
        if (ActiveLineList is not [])
        {
            _isLock = false;
            yield break;
        }
        FocusLine = null;
        _MyTimer.StopTimer();
        Sound("Audio_Loop").Stop();
        _FailTask.Stop();
        ControlType = BombDisposalControlType.View1;
        if (_MyTimer.AllTime - _MyTimer.CurTime <= QuickSeconds)
            AchievementManager.Instance.UnlockAchievement(QuickAchievement);
        Solve();
    }

    private IEnumerator Explode()
    {
        Sound("Audio_Loop").Stop();
        _isLock = true;
        var end = Object.Need<Animator>("Root/RightAni");
        end.Object.Active = true;
        yield return AnimatorUtil.WaitForAnimPlayOver(end, "Wrong");
        LittleGameViewEx.ClosePuzzle();
        NewEventListener.PushIfAny(FailEventID);
    }

    private AudioSource Sound(string name) => Object.Need<AudioSource>("Root/" + name);
}
