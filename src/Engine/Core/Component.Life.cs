/*
 * Takes a component through its life: CreateIfDue, then FollowActivity whenever its activity may
 * have changed, StartIfDue for the single startup, and TearDown at the end. Each step sets its
 * flag before it calls the hook, so a hook that leads back into the same step does not repeat it.
 * Hooks run inside Call or CallPostProcess, which log an exception instead of letting it reach the
 * caller.
 */
namespace Engine2D;

// Every step looks at the present state first, because a hook may create, switch or destroy anything, its caller included.
public abstract partial class Component
{
    private bool activated;
    private bool started;
    private bool removed;
    private long activatedInPass;

    /// <summary>Grows with the time of creation.</summary>
    internal long Serial { get; private set; }

    internal bool WasCreated { get; private set; }
    internal bool WasTornDown { get; private set; }

    private bool ShouldBeActive => Enabled && !removed && Object.ActiveInScene;

    internal void AttachTo(SceneObject owner)
    {
        Object = owner;
        Serial = owner.World.NextSerial();
    }

    internal void MarkRemoved() => removed = true;

    /// <summary>
    /// Startup must have come first, and the pass in which the component was activated is left out.
    /// While the object is held in its scene, ImmediateDraw is the one hook that passes this test.
    /// </summary>
    internal bool TakesPartIn(long pass, Hook hook) =>
        started && activatedInPass != pass && ActiveAndEnabled && (hook == Hook.ImmediateDraw || !Object.IsHeldInScene);

    internal void CreateIfDue()
    {
        if (WasCreated || !Exists)
            return;
        WasCreated = true;
        Call(Hook.Create);
    }

    internal void FollowActivity()
    {
        // Activity is ignored before creation, so OnActivate cannot precede OnCreate. A call
        // without a change does nothing.
        if (!WasCreated || activated == ShouldBeActive)
            return;
        activated = !activated;
        if (activated)
        {
            var hooks = Object.World.Hooks;
            activatedInPass = hooks.Pass;
            // A component switched off before its startup came is enlisted again at the next
            // activation, since started is still false.
            if (!started)
                hooks.AwaitStartUp(this);
        }
        Call(activated ? Hook.Activate : Hook.Deactivate);
    }

    internal void StartIfDue()
    {
        if (started || !ActiveAndEnabled)
            return;
        started = true;
        Call(Hook.Startup);
    }

    internal void TearDown()
    {
        if (WasTornDown)
            return;
        WasTornDown = true;
        Object.World.Hooks.NoteTeardown();
        // A component that never got OnCreate gets no OnTeardown either, but its teardown is noted
        // all the same.
        if (WasCreated)
            Call(Hook.Teardown);
    }

    internal void Call(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.PhysicsStep: OnPhysicsStep(); break;
                case Hook.Frame: OnFrame(); break;
                case Hook.LateFrame: OnLateFrame(); break;
                case Hook.ImmediateDraw: OnImmediateDraw(); break;
                case Hook.Quit: OnQuit(); break;
                case Hook.Create: OnCreate(); break;
                case Hook.Activate: OnActivate(); break;
                case Hook.Startup: OnStartup(); break;
                case Hook.Deactivate: OnDeactivate(); break;
                case Hook.Teardown: OnTeardown(); break;
                case Hook.ClickUp: OnClickUp(); break;
                case Hook.Animated: OnAnimated(); break;
                case Hook.GroupChanged: OnGroupChanged(); break;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }

    internal bool TakesClickUp => HookLists.Overrides(GetType(), nameof(OnClickUp));

    internal bool PostProcesses => HookLists.Overrides(GetType(), nameof(OnPostProcess));

    /// <summary>
    /// If the hook throws, the target is filled from the source, so that it does not depend on how
    /// far the hook got.
    /// </summary>
    internal void CallPostProcess(RenderTarget source, RenderTarget target)
    {
        try
        {
            OnPostProcess(source, target);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            target.Fill(source);
        }
    }
}
