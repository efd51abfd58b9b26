/*
 * Follows the state of a PlayerStateListener and turns it into sprite, scale, sound and dust.
 * OnFrame compares that state with the one last shown, lets Change play the effects of a switch,
 * then picks the sprite and lets the squash fade. Touching the tap raises OnTap, on which the game
 * moves to the next cellar.
 */
using static Duskwharf.PlayerStateController;

namespace Duskwharf;

/// <summary>How the figure of "Plumb Line" looks and sounds, and whether it has reached the tap.</summary>
public sealed class PlumbBob : Component
{
    public Sprite? Standing, Running, Jumping;
    public required PlayerStateListener Moves;
    public required SpriteRenderer Look;

    /// <summary>Dust at its feet.</summary>
    public required ParticleSystem Dust;

    public required AudioSource JumpSound, LandSound;

    private const string TapTag = "PlumbTap";
    private const float StrideSeconds = 0.09f, Squash = 0.28f, Stretch = 0.2f, Settling = 9, LeastFall = 0.1f;

    private State shown;
    private double since;
    private float squash;

    public event Action? OnTap;

    protected override void OnFrame()
    {
        if (Moves.CurrentState is var state && state != shown)
            Change(state);
        var isStriding = shown is State.LeftMove or State.RightMove && (int)((Clock.Now - since) / StrideSeconds) % 2 == 0;
        Look.Sprite = shown is State.Jumping or State.Falling ? Jumping : isStriding ? Running : Standing;
        // Capped at 1, so that a long frame ends the squash at 0 and does not swing past it.
        squash -= squash * Math.Min(1, Settling * Clock.Step);
        Look.Object.LocalScale = new(1 + squash, 1 - squash);
    }

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Tag == TapTag)
            OnTap?.Invoke();
    }

    private void Change(State state)
    {
        if (state == State.Jumping)
        {
            squash = -Stretch;
            JumpSound.Play();
        }
        else if (shown == State.Falling && Clock.Now - since > LeastFall)
        {
            // Here since still holds the start of the fall; one of 0.1 s or less passes without a
            // landing.
            squash = Squash;
            LandSound.Play();
            Dust.Play();
        }
        (shown, since) = (state, Clock.Now);
    }
}
