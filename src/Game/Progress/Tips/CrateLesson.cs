using Duskwharf.LevelEdit;

namespace Duskwharf;

/// <summary>Beside a guide: says whether what it teaches is left to do, as things stand now.</summary>
public interface ILesson
{
    bool IsDue { get; }
}

/// <summary>How to come by a thing that hangs too high: first the crate is brought below it, and then she climbs on.</summary>
public sealed class CrateLesson : Component, ILesson
{
    public required Box Crate;
    public required BoxShape Thing;

    /// <summary>It teaches the second half.</summary>
    public bool IsClimb;

    public bool IsDue =>
        RoleManager.Instance?.GetRole() is { } her && (Crate.IsStepTo(Thing.Bounds, her) ? IsClimb && !Crate.IsUnder(her) : !IsClimb);
}
