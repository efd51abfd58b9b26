namespace Duskwharf;

/// <summary>
/// A shooting gallery. While it runs it has the keys of the menus, and a figure at the gun stands for the player. Whatever ends
/// it, also a level that goes, gives the keys and the touch controls back.
/// </summary>
[Needs("Canvas")]
public abstract class ShootingSequence : LevelSequence
{
    [RefersTo<EventExDefine>] public int SuccessEventID;

    /// <summary>Pushed when the player walks away from it after a defeat.</summary>
    [RefersTo<EventExDefine>] public int LeaveEventID;

    /// <summary>The figure at the gun.</summary>
    public required Animator PlayerAnimator;

    /// <summary>Where shots come from; their effects hang here.</summary>
    public required SceneObject BulletAnchor;

    /// <summary>What comes after a wait: the next round, or the end.</summary>
    protected Slot NextStep { get; } = new();

    /// <summary>Somebody speaks, and shots do not count.</summary>
    protected bool LoseControl { get; set; }

    /// <summary>Once won, it is over until its level is entered again.</summary>
    protected bool IsSuccess { get; private set; }

    protected bool IsRunning => InPlace.IsOn;

    protected ShootRobotGameRestartView MyRestartView => field ??= Object.Need<ShootRobotGameRestartView>("Canvas");

    private PlayInPlace InPlace => field ??= PlayInPlace.Of(this);

    public override void StartGame()
    {
        if (IsRunning || IsSuccess)
            return;
        InPlace.Begin<UIInput>(GiveUp);
        LoseControl = false;
        Begin();
    }

    /// <summary>It starts over.</summary>
    protected abstract void Init();

    protected virtual void Begin() => Init();

    protected virtual void ExitGame()
    {
        NextStep.Stop();
        InPlace.End();
    }

    /// <summary>The last shot has hit, but how it ends has yet to be seen.</summary>
    /// <inheritdoc cref="Succeed"/>
    protected void Win(EventState left)
    {
        IsSuccess = true;
        InPlace.Owe([SuccessEventID]);
        EventModel.Instance.SetEventState(StartEventID, left);
    }

    /// <param name="left">What its event is left in. With InActivity, control that the event's row has taken is given back too.</param>
    protected void Succeed(EventState left)
    {
        Win(left);
        ExitGame();
        if (left == EventState.InActivity)
            InputControl.ForceLoseControl = false;
    }

    protected SightedTargets TargetsAt(string sight, string targets, Action<int> onHit) =>
        new(Object.Need<ShootRobotGameSightBead>(sight), Object.Need(targets).AllBelow<ShootRobotGameTarget>(inactiveToo: true), onHit);

    protected void ShowEffect(Template effect, Vector3 place, float seconds)
    {
        var shown = Templates.Make(effect, BulletAnchor);
        shown.Position = place;
        shown.Add<TimingDestroyer>().LifeTime = seconds;
    }

    protected void ShowPlayer()
    {
        PlayerAnimator.Object.Active = true;
        if (RoleManager.Instance?.GetRole()?.GetAnimPlayer().Object.Get<Avatar>() is { } player)
            PlayerAnimator.Object.Get<Avatar>()?.DressLike(player);
        PlayerAnimator.Play("Ready");
    }

    protected override void OnCreate()
    {
        MyRestartView.onRestartButtonDown += Init;
        MyRestartView.onLeaveButtonDown += GiveUp;
    }

    // A level that goes in the middle of a game must not take the player with it, whom the figure hides.
    protected override void OnDeactivate()
    {
        if (IsRunning)
            EventDispatcher.TriggerEvent(GameEvent.Player.RoleFakeHide, -1);
        base.OnDeactivate();
    }

    private void GiveUp()
    {
        ExitGame();
        if (IsSuccess)
            return;
        EventModel.Instance.SetEventState(StartEventID, EventState.InActivity);
        NewEventListener.PushIfAny(LeaveEventID);
    }
}
