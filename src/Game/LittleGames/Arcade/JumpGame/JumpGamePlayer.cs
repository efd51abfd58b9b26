/*
 * Moves the runner by a small physics of its own and turns presses into jumps. Key and on-screen
 * button both go through PressDown and PressUp; a press is timed in CountPress, and the jump comes
 * on release or when the time is up. Each frame then applies gravity, settles him on the ground
 * and tests for a hit, which starts Die once. StartGame makes a new runner for every run, so no
 * press or speed carries over.
 */
using Duskwharf.ExtensionX;
using static Duskwharf.GameDef.ActionType;

namespace Duskwharf;

/// <summary>The runner. A short press makes a low jump, a long one a high jump.</summary>
public sealed class JumpGamePlayer : BaseBehaviour
{
    /// <summary>The speed that it loses in a second in the air.</summary>
    public float _mass = 2;

    public required Rect _collider;
    public required Animator _animator;

    private const float TossForce = 1200, ShockSeconds = 0.5f, FallSeconds = 2;

    /// <summary>
    /// _yForce is his upward speed, which _mass lowers each second: a jump of 600 with a _mass of
    /// 1500 lands after about 0.8 seconds.
    /// </summary>
    private float _yForce, _groundMinPosition, _currentPressTime;
    private bool _isOnGround, _startJump, isPressed, _isDead;
    private bool _checkGround = true, _useGravity = true;

    private static JumpGame Game => JumpGame.Instance!;

    public void Jump(float force)
    {
        _yForce += force;
        Game.PlayJumpSoundEffect();
        _animator.SetTrigger("Jump");
    }

    public void PressDown()
    {
        _startJump |= !Game.IsPause;
        isPressed = true;
    }

    public void PressUp()
    {
        // The press that has begun the run was none for him.
        if (Game.IsPause || !isPressed)
            return;
        if (_isOnGround)
            Jump(_currentPressTime > Game.SwitchJumpTime ? Game.MaxJumpForce : Game.MinJumpForce);
        // In the air, the release only ends the press and no jump follows.
        PressCancel();
    }

    public void PressCancel() => (_currentPressTime, _startJump, isPressed) = (0, false, false);

    protected override void OnStart()
    {
        var ground = Game.GameGround.Object.Rect;
        // The height he stands at is the top of the ground: 50 for a ground at 10 that is 40 high.
        _groundMinPosition = ground.AnchoredPosition.Y + ground.Height;
    }

    protected override void OnFrame()
    {
        if (InputBase.GetKeyDown(Key_Commit, Joypad_Commit))
            PressDown();
        if (InputBase.GetKeyUp(Key_Commit, Joypad_Commit))
            PressUp();
        CountPress();
        Fall();
        Land();
        if (!_isDead && Game.HasHit(Object.Rect, _collider))
        {
            _isDead = true;
            Routines.Run(Die(), this);
        }
    }

    private void CountPress()
    {
        // The time grows inside this condition, and only while _startJump holds.
        if (!_startJump || (_currentPressTime += Clock.Step) <= Game.MaxPressTime)
            return;
        _startJump = false;
        // The time is kept here, so a press that ran out in the air can still give a high jump if
        // released after landing.
        if (!_isOnGround)
            return;
        Jump(Game.MaxJumpForce);
        _currentPressTime = 0;
    }

    private void Fall()
    {
        // A jump makes _yForce other than 0 while _isOnGround still holds, and that lets him leave
        // the ground.
        if (!_useGravity || (_isOnGround && _yForce == 0))
            return;
        _yForce -= Clock.Step * _mass;
        Object.Rect.AnchoredPosition += new Vector2(0, Clock.Step * _yForce);
    }

    private void Land()
    {
        if (!_checkGround)
            return;
        var place = Object.Rect.AnchoredPosition;
        var isDown = place.Y <= _groundMinPosition;
        // Only on touching down, so that a later Jump adds to a speed of 0.
        if (isDown && !_isOnGround)
        {
            _yForce = 0;
            Object.Rect.AnchoredPosition = place with { Y = _groundMinPosition };
        }
        _isOnGround = isDown;
    }

    // Everything stands still for a moment; then he is tossed up, and falls out of the picture.
    private IEnumerator Die()
    {
        _yForce = 0;
        // With no ground check he later falls through the ground instead of landing on it.
        _checkGround = _useGravity = false;
        _animator.SetTrigger("Dead");
        // Stops obstacles, spawning and score, but not his own OnFrame, which still has to carry
        // the toss.
        Game.IsPause = true;
        Game.PlayDeadSoundEffect();
        yield return Wait.Seconds(ShockSeconds);
        _useGravity = true;
        Jump(TossForce);
        yield return Wait.Seconds(FallSeconds);
        Game.Dead();
    }
}

/// <summary>Jumps for whoever presses it. Let go elsewhere, it does nothing.</summary>
public sealed class JumpGameUpButton : Component, IPointerDown, IPointerClick
{
    private bool _isPressDown;

    /// <summary>
    /// DestoryGame destroys the runner but leaves the property pointing at him, hence the test for
    /// Exists.
    /// </summary>
    private static JumpGamePlayer? Player => JumpGame.Instance?.Player is { Exists: true } player ? player : null;

    public void OnPointerDown(PointerInfo pointer)
    {
        Player?.PressDown();
        _isPressDown = true;
    }

    public void OnPointerClick(PointerInfo pointer)
    {
        Player?.PressUp();
        _isPressDown = false;
    }

    // Late, so that a click has come first.
    protected override void OnLateFrame()
    {
        // If the flag is still set when the mouse is up, no click came to this button, and the
        // press is dropped without a jump.
        if (!_isPressDown || !Mouse.Up(0))
            return;
        _isPressDown = false;
        Player?.PressCancel();
    }
}
