namespace Duskwharf;

/// <summary>A sight, and the targets that it wanders over, one at a time.</summary>
public sealed class SightedTargets(ShootRobotGameSightBead sight, List<ShootRobotGameTarget> targets, Action<int> onHit)
{
    /// <summary>Its place among the targets.</summary>
    public int Index { get; private set; }

    private ShootRobotGameTarget? CurrentTarget
    {
        get;
        set
        {
            field?.onTargetBreak -= onHit;
            field = value;
            field?.onTargetBreak += onHit;
        }
    }

    /// <summary>All are whole again, and out of sight.</summary>
    public void Reset()
    {
        Show(false);
        foreach (var target in targets)
        {
            target.Init();
            target.Show(false);
        }
    }

    public void SetTarget(int index)
    {
        CurrentTarget = targets[Index = index];
        sight.SetPath(CurrentTarget.GetRandomPath());
    }

    public void Show(bool visible)
    {
        sight.Show(visible);
        CurrentTarget?.Show(visible);
    }

    /// <summary>Shoots where the sight is now, which then cannot be seen for a while.</summary>
    public bool Shoot(float blindSeconds, out Vector3 place)
    {
        place = sight.Object.Position;
        var isHit = CurrentTarget!.Shoot(place);
        sight.HideTime(blindSeconds);
        return isHit;
    }
}
