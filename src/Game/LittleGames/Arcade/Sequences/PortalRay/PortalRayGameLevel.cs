/*
 * Runs one room from its start to its win or to the player's leaving. StartGame goes straight to
 * ActiveLevel, or through ActiveWithDialog, whose closing dialogue brings AfterDialog; both end in
 * Begin, which makes this the PlayingLevel. Dying enemies call CheckLevelComplate, and the last of
 * them calls OnLevelPassed after its animation. OnFrame calls the game off when she walks out. The
 * state of LevelStateEventID decides in OnStartup whether the room is shown beaten, resumed or
 * left waiting.
 */
using static Duskwharf.GameEvent.LittleGameSystem;

namespace Duskwharf;

/// <summary>One room of dragons. Its event starts it, and remembers that it is done.</summary>
public sealed class PortalRayGameLevel : LevelSequence
{
    /// <summary>Fire that leaves this goes out; with none it flies on.</summary>
    public Shape? LevelRangeCollider;

    /// <summary>Seconds that fire burns; with 0, for ever.</summary>
    public float BulletMaxAliveTime;

    [RefersTo<EventExDefine>] public int LevelStateEventID, LevelComplatePushEventID;

    /// <summary>Pushed when the player walks out of the range, which calls the game off. With 0 it goes on without her.</summary>
    [RefersTo<EventExDefine>] public int LeaveEventID;

    /// <summary>Said before the first shot.</summary>
    [RefersTo<DialogDefine>] public int LevelActiveDialog;

    /// <summary>Tells how it is played, and is shown for as long as it is.</summary>
    public SceneObject? Aim;

    /// <summary>
    /// Held from the start of the introduction until EndTalk; while it is set, StartGame does
    /// nothing and AfterDialog knows the dialogue is its own.
    /// </summary>
    private ControlRequest? talk;
    /// <summary>
    /// Taken when the last enemy dies, and settled in OnLevelPassed once the death animation is
    /// over.
    /// </summary>
    private Debt? owed;

    public List<Portal> PortalList { get; private set; } = [];

    public List<PortalRayGameEnemy> EnemyList { get; private set; } = [];

    public bool IsLevelComplate => EventModel.IsIn(LevelStateEventID, EventState.Complate);

    protected override int StartEventID => LevelStateEventID;

    /// <summary>
    /// A win does not clear PlayingLevel, so the completed state is what makes this false
    /// afterwards.
    /// </summary>
    private bool IsPlaying => PortalRayGame.Instance is { } game && game.PlayingLevel == this && !IsLevelComplate;

    /// <summary>
    /// Only the sides count: with a range from -5 to 5 she is still inside at 5, at any height. No
    /// event, no range or no player means she has not left.
    /// </summary>
    private bool IsLeft => LeaveEventID != 0 && LevelRangeCollider is { Bounds: var range }
        && RoleManager.Instance?.GetRole()?.GetPosition().X is { } x && (x < range.Min.X || x > range.Max.X);

    public override void StartGame()
    {
        if (IsPlaying || talk is not null)
            return;
        if (LevelActiveDialog == 0)
            ActiveLevel();
        else
            RunNow(ActiveWithDialog());
    }

    public void ActiveLevel()
    {
        // The enemies wait out their appearance by themselves, while the portals are open from the
        // start.
        EnemyList.ForEach(static enemy => enemy.Active());
        Begin();
    }

    /// <summary>
    /// Has effects when it returns true: it closes the portals, records the win and takes on the
    /// debt, so it is not for mere asking.
    /// </summary>
    public bool CheckLevelComplate()
    {
        if (EnemyList.Exists(static enemy => !enemy.IsDeath))
            return false;
        End(EventState.Complate);
        owed = EventTreeManager.Instance.Owe([LevelComplatePushEventID]);
        return true;
    }

    public void OnLevelPassed()
    {
        Debugger.LogError(Object.Name + "关卡通过!");
        owed?.Pay();
        PortalRayGame.Instance?.CheckGamePassed();
    }

    /// <summary>
    /// Without a range the comparison is null == false, which is false, so the fire is never out of
    /// range.
    /// </summary>
    public bool IsBulletOutOfLevelRange(FireballBullet fireball) => LevelRangeCollider?.Bounds.Contains(fireball.Object.Position.XY) == false;

    protected override void OnCreate()
    {
        (PortalList, EnemyList) = (Object.AllBelow<Portal>(), Object.AllBelow<PortalRayGameEnemy>());
        // Links are made here so that OnStartup can already start the enemies, which need
        // HostLevel when they die.
        PortalList.ForEach(portal => portal.Initialize(this));
        EnemyList.ForEach(enemy => enemy.HostLevel = this);
    }

    // A save from the middle of a room goes on there, without the talk.
    protected override void OnStartup()
    {
        if (IsLevelComplate)
            EnemyList.ForEach(static enemy => enemy.StayBeaten());
        else if (EventModel.IsIn(LevelStateEventID, EventState.Activity) && !IsPlaying && talk is null)
            ActiveLevel();
    }

    protected override void OnListen()
    {
        base.OnListen();
        Listen(OnDialogViewClose, AfterDialog);
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        if (talk is null)
            return;
        // Talk is cleared first, so if breaking off raises OnDialogViewClose, AfterDialog returns
        // without starting the game.
        EndTalk();
        LittleGameDialogManager.Instance?.BreakOff();
    }

    protected override void OnFrame()
    {
        // IsPlaying comes first because it also proves that Instance is not null.
        if (!IsPlaying || !IsLeft || PortalRayGame.Instance!.IsGameFailure)
            return;
        EnemyList.ForEach(static enemy => enemy.StandDown());
        // InActivity lets StartGame begin the room again. Enemies already dead stay so, since Show
        // and TakeAim pass them over.
        End(EventState.InActivity);
        PortalRayGame.Instance.PlayingLevel = null;
        NewEventListener.Push(LeaveEventID);
    }

    private void Begin()
    {
        OpenPortals(true);
        Aim?.Active = true;
        (PortalRayGame.Instance!.PlayingLevel, PortalRayGame.Instance.IsGameFailure) = (this, false);
    }

    private void End(EventState left)
    {
        OpenPortals(false);
        Aim?.Active = false;
        EventModel.SetIfAny(LevelStateEventID, left);
    }

    private void OpenPortals(bool open) => PortalList.ForEach(portal => portal.IsActive = open);

    private IEnumerator ActiveWithDialog()
    {
        // Taken before the wait, so a second StartGame during the 1.983 seconds is refused.
        talk = InputControl.TakeControl(this);
        OpenPortals(true);
        EnemyList.ForEach(static enemy => enemy.Show());
        yield return Wait.Seconds(PortalRayGameEnemy.ShowSeconds);
        ShowDialog(LevelActiveDialog);
    }

    private void AfterDialog()
    {
        if (talk is null)
            return;
        EndTalk();
        // TakeAim and not Active, because the heads have already appeared before the dialogue.
        EnemyList.ForEach(static enemy => enemy.TakeAim());
        Begin();
        OnDialogOver();
    }

    private void EndTalk()
    {
        talk?.Release();
        talk = null;
    }
}
