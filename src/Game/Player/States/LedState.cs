namespace Duskwharf;

/// <summary>
/// A move that a level object has ordered. She has no control, one routine leads her, and she stands again when that
/// ends, when the level changes, or when the game is reset.
/// </summary>
public abstract class LedState : State<Role>
{
    private readonly Slot MoveTask = new();
    private ControlRequest? control;
    private Action? undo;

    protected Role Owner { get; private set; } = null!;

    /// <summary>A reset has ended it.</summary>
    protected bool IsAbandoned { get; private set; }

    public sealed override void OnEnter(Role owner)
    {
        (Owner, IsAbandoned) = (owner, false);
        control = InputControl.TakeControl(owner.Root);
        Listen(GameEvent.Level.LevelLoadBegin, ChangeScene);
        Listen(GameEvent.GameSystem.OnResetGameManager, Abandon);
        Begin();
        MoveTask.Routine = Routines.Run(Lead(), owner.Root);
        MoveTask.Routine.Finished += Stand;
    }

    public sealed override void OnExit(Role owner)
    {
        MoveTask.Stop();
        undo?.Invoke();
        undo = null;
        control?.Release();
        owner.StopStepAudio();
        End();
    }

    protected virtual void Begin() { }

    protected abstract IEnumerator Lead();

    /// <summary>However it has ended. The order is to be forgotten here, since it would keep its whole level in memory.</summary>
    protected virtual void End() { }

    protected virtual void ChangeScene() => Stand();

    protected void Listen(string name, Delegate handler) => undo += EventDispatcher.Lend(name, handler);

    /// <summary>Nothing of an abandoned game is pushed into the next.</summary>
    protected void Push(int evtId) => NewEventListener.PushIfAny(IsAbandoned ? 0 : evtId);

    /// <summary>For those who follow her.</summary>
    protected static void TurnCorner(Role.CornerType corner, Vector2 at) => EventDispatcher.TriggerEvent(GameEvent.Player.TurnCorner, corner, at);

    private void Stand() => Owner.StateMachine.ChangeState(IdleState.Instance);

    private void Abandon()
    {
        IsAbandoned = true;
        ChangeScene();
    }
}
