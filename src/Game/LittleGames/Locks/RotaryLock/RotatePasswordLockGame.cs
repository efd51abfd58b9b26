namespace Duskwharf;

/// <summary>
/// A safe's dial. A number is entered by turning back from it; turning on enters nothing, and the first turn only sets the
/// direction.
/// </summary>
[NeedsStates("Result", "End_Wrong", "End_Def")]
public sealed class RotatePasswordLockGame : SealedLock
{
    public required Animator GameAnimator;
    public required RotateLockPlate LockPlate;

    /// <summary>Pushed when it is closed unsolved.</summary>
    [RefersTo<EventExDefine>] public int GameCloseEvent;

    /// <summary>The display, hidden while a result is shown.</summary>
    public required SceneObject PrinterGO;

    public Sprite? NoneInputSprite;

    /// <summary>The dial has settled on a number; a number was entered.</summary>
    public AudioSource? AudioChoose, AudioPresse, AudioOpen;

    public List<SpriteRenderer> NumberPrintList = [];
    public List<Sprite> NumberSpriteList = [];

    private const float WrongSeconds = 0.5f;

    private readonly List<int> _HaveInputPasswords = [];
    private bool? isClockwise;

    // The last turn has only entered a number, and it stands wherever that has led.
    private bool isOnItsWay;

    protected override int UnsolvedEvent => GameCloseEvent;

    private List<int> Code => Config.Password;

    public void ClockwiseRotate() => TryRotate(clockwise: true);

    public void AnticlockRotate() => TryRotate(clockwise: false);

    /// <summary>By one number, so that none is entered.</summary>
    public void TurnOn() => TryRotate(isClockwise ?? true);

    /// <summary>
    /// Brings a number to the mark. A number that was brought there before is entered by that, so it turns back from it; and one that is there
    /// already is only entered. A neighbour is a step, whatever that does.
    /// </summary>
    public void TurnTo(int number)
    {
        const int All = RotateLockPlate.PLATE_LEVEL_SUM;
        var (steps, back) = ((number - LockPlate.CurLevel + All) % All, isClockwise != true);
        var clockwise = steps switch
        {
            1 => true,
            All - 1 => false,
            > 1 when isClockwise is null => steps <= All / 2,
            > 1 when isOnItsWay => !back,
            _ => back,
        };
        RunNow(Turn(clockwise, steps == 0 ? 1 : clockwise ? steps : All - steps));
    }

    /// <summary>Called by the dial when a turn has left a number behind.</summary>
    public void OnNumberGenerated(int number)
    {
        Debugger.Log("输入了数字:\t" + number);
        AudioPresse?.Play();
        if (_HaveInputPasswords.Count < Code.Count)
        {
            _HaveInputPasswords.Add(number);
            NumberPrintList.ElementAtOrDefault(_HaveInputPasswords.Count - 1)?.Sprite = NumberSpriteList[number];
        }
        if (_HaveInputPasswords.Count < Code.Count)
            IsLoseControl = false;
        else
            VerifyPassword();
    }

    protected override void GameInitialize()
    {
        LockPlate.GameController = this;
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.Q, AnticlockRotate);
        _MouseOperView?.SetButtonOnClickAction(MouseOperKeyMap.E, ClockwiseRotate);
        if (Code is [])
            Log.Error($"LittleGame {Config.ID} has no Password, so nothing opens it.");
    }

    protected override void OnUnsealed() => LockPlate.Mark(LockPlate.CurLevel).CurStatus = RotateLockPassword.Status.Selected;

    protected override void GameInputHandle()
    {
        if (InputControl.GetLeftAxisSingleTimeInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.Q);
        else if (InputControl.GetRightAxisSingleTimeInGamePlaySystem())
            _MouseOperView?.OnButtonClicked(MouseOperKeyMap.E);
    }

    protected override void OnGameReset() { }

    private void TryRotate(bool clockwise)
    {
        if (IsLoseControl || LockPlate.IsTurning)
            return;
        var enters = isClockwise is { } before && before != clockwise;
        (isClockwise, isOnItsWay) = (clockwise, enters);
        IsLoseControl = true;
        LockPlate.Turn(clockwise, enters);
    }

    private IEnumerator Turn(bool clockwise, int steps)
    {
        for (; steps > 0 && !IsLoseControl; steps--)
        {
            TryRotate(clockwise);
            yield return Wait.Until(() => !LockPlate.IsTurning);
        }
    }

    private void VerifyPassword()
    {
        if (Code is [] || !_HaveInputPasswords.SequenceEqual(Code))
        {
            RunNow(OnInputWrong());
            return;
        }
        AudioOpen?.Play();
        Solve();
    }

    private IEnumerator OnInputWrong()
    {
        PrinterGO.Active = false;
        GameAnimator.Object.Active = true;
        GameAnimator.Play("End_Wrong");
        NumberPrintList.ForEach(cell => cell.Sprite = NoneInputSprite);
        isClockwise = null;
        yield return Wait.Seconds(WrongSeconds);
        GameAnimator.Play("End_Def");
        _HaveInputPasswords.Clear();
        GameAnimator.Object.Active = false;
        PrinterGO.Active = true;
        LockPlate.Reset();
        IsLoseControl = false;
    }
}
