/*
 * Runs a character's behaviour as one current state at a time. SetOwner binds a machine to its
 * owner and enters the default state; after that ChangeState swaps states, and each engine hook
 * goes through After, which runs the machine's own Custom hook and then picks the state that gets
 * the event. The hooks of a state are empty, so a subclass overrides only what it reacts to. A
 * state from Shared is one object used for entry after entry, so what it keeps in fields must be
 * set anew on entry or dropped on exit.
 */
namespace Duskwharf;

/// <summary>What a character is doing. The hooks of contacts get no owner: a state that needs it keeps it on entry.</summary>
public abstract class State<T>
{
    public string Name => GetType().Name;

    public virtual void OnEnter(T owner) { }
    public virtual void OnExit(T owner) { }
    public virtual void OnActivate(T owner) { }
    public virtual void OnDeactivate(T owner) { }
    public virtual void OnUpdate(T owner) { }
    public virtual void OnPhysicsStep(T owner) { }
    public virtual void OnLateFrame(T owner) { }
    public virtual void OnHitEnter(Contact contact) { }
    public virtual void OnHitExit(Contact contact) { }
    public virtual void OnHitStay(Contact contact) { }
    public virtual void OnAreaEnter(Contact contact) { }
    public virtual void OnAreaExit(Contact contact) { }
    public virtual void OnAreaStay(Contact contact) { }

    /// <summary>For a state of which there is only one.</summary>
    protected static TState Shared<TState>()
        where TState : new() => One<TState>.Instance.Value;

    /// <summary>
    /// A generic class has its own static field for each type argument, so the state's type alone
    /// picks the holder, and no lookup table is needed.
    /// </summary>
    private static class One<TState>
        where TState : new()
    {
        public static readonly PerWorld<TState> Instance = new(() => new());
    }
}

/// <summary>Hands the engine's hooks first to itself, then to whichever state is current after that. Without a state it does nothing.</summary>
public abstract class StateMachine<T> : Component
    where T : class
{
    public State<T>? CurrentState { get; private set; }

    /// <summary>
    /// Null until SetOwner has run. The hooks below do not reach for it before that, since
    /// CurrentState is null too and After then returns null.
    /// </summary>
    protected T Owner_ { get; private set; } = null!;

    public void SetOwner(T owner)
    {
        (Owner_, CurrentState) = (owner, GetDefaultState());
        CurrentState.OnEnter(owner);
    }

    /// <summary>The new state is current only after it has been entered.</summary>
    public void ChangeState(State<T>? next)
    {
        if (next == CurrentState)
            return;
        if (CurrentState is null)
            Log.Error("current state is null, fail to exit state!", this);
        CurrentState?.OnExit(Owner_);
        // With null the old state has still been left, and CurrentState becomes null: the hooks
        // then do nothing until a real state is given.
        if (next is null)
            Log.Error("current state is null, fail to enter state!", this);
        next?.OnEnter(Owner_);
        // Set last, so that during OnExit and OnEnter the old state still counts as current. A
        // ChangeState called from inside OnEnter would be overwritten here.
        CurrentState = next;
    }

    protected abstract State<T> GetDefaultState();

    protected virtual void CustomUpdate() { }
    protected virtual void CustomPhysicsStep() { }
    protected virtual void CustomLateFrame() { }
    protected virtual void CustomActivate() { }
    protected virtual void CustomDeactivate() { }
    protected virtual void CustomHitEnter(Contact contact) { }
    protected virtual void CustomHitExit(Contact contact) { }
    protected virtual void CustomHitStay(Contact contact) { }
    protected virtual void CustomAreaEnter(Contact contact) { }
    protected virtual void CustomAreaExit(Contact contact) { }
    protected virtual void CustomAreaStay(Contact contact) { }
    protected virtual void CustomClick() { }

    protected sealed override void OnFrame() => After(static (me, _) => me.CustomUpdate())?.OnUpdate(Owner_);
    protected sealed override void OnPhysicsStep() => After(static (me, _) => me.CustomPhysicsStep())?.OnPhysicsStep(Owner_);
    protected sealed override void OnLateFrame() => After(static (me, _) => me.CustomLateFrame())?.OnLateFrame(Owner_);
    protected sealed override void OnActivate() => After(static (me, _) => me.CustomActivate())?.OnActivate(Owner_);
    protected sealed override void OnDeactivate() => After(static (me, _) => me.CustomDeactivate())?.OnDeactivate(Owner_);
    protected sealed override void OnHitEnter(Contact contact) => After(static (me, contact) => me.CustomHitEnter(contact), contact)?.OnHitEnter(contact);
    protected sealed override void OnHitExit(Contact contact) => After(static (me, contact) => me.CustomHitExit(contact), contact)?.OnHitExit(contact);
    protected sealed override void OnHitStay(Contact contact) => After(static (me, contact) => me.CustomHitStay(contact), contact)?.OnHitStay(contact);
    protected sealed override void OnAreaEnter(Contact contact) => After(static (me, contact) => me.CustomAreaEnter(contact), contact)?.OnAreaEnter(contact);
    protected sealed override void OnAreaExit(Contact contact) => After(static (me, contact) => me.CustomAreaExit(contact), contact)?.OnAreaExit(contact);
    protected sealed override void OnAreaStay(Contact contact) => After(static (me, contact) => me.CustomAreaStay(contact), contact)?.OnAreaStay(contact);
    protected sealed override void OnClickUp() => After(static (me, _) => me.CustomClick());

    /// <summary>
    /// The static lambdas can capture nothing, so the machine and the contact come in as arguments
    /// and no closure is made for each event. Hooks without a contact ignore the default one.
    /// </summary>
    private State<T>? After(Action<StateMachine<T>, Contact> custom, Contact contact = default)
    {
        if (CurrentState is not null)
            custom(this, contact);
        // Read again after the custom hook: if that has changed the state from A to B, B gets the
        // event and A does not.
        return CurrentState;
    }
}
