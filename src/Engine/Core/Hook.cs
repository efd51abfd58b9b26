namespace Engine2D;

/// <summary>The hooks of <see cref="Component"/> that take no argument, each named as its method without the "On".</summary>
internal enum Hook
{
    // The engine walks over these in passes, and keeps a list of the components that override each.
    PhysicsStep,
    Frame,
    LateFrame,
    ImmediateDraw,
    Quit,

    Create,
    Activate,
    Startup,
    Deactivate,
    Teardown,
    ClickUp,
    Animated,
    GroupChanged,
}
