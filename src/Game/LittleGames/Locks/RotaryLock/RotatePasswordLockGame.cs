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

    // The dial reaches a little beyond its numbers, and turns on once the mouse is more than half a number ahead.
    private const float DialSize = 1.3f, Enough = 0.6f;

    private readonly List<int> _HaveInputPasswords = [];
    private bool? isClockwise;

    // Where the mouse holds the dial, in degrees.
    private float? grip;

    protected override int UnsolvedEvent => GameCloseEvent;

    private List<int> Code => Config.Password;

    public void ClockwiseRotate() => TryRotate(clockwise: true);

    public void AnticlockRotate() => TryRotate(clockwise: false);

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
        else if (ReadPull() is { } clockwise)
            TryRotate(clockwise);
    }

    protected override void OnGameReset() { }

    // The dial follows the mouse, a number at a time.
    private bool? ReadPull()
    {
        if (!Mouse.Held(0) || LittleGameViewEx.MousePlace is not { } pointer)
        {
            grip = null;
            return null;
        }
        var middle = LockPlate.Object.Position.XY;
        var hand = pointer - middle;
        var angle = float.RadiansToDegrees(MathF.Atan2(hand.Y, hand.X));
        if (Mouse.Down(0) && hand.Length() < DialSize * Vector2.Distance(LockPlate.Mark(0).Object.Position.XY, middle))
            grip = angle;
        if (grip is not { } start)
            return null;
        var pulled = MathF.IEEERemainder(angle - start, 360);
        if (Math.Abs(pulled) < RotateLockPlate.SINGLE_LEVEL_ROTATE_ANGLE * Enough)
            return null;
        grip = start + Math.Sign(pulled) * RotateLockPlate.SINGLE_LEVEL_ROTATE_ANGLE;
        return pulled < 0;
    }

    private void TryRotate(bool clockwise)
    {
        if (IsLoseControl || LockPlate.IsTurning)
            return;
        var enters = isClockwise is { } before && before != clockwise;
        isClockwise = clockwise;
        IsLoseControl = true;
        LockPlate.Turn(clockwise, enters);
    }

    private void VerifyPassword()
    {
        if (Code is [] || !_HaveInputPasswords.SequenceEqual(Code))
        {
            Run(OnInputWrong());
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
