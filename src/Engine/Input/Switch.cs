namespace Engine2D;

/// <summary>One key or button. Devices write to it at any time; the game sees what happened once in each frame.</summary>
internal sealed class Switch
{
    private bool isDown, wentDown, wentUp, repeated;
    private bool frameDown, frameUp;

    // A frame may pass without a physics step, so steps have edges of their own, which wait until one has seen them.
    private bool stepDown, stepUp;

    public bool Held { get; private set; }
    public bool Down => Clock.InPhysicsStep ? stepDown : frameDown;
    public bool Up => Clock.InPhysicsStep ? stepUp : frameUp;

    /// <summary>Went down, or was repeated by the keyboard as in typing.</summary>
    public bool Struck { get; private set; }

    public void Set(bool down)
    {
        repeated |= down;
        wentDown |= down && !isDown;
        wentUp |= !down && isDown;
        isDown = down;
    }

    public void BeginFrame(bool timeStands)
    {
        (Held, frameDown, frameUp, Struck) = (isDown, wentDown, wentUp, repeated);
        wentDown = wentUp = repeated = false;
        // What was pressed in a pause must not act when the pause ends.
        stepDown = !timeStands && (stepDown || frameDown);
        stepUp = !timeStands && (stepUp || frameUp);
    }

    public void EndPhysicsStep() => stepDown = stepUp = false;
}
