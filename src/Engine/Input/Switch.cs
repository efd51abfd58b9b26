namespace Engine2D;

/// <summary>One key or button. Devices write to it at any time; the game sees what happened once in each frame.</summary>
internal sealed class Switch
{
    private bool isDown, wentDown, wentUp, repeated;
    private bool frameDown, frameUp;

    // A frame may pass without a physics step, so steps have edges of their own, which wait until one has seen them.
    private bool stepDown, stepUp;

    // Presses that the game has not been shown yet, whether one of them is due, and whether the one that is down never will be.
    private int waiting;
    private bool isDue, isRefused;

    public bool Held { get; private set; }
    public bool Down => Clock.InPhysicsStep ? stepDown : frameDown;
    public bool Up => Clock.InPhysicsStep ? stepUp : frameUp;

    /// <summary>Went down, or was repeated by the keyboard as in typing.</summary>
    public bool Struck { get; private set; }

    /// <summary>It has been pressed since the last frame.</summary>
    public bool IsNewlyPressed => wentDown;

    public void Set(bool down)
    {
        repeated |= down;
        wentDown |= down && !isDown;
        wentUp |= !down && isDown;
        isDown = down;
    }

    /// <summary>The new press is shown later, after a <see cref="Release"/>.</summary>
    public void Keep() => (waiting, isRefused, wentDown, wentUp) = (waiting + 1, false, false, false);

    /// <summary>Shows the oldest of the kept presses in this frame.</summary>
    public void Release() => isDue = true;

    /// <summary>The new press is never shown.</summary>
    public void Refuse() => (isRefused, wentDown, wentUp) = (isDown, false, false);

    /// <summary>Those that were kept are never shown.</summary>
    public void Forget() => (waiting, isRefused) = (0, isDown);

    public void BeginFrame(bool timeStands)
    {
        var wasHeld = Held;
        if (isDue)
            (Held, frameDown, frameUp, Struck, waiting, isDue) = (true, true, wasHeld, true, waiting - 1, false);
        else if (waiting > 0 || isRefused)
            (Held, frameDown, frameUp, Struck, isRefused) = (false, false, wasHeld, false, isRefused && isDown);
        else
            (Held, frameDown, frameUp, Struck) = (isDown, wentDown, wentUp || (wasHeld && !isDown), repeated);
        wentDown = wentUp = repeated = false;
        // What was pressed in a pause must not act when the pause ends.
        stepDown = !timeStands && (stepDown || frameDown);
        stepUp = !timeStands && (stepUp || frameUp);
    }

    public void EndPhysicsStep() => stepDown = stepUp = false;
}
