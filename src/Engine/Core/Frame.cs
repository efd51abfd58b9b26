/*
 * Runs one frame of the current world. Events, posted actions and input come first, then as many
 * physics steps as the clock grants, then frame hooks, routines, animators, tweens and late hooks.
 * Layout and drawing follow, so they see the results; destruction and scene changes come near the
 * end.
 */
using System.Diagnostics;

namespace Engine2D;

/// <summary>The order of everything. Game code relies on it: see "The frame" in docs/architecture.md.</summary>
internal static class Frame
{
    /// <param name="isSeen">Otherwise the window and its devices are left alone: they may be gone.</param>
    public static void Run(double realStep, bool isSeen = true)
    {
        var startedAt = Stopwatch.GetTimestamp();
        var world = World.Current;
        var hooks = world.Hooks;
        Clock.Advance(realStep);
        Audio.Advance();

        if (isSeen)
            world.Host.ReadEvents();
        Devices.BeginFrame();
        world.Mailbox.Deliver();
        hooks.StartUp();

        Pointers.Process();
        Selection.Process();
        StandardInput.Process();

        while (Clock.BeginPhysicsStep())
        {
            hooks.StartUp();
            Physics.World.BeginStep();
            hooks.Run(Hook.PhysicsStep);
            Physics.World.Step();
            Routines.Resume(RoutinePhase.PhysicsStep);
            Physics.World.EndStep();
            Devices.EndPhysicsStep();
            Clock.EndPhysicsStep();
        }

        // Needed again after the loop, which may run no step at all or leave new components from
        // its last one.
        hooks.StartUp();
        hooks.Run(Hook.Frame);
        Routines.Resume(RoutinePhase.Frame);
        Animator.AdvanceAll();
        Tween.AdvanceAll();
        hooks.Run(Hook.LateFrame);
        Animator.PoseLatecomers();

        Layout.Settle();
        Overlay.Gather();
        if (isSeen)
            world.Host.Draw();

        Routines.Resume(RoutinePhase.EndOfFrame);
        Audio.Begin();
        // Before the scene change, so that what was destroyed by now has had its last hooks.
        Destruction.RunPending();
        Scenes.ChangeIfAsked();
        if (isSeen)
            App.QuitIfWanted();
        FrameMonitor.NoteFrame(startedAt);
    }
}
