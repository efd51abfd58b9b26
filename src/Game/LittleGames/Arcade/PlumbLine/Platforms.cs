namespace Duskwharf;

/// <summary>Whatever the figure of the platform game can meet.</summary>
public abstract class BasePlatform : Component;

public sealed class NormalPlatform : BasePlatform;

public sealed class RiverPlatform : BasePlatform;

public sealed class ThornPlatform : BasePlatform
{
    /// <summary>Where its points show.</summary>
    public Direction PlatformDirection
    {
        get;
        set
        {
            field = value;
            Turn();
        }
    }

    protected override void OnCreate() => Turn();

    private void Turn() => Object?.LocalAngle = PlatformDirection.ToAngle();
}
