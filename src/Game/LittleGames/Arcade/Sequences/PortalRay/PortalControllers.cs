using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Changes mirrors at the press of its prompt's key, but not while fire flies. It goes when its room is done.</summary>
public abstract class PortalController : Component, IOperationListener
{
    public required OperationTip BindingOperationTip;

    /// <summary>Its sprites show their outline with the prompt.</summary>
    public SceneObject? OutlineObject;

    /// <summary>Must be charged when the player comes.</summary>
    public PortalControllerBattery? Battery_;

    /// <summary>Plays "Work" when it is used.</summary>
    public Animator? Handle;

    private bool IsTriggerd, IsTipsShow;

    private PortalRayGameLevel HostLevel => field ??= Object.GetAbove<PortalRayGameLevel>()!;

    /// <summary>While fire flies it rests, and she may be on her way to it.</summary>
    public bool CanBeUsed(OperationTip tip) => PortalRayGame.Instance is { IsGameFailure: false } && Battery_ is not { IsActive: false };

    public void SendOperationType(OperationType type)
    {
        if (PortalRayGame.Instance is { IsAnyBulletAlive: true })
            return;
        Handle?.PlayFromStart("Work");
        OnEquipmentBeOperated();
    }

    public void ShowOperationTips(bool show)
    {
        if (show == IsTipsShow)
            return;
        IsTipsShow = show;
        BindingOperationTip.Offer(show);
    }

    protected abstract void OnEquipmentBeOperated();

    protected override void OnStartup() => Outline.Follow(OutlineObject, BindingOperationTip);

    protected override void OnAreaEnter(Contact contact)
    {
        if (contact.Layer != Def.Layer.PlayerTrigger || Battery_ is { IsActive: false })
            return;
        IsTriggerd = true;
        ShowOperationTips(true);
    }

    protected override void OnAreaExit(Contact contact)
    {
        if (contact.Layer == Def.Layer.PlayerTrigger)
            Leave();
    }

    protected override void OnFrame()
    {
        if (HostLevel.IsLevelComplate)
            Object.Active = false;
        else if (IsTriggerd && PortalRayGame.Instance is { } game)
            ShowOperationTips(!game.IsGameFailure && !game.IsAnyBulletAlive);
    }

    // Its area reports no exit when it is switched off.
    protected override void OnDeactivate() => Leave();

    private void Leave()
    {
        IsTriggerd = false;
        ShowOperationTips(false);
    }
}

/// <summary>Sends a mirror to its other place.</summary>
public sealed class PortalPosController : PortalController
{
    public required Portal RelatedPortal;

    protected override void OnEquipmentBeOperated() => RelatedPortal.ChangePosition();
}

/// <summary>Turns mirrors to their other angle.</summary>
public sealed class PortalAngelController : PortalController
{
    public List<Portal> RelatedPortals = [];

    protected override void OnEquipmentBeOperated() =>
        RelatedPortals.ForEach(static portal =>
            portal.CurAngleType = portal.CurAngleType == Portal.AngleType.AngleA ? Portal.AngleType.AngleB : Portal.AngleType.AngleA);
}

/// <summary>Charged by fire that hits it.</summary>
public sealed class PortalControllerBattery : Component
{
    /// <summary>Plays "Charged".</summary>
    public Animator? Lamp;

    public bool IsActive { get; private set; }

    protected override void OnAreaEnter(Contact contact)
    {
        if (PortalRayGame.GetFireballFromCollision(contact.Other) is not { } fireball)
            return;
        IsActive = true;
        Lamp?.Play("Charged");
        PortalRayGame.Instance!.FireballPool.OnFireBallRecycle(fireball);
    }
}
