using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>
/// A load that goes off when it has hung in a fire for a while, and breaks the robots nearby. While the line stands it can
/// be taken.
/// </summary>
public sealed class OilTank : Component, IOperationListener
{
    private const string FireArea = "FireArea";
    private const float HeatSeconds = 3, TakeSeconds = 1.3f;

    public OperationTip? BindingOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    /// <summary>No tank can be taken any more once it is active.</summary>
    [RefersTo<EventExDefine>] public int IsInvalidEventID;

    /// <summary>Pushed when she takes it. With 0 she cannot.</summary>
    [RefersTo<EventExDefine>] public int PushEventID;

    /// <summary>Shown where it has exploded.</summary>
    public Template? Explosion;

    private readonly Slot _FireTask = new(), takeTask = new();

    [NotData]
    public ElectromagneticGripper? BelongToGripper { get; set; }

    private bool _IsInvalid => EventModel.IsIn(IsInvalidEventID, EventState.Activity);

    public bool CanBeUsed(OperationTip? tip) => BelongToGripper is { IsPaused: true } && PushEventID != 0 && !takeTask.Running && !_IsInvalid;

    public void SendOperationType(OperationType type)
    {
        if (PushEventID == 0 || takeTask.Running || _IsInvalid)
            return;
        ShowOperationTips(false);
        takeTask.Routine = GameRoutines.RunUntilReset(GetOilTank(), this);
    }

    public void ShowOperationTips(bool show) => BindingOperationTip?.Offer(show);

    public void OnHeatStop() => _FireTask.Stop();

    protected override void OnCreate() => Outline.Frame(OutlineObject, BindingOperationTip);

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Tag == FireArea && !_FireTask.Running)
            _FireTask.Routine = GameRoutines.RunUntilReset(InvokeFireDelay(), this);
        if (contact.Layer == Def.Layer.PlayerCollider && CanBeUsed(BindingOperationTip))
            ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.Tag == FireArea)
            OnHeatStop();
        else if (contact.Layer == Def.Layer.PlayerCollider)
            ShowOperationTips(false);
    }

    protected override void OnDeactivate()
    {
        OnHeatStop();
        takeTask.Stop();
    }

    private IEnumerator InvokeFireDelay()
    {
        BelongToGripper?.PlayPreheatAnim();
        yield return Wait.Seconds(HeatSeconds);
        var at = Object.Position;
        if (Explosion is not null)
            Routines.Run(HitExplosion.Show(Explosion, at), BelongToGripper);
        EventDispatcher.TriggerEvent(GameEvent.LittleGameSystem.OnOilTankExplosion, at);
        BelongToGripper?.OnCarriedOilTankExplode();
    }

    // The gripper may let it go while she still reaches for it. It counts as taken from the moment in which she has it.
    private IEnumerator GetOilTank()
    {
        EventDispatcher.TriggerEvent(GameEvent.Player.RoleResearch, 1);
        NewEventListener.Push(PushEventID);
        EventModel.SetIfAny(IsInvalidEventID, EventState.Activity);
        yield return Wait.Seconds(TakeSeconds);
        BelongToGripper?.OnCarriedOilTankRemoved();
    }
}

/// <summary>Heats tanks. Give it the tag "FireArea".</summary>
public sealed class OilFireArea : PresentByEvent;

/// <summary>A burst of particles that clears itself away.</summary>
public static class HitExplosion
{
    private const float Seconds = 1.3f;

    public static IEnumerator Show(Template template, Vector3 at)
    {
        if (SceneObjectPool.Instance.GetObject(template, at) is not { } burst)
            yield break;
        var particles = burst.GetBelow<ParticleSystem>();
        particles?.Play();
        yield return Wait.Seconds(Seconds);
        if (!Is.Alive(burst))
            yield break;
        particles?.Stop();
        SceneObjectPool.Instance.ReleaseObject(burst);
    }
}
