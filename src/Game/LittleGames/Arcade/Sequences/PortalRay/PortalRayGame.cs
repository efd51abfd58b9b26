using Duskwharf.ChapterProcessUI;

namespace Duskwharf;

/// <summary>
/// Rooms in which tin dragons spit fire at the player. She cannot hit back: she turns mirrors until the fire comes out where the
/// dragons are, and stands where they spit into one. One hit is a defeat, and takes her back to the last save.
/// </summary>
public sealed class PortalRayGame : SceneSingleton<PortalRayGame>
{
    private const float ExplodeSeconds = 0.65f;

    public required FireballBulletPool FireballPool;
    public Template? ExplodeEffect;

    /// <summary>What she is told after a defeat.</summary>
    [RefersTo<LocalizationDefineDefine>] public int FailureID = -1;

    public List<PortalRayGameLevel> GameLevels { get; private set; } = [];

    [NotData]
    public PortalRayGameLevel? PlayingLevel { get; set; }

    /// <summary>She has been hit. Until a room begins anew, nothing that still flies counts.</summary>
    [NotData]
    public bool IsGameFailure { get; set; }

    public bool IsAnyBulletAlive => PlayingLevel?.EnemyList.Exists(static enemy => enemy.Bullet is not null) == true;

    public static FireballBullet? GetFireballFromCollision(Shape collider) =>
        collider.Object.Layer == Def.Layer.MoveTrigger ? collider.Object.Get<FireballBullet>() : null;

    public void OnRoleGetShoot(FireballBullet fireball)
    {
        FireballPool.OnFireBallRecycle(fireball);
        if (IsGameFailure)
            return;
        IsGameFailure = true;
        PlayingLevel?.EnemyList.ForEach(static enemy => enemy.CurrentBehaviour = PortalRayGameEnemy.Behaviour.StandBy);
        var control = InputControl.TakeControl(this);
        GenerateExplodeEffect(new(RoleManager.Instance!.GetRole()!.GetCenterPosition(), 0), () =>
        {
            ChapterProcessViewManager.Instance!.OpenViewByType(ViewType.Failure, FailureID);
            control.Release();
        });
    }

    public bool IsBulletOutOfLevelRange(FireballBullet fireball) => PlayingLevel?.IsBulletOutOfLevelRange(fireball) ?? false;

    /// <param name="callback">Called when it is over; without a template, at once.</param>
    public void GenerateExplodeEffect(Vector3 position, Action callback)
    {
        if (ExplodeEffect is null)
            callback();
        else
            RunNow(Explode(ExplodeEffect, position, callback));
    }

    public void CheckGamePassed()
    {
        if (GameLevels.TrueForAll(static level => level.IsLevelComplate))
            Debugger.LogError("游戏通过");
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        GameLevels = Object.AllBelow<PortalRayGameLevel>();
    }

    private IEnumerator Explode(Template effect, Vector3 position, Action callback)
    {
        var shown = Templates.Make(effect, position, 0, Object);
        yield return Wait.Seconds(ExplodeSeconds);
        shown.Destroy();
        callback();
    }
}
