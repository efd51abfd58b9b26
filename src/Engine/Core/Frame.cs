using System.Diagnostics;

namespace Engine2D;

/// <summary>The order of everything. Game code relies on it: see "The frame" in docs/architecture.md.</summary>
internal static class Frame
{
    public static void Run(double realStep)
    {
        var startedAt = Stopwatch.GetTimestamp();
        var world = World.Current;
        var hooks = world.Hooks;
        Clock.Advance(realStep);
        Audio.Advance();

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

        hooks.StartUp();
        hooks.Run(Hook.Frame);
        Routines.Resume(RoutinePhase.Frame);
        Animator.AdvanceAll();
        Tween.AdvanceAll();
        hooks.Run(Hook.LateFrame);
        Animator.PoseLatecomers();

        Layout.Settle();
        Overlay.Gather();
        world.Host.Draw();

        Routines.Resume(RoutinePhase.EndOfFrame);
        Destruction.RunPending();
        Scenes.ChangeIfAsked();
        App.QuitIfWanted();
        FrameMonitor.NoteFrame(startedAt);
    }
}
